#pragma once

#include "Framework/Services/Compliance/Dialogs/CanvasAwareDialog.h"
#include "Framework/Services/Compliance/Dialogs/DialogRequest.h"
#include "Framework/Services/Compliance/Dialogs/PhraseText.h"

namespace ZazaVediv::Framework {

// Whether the player's data may be used to choose advertisements: a question at first, a switch in the settings.
class ConsentDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;

    FIELDS(ConsentDialog, consentBody, footerAllowDeny, acceptButton, denyButton, footerOk, okButton,
           consentChangeStatusButton, consentStatusTitle, backgroundOn, handle)

  protected:
    void OnCreate() override;

  private:
    void ShowStatus();

    Engine::Ref<PhraseText> consentBody, consentStatusTitle;
    Engine::Ref<Engine::SceneObject> footerAllowDeny, footerOk;
    Engine::Ref<Engine::Button> acceptButton, denyButton, okButton, consentChangeStatusButton;
    Engine::Ref<Engine::SceneObject> backgroundOn, handle;        // of the switch
    ConsentStatus _consentStatus = ConsentStatus::NoResponse;     // as it was when the dialog came
    ConsentStatus _wipConsentStatus = ConsentStatus::NoResponse;  // as the switch says
};

}  // namespace ZazaVediv::Framework
