/*
 * Builds one button for each age range it is given and reports the tapped one to the controller.
 * RequestShow fills the container, and Select keeps three things in step: the stored choice, the
 * marks on the buttons and whether the player can continue. A tap raises OnAgeSelected at once,
 * while OnAgeCollectionResult waits for the continue button.
 */
#include "Framework/Services/Compliance/Dialogs/AgeCollectionDialog.h"

#include <algorithm>

#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"

namespace ZazaVediv::Framework {

void AgeCollectionDialog::OnCreate() {
    OnClick(ageCollectionButtonContinue, [this] {
        const std::string chosen = _selected;  // the dialog may be shown anew meanwhile
        Controller().HideDialogWith(Controller().OnAgeCollectionResult, chosen);
    });
}

bool AgeCollectionDialog::RequestShow(const DialogOptions& options) {
    const auto& buttons = ageCollectionButtonContainer->Children();
    if (!options.ageOptions.empty()) {
        while (!buttons.empty()) buttons.back()->DestroyNow();
        for (const std::string& ageOption : options.ageOptions) AddButton(ageOption);
    }
    // Without new options the buttons of an earlier showing stay in use; it throws only if there
    // are none of those either.
    if (buttons.empty()) {
        throw Engine::InvalidArgument(
            "To able show Age Collection dialog, Age options should be provided as non-empty string array.");
    }
    const std::string& selected = options.ageOptionSelected;
    const bool isOption = std::ranges::count(options.ageOptions, selected) > 0;
    if (!isOption && !selected.empty()) {
        Logger::Of<AgeCollectionDialog>().Error("Selected age option is not a valid value. Given: {0}", selected);
    }
    Select(isOption ? selected : "");
    return CanvasAwareDialog::RequestShow(options);
}

void AgeCollectionDialog::AddButton(const std::string& ageOption) {
    using Engine::SceneTemplate;
    Engine::SceneObject& button =
        SceneTemplate::Load("Screens/Privacy/Parts/AgeButton").Instantiate(ageCollectionButtonContainer.Get());
    button.name = ageOption;
    button.GetInChildren<Engine::Label>()->text = ageOption;
    OnClick(button.Get<Engine::Button>(), [this, ageOption] {
        // A second tap on the same range raises no event, and neither does a choice preset through
        // RequestShow.
        if (_selected == ageOption) return;
        Select(ageOption);
        Controller().OnAgeSelected.Raise(ageOption);
    });
}

void AgeCollectionDialog::Select(const std::string& ageOption) {
    _selected = ageOption;
    // An empty choice locks the continue button, so no empty answer can be sent.
    ageCollectionButtonContinue->SetInteractable(!ageOption.empty());
    for (const auto& button : ageCollectionButtonContainer->Children()) {
        button->Find("selected")->SetActive(button->name == ageOption);
    }
}

}  // namespace ZazaVediv::Framework
