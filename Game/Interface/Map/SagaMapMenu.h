#pragma once

#include <vector>

#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

class SagaMapController;

// The screen with the map of all stages; clouds cover the change to and from it. From here the player goes on to the
// next stage or back to the village.
class SagaMapMenu : public MenuSystem::Menu {
  public:
    void OnMenuWillAppear() override;
    void OnMenuDidAppear() override;
    void OnMenuWillDisappear() override;
    bool HandleBackButton() override;
    void OnBackButtonClicked() override { OnCloseButtonClicked(); }

    FIELDS_AND_BASE(SagaMapMenu, Menu, mapParent, sagaMapController, closeButton, playButton, focusToPlayerButtons)

  protected:
    void OnStart() override;
    void OnFrame() override;

  private:
    void ShowMap();
    void SetButtonsActive(bool isActive);
    void OnPlayButtonClicked();
    void OnCloseButtonClicked();

    Engine::Ref<Engine::SceneObject> mapParent;
    Engine::Ref<SagaMapController> sagaMapController;
    Engine::Ref<Engine::Button> closeButton, playButton;
    std::vector<Engine::Ref<Engine::Button>> focusToPlayerButtons;
};

}  // namespace ZazaVediv::Plonko
