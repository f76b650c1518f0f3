/*
 * Shows the consent text with one of two footers: accept and deny buttons, which report a plain
 * yes or no, or a switch with an OK button. The switch changes only the working status, and OK
 * compares that with the status at opening and reports both the result and whether it differs.
 */
#include "Framework/Services/Compliance/Dialogs/ConsentDialog.h"

#include "Engine/Scene/SceneObject.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"

namespace ZazaVediv::Framework {

using enum ConsentStatus;

void ConsentDialog::OnCreate() {
    OnClick(acceptButton, [this] { Controller().HideDialogWith(Controller().OnConsentResult, true); });
    OnClick(denyButton, [this] { Controller().HideDialogWith(Controller().OnConsentResult, false); });
    OnClick(consentChangeStatusButton, [this] {
        _wipConsentStatus = _wipConsentStatus == Accept ? Deny : Accept;
        ShowStatus();
    });
    OnClick(okButton, [this] {
        // Without an answer the switch stands at "off", and turning it there and back is none either.
        const bool isChanged = (_wipConsentStatus == Accept) != (_consentStatus == Accept);
        // Starting from NoResponse, two taps lead to Accept and then Deny. Both ends count as off,
        // so false and NoResponse are reported, not Deny.
        Controller().HideDialogWith(Controller().OnConsentResultWithImmediateSync, isChanged,
                                    isChanged ? _wipConsentStatus : _consentStatus);
    });
}

bool ConsentDialog::RequestShow(const DialogOptions& options) {
    // Resetting both drops a switch position left over from an earlier showing that wasn't
    // confirmed.
    _consentStatus = _wipConsentStatus = options.gdprConsentStatus;
    consentBody->Show("Consent_Body", ComplianceServiceConsts::CompanyName);
    footerAllowDeny->SetActive(options.showWithAllowDeny);
    footerOk->SetActive(!options.showWithAllowDeny);
    ShowStatus();
    return CanvasAwareDialog::RequestShow(options);
}

void ConsentDialog::ShowStatus() {
    constexpr float kHandleOn = 46, kHandleOff = -46;
    const bool isOn = _wipConsentStatus == Accept;
    consentStatusTitle->Show(isOn ? "Consent_On" : "Consent_Off");
    backgroundOn->SetActive(isOn);
    handle->SetAnchoredPosition({isOn ? kHandleOn : kHandleOff, handle->AnchoredPosition().y});
}

}  // namespace ZazaVediv::Framework
