/*
 * Gives the privacy dialogs their shared behaviour: appearing, reaching the controller above them
 * in the scene, and wiring buttons. Derived dialogs fill in their content first and call
 * RequestShow here last, which makes them visible.
 */
#include "Framework/Services/Compliance/Dialogs/CanvasAwareDialog.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/SpringUp.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Framework/Services/Compliance/Dialogs/PhraseText.h"

namespace ZazaVediv::Framework {

bool CanvasAwareDialog::RequestShow(const DialogOptions&) {
    Engine::SpringUp(Object());
    Object().SetActive(true);
    return true;
}

ComplianceDialogController& CanvasAwareDialog::Controller() const {
    return Engine::Need(Object().GetInParents<ComplianceDialogController>(), "the controller of the dialogs");
}

void CanvasAwareDialog::OnClick(const Engine::Ref<Engine::Button>& button, std::function<void()> action) const {
    // The tap sound comes before the action, because the action may close this dialog or bring up
    // another one.
    const auto tap = [action = std::move(action)] {
        ComplianceDialogController::playTap();
        action();
    };
    button->OnClick.Subscribe(this, tap).Keep();
}

void CanvasAwareDialog::SetText(const Engine::Ref<Engine::Button>& button, const std::string& phrase) {
    // The button needs a PhraseText among its children, as the result is used unchecked.
    button->Object().GetInChildren<PhraseText>(true)->Show(phrase);
}

}  // namespace ZazaVediv::Framework
