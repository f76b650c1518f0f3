#pragma once

#include <string>

#include "Engine/Records/Fields.h"

namespace ZazaVediv::Framework {

class ComplianceDialogController;

// The pages that the privacy dialogs link to, and their addresses: "pages" in the settings. Without an address, the
// page that comes with the game is shown.
struct CompliancePages {
    std::string termsOfService, privacyPolicy, legalAds, support;
    std::string groupTermsOfService, groupPrivacyPolicy;  // of the company that the maker belongs to

    FIELDS(CompliancePages, termsOfService, privacyPolicy, legalAds, support, groupTermsOfService, groupPrivacyPolicy)

    static void Open(std::string CompliancePages::*page);
    // Opens what the player touches in the dialogs.
    static void FollowLinks(ComplianceDialogController& dialogs);
};

}  // namespace ZazaVediv::Framework
