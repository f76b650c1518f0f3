/*
 * Leads from the privacy settings to the terms, the consents and the player's data, and changes
 * the CCPA answer in two steps. The status travels with the requests: RequestShow stores it from
 * the options, and a click puts it into the next request or event. Only confirming in the second
 * CCPA dialog reports a changed answer.
 */
#include "Framework/Services/Compliance/Dialogs/PrivacySettingsDialog.h"

#include "Engine/Core/Text.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"

namespace ZazaVediv::Framework {

using enum ConsentStatus;

void PrivacySettingsDialog::OnCreate() {
    OnClick(termsOfServiceButton, [this] { Controller().HideDialogWith(Controller().OnTermsOfServiceOpenRequest); });
    OnClick(privacySettingsButton, [this] { Controller().HideDialogWith(Controller().OnPrivacyPolicyOpenRequest); });
    OnClick(changeCCPAConsentButton, [this] {
        // The status has to go along. Left out, it would be NoResponse, and a player who had
        // denied would be offered to deny again.
        Controller().ShowDialog({DialogType::CCPAConsent, {.ccpaConsentStatus = _ccpaConsentStatus}});
    });
    OnClick(changeGDPRConsentStatusButton, [this] {
        // showWithAllowDeny stays false, so this is not asked as a first question.
        Controller().ShowDialog({DialogType::GDPRConsent, {.gdprConsentStatus = _gdprConsentStatus}});
    });
    OnClick(deleteMyDataButton, [this] { Controller().ShowDialog({DialogType::DeleteMyData}); });
    OnClick(showMyDataButton, [this] { Controller().HideDialogWith(Controller().OnShowMyDataRequest); });
    OnClick(closeButton, [this] { Controller().HideDialog(true); });
}

bool PrivacySettingsDialog::RequestShow(const DialogOptions& options) {
    // Stored because the buttons need both long after this call.
    _ccpaConsentStatus = options.ccpaConsentStatus;
    _gdprConsentStatus = options.gdprConsentStatus;
    changeCCPAConsentButton->Object().SetActive(!options.skipCcpaConsent);
    changeGDPRConsentStatusButton->Object().SetActive(!options.skipGdprConsent);
    showMyDataButton->Object().SetActive(!Servers::Get().compliance.IsLeftOut());  // nobody else has any
    // The button names what a click leads to, not how things stand. NoResponse is treated like
    // consent, so it offers to forbid the sale.
    SetText(changeCCPAConsentButton, _ccpaConsentStatus == Deny ? "PrivacySettings_EnableLimitedDataSharing"
                                                                : "PrivacySettings_DontSellMyPersonalInformation");
    return CanvasAwareDialog::RequestShow(options);
}

void CCPAConsentDialog::OnCreate() {
    OnClick(okButton, [this] {
        // Nothing is changed yet; the status handed on is still the old one.
        Controller().ShowDialog({DialogType::CCPAConsentConfirmation, {.ccpaConsentStatus = _ccpaConsentStatus}});
    });
    OnClick(closeButton, [this] {
        // Closing reports the old status with false, where confirming reports the new one with
        // true.
        Controller().HideDialogWith(Controller().OnCCPAResultWithImmediateSync, false, _ccpaConsentStatus);
    });
}

bool CCPAConsentDialog::RequestShow(const DialogOptions& options) {
    _ccpaConsentStatus = options.ccpaConsentStatus;
    const bool isDenied = _ccpaConsentStatus == Deny;
    // isDenied is captured by value, as the text is built again at each change of language.
    ccpaConsentBody->Show([isDenied] {
        const std::string body = Translator::GetPhrase(isDenied ? "CCPA_EnableLimitedDataSharing_Body"
                                                                : "CCPA_DontSellMyPersonalInformation_Body");
        // It is the studio's policy that tells of the sale.
        return Engine::Text::Replace(body, "\"privacyPolicyLink\"", "\"kestPrivacyPolicyLink\"");
    });
    SetText(okButton, isDenied ? "CCPA_TurnOnRelevantAds" : "CCPA_TurnOffRelevantAds");
    return CanvasAwareDialog::RequestShow(options);
}

void CCPAConsentConfirmationDialog::OnCreate() {
    OnClick(confirmButton, [this] {
        // Turns the answer round: Deny becomes Accept, while Accept and NoResponse become Deny.
        Controller().HideDialogWith(Controller().OnCCPAResultWithImmediateSync, true,
                                    _ccpaConsentStatus == Deny ? Accept : Deny);
    });
    OnClick(cancelButton, [this] {
        // Back to the question before, with the status unchanged, so that it shows the same text
        // again.
        Controller().ShowDialog({DialogType::CCPAConsent, {.ccpaConsentStatus = _ccpaConsentStatus}});
    });
}

bool CCPAConsentConfirmationDialog::RequestShow(const DialogOptions& options) {
    _ccpaConsentStatus = options.ccpaConsentStatus;
    // Chosen by the old status: a player who had denied is asked to confirm that he allows it
    // again.
    ccpaConsentBody->Show(_ccpaConsentStatus == Deny ? "CCPA_EnableLimitedDataSharingConfirmation_Body"
                                                     : "CCPA_DontSellMyPersonalInformationConfirmation_Body");
    return CanvasAwareDialog::RequestShow(options);
}

}  // namespace ZazaVediv::Framework
