#pragma once

#include <string>
#include <string_view>

#include "Framework/Services/Compliance/Dialogs/CanvasAwareDialog.h"
#include "Framework/Services/Compliance/Dialogs/PhraseText.h"

namespace Engine {
class InputField;
}

namespace ZazaVediv::Framework {

// The player asks for a copy of his data, and tells where to send it.
class ShowMyDataDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;
    // Whether the text has the form of an address.
    static bool IsEmail(std::string_view text);

    FIELDS(ShowMyDataDialog, emailInputField, errorMessage, enterCodeButton, submitButton, closeButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<Engine::InputField> emailInputField;
    Engine::Ref<Engine::SceneObject> errorMessage;
    Engine::Ref<Engine::Button> enterCodeButton, submitButton, closeButton;
};

// He proves by a code that the address is his.
class ConfirmationDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;

    FIELDS(ConfirmationDialog, codeInputField, errorMessage, requestNewCodeButton, submitButton, closeButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<Engine::InputField> codeInputField;
    Engine::Ref<Engine::SceneObject> errorMessage;
    Engine::Ref<Engine::Button> requestNewCodeButton, submitButton, closeButton;
    std::string _email;
};

}  // namespace ZazaVediv::Framework
