/*
 * Keeps two stored flags, one for the question being due and one for it having been asked.
 */
#include "Game/Services/ReviewRequestService.h"

#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Plonko {

static constexpr const char* REVIEW_REQUESTED_KEY = "reviewrequested";
static constexpr const char* MARK_FOR_REVIEW_KEY = "markforreview";

void ReviewRequestService::AskForReview() {
    // This flag is never cleared here, so a later MarkForReview does not make the question due
    // again.
    _db->SetBool(REVIEW_REQUESTED_KEY, true, true);
    _db->SetBool(MARK_FOR_REVIEW_KEY, false, true);
}

bool ReviewRequestService::DidAskForReview() const { return _db->GetBool(REVIEW_REQUESTED_KEY, false); }
void ReviewRequestService::MarkForReview() { _db->SetBool(MARK_FOR_REVIEW_KEY, true, true); }
bool ReviewRequestService::IsMarkedForReview() const { return _db->GetBool(MARK_FOR_REVIEW_KEY, false); }

}  // namespace ZazaVediv::Plonko
