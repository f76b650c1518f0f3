#pragma once

#include "Framework/Services/Compliance/Dialogs/CanvasAwareDialog.h"
#include "Framework/Services/Compliance/Dialogs/PhraseText.h"

namespace ZazaVediv::Framework {

// It worked.
class SuccessDialog : public CanvasAwareDialog {
  public:
    FIELDS(SuccessDialog, okButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<Engine::Button> okButton;
};

// It did not, or there is no connection.
class ErrorDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;

    FIELDS(ErrorDialog, errorTitle, errorBody, okButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<PhraseText> errorTitle, errorBody;
    Engine::Ref<Engine::Button> okButton;
};

// The terms will change on some day. Whoever shows the dialog gives its texts.
class PolicyChangeDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;

    FIELDS(PolicyChangeDialog, header, subHeader, body, policyLinkButton, closeButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<PhraseText> header, subHeader, body;
    Engine::Ref<Engine::Button> policyLinkButton, closeButton;
};

}  // namespace ZazaVediv::Framework
