#pragma once

#include <string>
#include <vector>

#include "Framework/Services/Compliance/Dialogs/CanvasAwareDialog.h"

namespace ZazaVediv::Framework {

// Asks for the player's age, in ranges of which the player taps one.
class AgeCollectionDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;

    FIELDS(AgeCollectionDialog, ageCollectionButtonContainer, ageCollectionButtonContinue)

  protected:
    void OnCreate() override;

  private:
    void AddButton(const std::string& ageOption);
    void Select(const std::string& ageOption);

    Engine::Ref<Engine::SceneObject> ageCollectionButtonContainer;
    Engine::Ref<Engine::Button> ageCollectionButtonContinue;
    std::string _selected;  // empty until the player has chosen
};

}  // namespace ZazaVediv::Framework
