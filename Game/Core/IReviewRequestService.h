#pragma once

#include "Framework/Core/IService.h"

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

}  // namespace ZazaVediv::Plonko
