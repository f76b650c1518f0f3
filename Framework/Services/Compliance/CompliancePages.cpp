/*
 * Opens legal and support pages, at the address from the settings or from a file among the assets,
 * and ties the dialogs' links to them. A pointer to member stands for the page: it picks the
 * address and also tells terms from other pages.
 */
#include "Framework/Services/Compliance/CompliancePages.h"

#include "Engine/Files/Assets.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Settings.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Framework/Services/Compliance/Translator.h"

namespace ZazaVediv::Framework {

void CompliancePages::Open(std::string CompliancePages::*page) {
    const std::string address = Engine::Settings::Get<CompliancePages>("pages").*page;
    const bool isTerms = page == &CompliancePages::termsOfService || page == &CompliancePages::groupTermsOfService;
    // Two files serve as fallback, so a page that is not about terms, support included, falls back
    // to the privacy policy.
    const std::string own = Translator::PageFile(isTerms ? "TermsOfService" : "PrivacyPolicy");
    if (address.empty()) Engine::Desktop::OpenFile(Engine::Assets::Path(own));
    else Engine::Desktop::OpenAddress(address);
}

void CompliancePages::FollowLinks(ComplianceDialogController& dialogs) {
    const std::pair<Engine::Event<>&, std::string CompliancePages::*> kLinks[] = {
        {dialogs.OnTermsOfServiceOpenRequest, &CompliancePages::termsOfService},
        {dialogs.OnPrivacyPolicyOpenRequest, &CompliancePages::privacyPolicy},
        {dialogs.OnKestPrivacyPolicyOpenRequest, &CompliancePages::privacyPolicy},
        {dialogs.OnLegalAdsOpenRequest, &CompliancePages::legalAds},
        {dialogs.OnCustomerSupportOpenRequest, &CompliancePages::support},
    };
    // The handler copies the member pointer, since it outlives the local table.
    for (const auto& [link, page] : kLinks) link.Subscribe(nullptr, [page = page] { Open(page); }).Keep();
}

}  // namespace ZazaVediv::Framework
