/*
 * Declares the settings dialog and the two CCPA dialogs that it can lead to. All three keep the
 * consent status they were shown with, since their buttons pass it on later. RequestShow has to
 * run before a click, or the status is just the zero value of its enum.
 */
#pragma once

#include "Framework/Services/Compliance/Dialogs/CanvasAwareDialog.h"
#include "Framework/Services/Compliance/Dialogs/DialogRequest.h"
#include "Framework/Services/Compliance/Dialogs/PhraseText.h"

namespace ZazaVediv::Framework {

// From here players read the terms, change their answers, and see or delete their data.
class PrivacySettingsDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;

    FIELDS(PrivacySettingsDialog, termsOfServiceButton, privacySettingsButton, changeCCPAConsentButton,
           changeGDPRConsentStatusButton, deleteMyDataButton, showMyDataButton, closeButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<Engine::Button> termsOfServiceButton, privacySettingsButton, changeCCPAConsentButton,
        changeGDPRConsentStatusButton, deleteMyDataButton, showMyDataButton, closeButton;
    // Only handed on to the consent dialogs; this dialog does not change them.
    ConsentStatus _ccpaConsentStatus{}, _gdprConsentStatus{};
};

// Players in California may forbid the sale of their information, and allow it again.
class CCPAConsentDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;

    FIELDS(CCPAConsentDialog, ccpaConsentBody, okButton, closeButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<PhraseText> ccpaConsentBody;
    Engine::Ref<Engine::Button> okButton, closeButton;
    ConsentStatus _ccpaConsentStatus{};
};

// Asks once more before the CCPA answer is turned round. Cancelling leads back to
// CCPAConsentDialog.
class CCPAConsentConfirmationDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;

    FIELDS(CCPAConsentConfirmationDialog, ccpaConsentBody, confirmButton, cancelButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<PhraseText> ccpaConsentBody;
    Engine::Ref<Engine::Button> confirmButton, cancelButton;
    // The answer before the change, not the one that confirming leads to.
    ConsentStatus _ccpaConsentStatus{};
};

}  // namespace ZazaVediv::Framework
