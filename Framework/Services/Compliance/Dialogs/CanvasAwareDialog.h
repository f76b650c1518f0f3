#pragma once

#include <functional>
#include <string>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Framework {

class ComplianceDialogController;
struct DialogOptions;

// The base of the dialogs about privacy. Texts that never change stand in the dialog's scene file.
class CanvasAwareDialog : public Engine::Component {
  public:
    // Shows the dialog for these options. False when it has led the player to another one instead.
    virtual bool RequestShow(const DialogOptions& options);

  protected:
    ComplianceDialogController& Controller() const;
    // What a click does, from the dialog's OnCreate on.
    void OnClick(const Engine::Ref<Engine::Button>& button, std::function<void()> action) const;
    // Writes that phrase onto the button.
    static void SetText(const Engine::Ref<Engine::Button>& button, const std::string& phrase);
};

}  // namespace ZazaVediv::Framework
