#pragma once

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Plonko {

// Asks the player once for a review: marked by an advanced win, asked the next time the main screen is shown.
class IReviewRequestService : public Framework::IService {
  public:
    virtual void AskForReview() = 0;
    virtual bool DidAskForReview() const = 0;
    virtual void MarkForReview() = 0;
    virtual bool IsMarkedForReview() const = 0;
    virtual bool ShouldAskForReview() const = 0;
};

class ReviewRequestService : public Framework::AbstractService, public IReviewRequestService {
  public:
    // A desktop has no prompt for reviews, so the question is only noted as asked.
    void AskForReview() override;
    bool DidAskForReview() const override;
    void MarkForReview() override;
    bool IsMarkedForReview() const override;
    bool ShouldAskForReview() const override { return IsMarkedForReview() && !DidAskForReview(); }

  private:
    Framework::ServiceDependency<Framework::Services::Persistence::IPersistencyService> _db{this};
};

}  // namespace ZazaVediv::Plonko
