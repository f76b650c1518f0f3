/*
 * Gets a new game past its opening dialogs by running frames and pressing their buttons by name
 * until KGApp reports that it is initialized.
 */
#include "Tests/Support/FirstQuestions.h"

#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Framework/Start/KGApp.h"

using ZazaVediv::Framework::ComplianceDialogController;

static void Click(ComplianceDialogController& dialogs, const char* name) {
    for (auto* button : dialogs.Object().GetAllInChildren<Engine::Button>()) {
        if (button->Object().name == name) return button->OnPointerClick({});
    }
}

void AnswerFirstQuestions() {
    const auto sound = std::exchange(ComplianceDialogController::playTap, nullptr);
    for (int frame = 0; !ZazaVediv::Framework::KGApp::Initialized(); ++frame) {
        // At sixty frames a second this is ten seconds.
        if (frame == 600) throw Engine::InvalidOperation("the game does not begin");
        Engine::Loop::RunFrame(false);
        auto* dialogs = Engine::Scene::FindComponent<ComplianceDialogController>();
        if (!dialogs) continue;
        // All three names are tried in each frame; Click does nothing for a button that the
        // dialogs do not have at the moment.
        for (const char* name : {"acceptButton", "18-34", "ageCollectionButtonContinue"}) Click(*dialogs, name);
    }
    ComplianceDialogController::playTap = sound;
}
