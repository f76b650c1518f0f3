#pragma once

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/IReviewRequestService.h"

namespace ZazaVediv::Plonko {

// Keeps in the stored data whether the question is due.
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
