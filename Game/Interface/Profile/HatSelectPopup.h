#pragma once

#include <map>
#include <string>

#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
class Image;
}  // namespace Engine

namespace ZazaVediv::Plonko {

struct HatSelectListItem;

// The commander tries on the hats that the player has. The one tapped last is kept.
class HatSelectPopup : public MenuSystem::Menu {
  public:
    void OnMenuWillAppear() override;
    void OnMenuWillDisappear() override;
    void OnBackButtonClicked() override { OnCloseButtonClicked(); }

    FIELDS_AND_BASE(HatSelectPopup, Menu, CloseButton, OkButton, hatsParent, magePlace)

  protected:
    void OnStart() override;

  private:
    void AddNewHats();
    void SelectHat(const std::string& id);
    void OnCloseButtonClicked();

    Engine::Ref<Engine::Button> CloseButton, OkButton;
    Engine::Ref<Engine::SceneObject> hatsParent, magePlace;
    std::map<std::string, Engine::Ref<HatSelectListItem>> hatsDisplays;
};

// One hat of the list.
struct HatSelectListItem : Engine::Component {
    Engine::Ref<Engine::SceneObject> selectedTick;
    Engine::Ref<Engine::Image> hatDisplay;
    Engine::Ref<Engine::Button> hatSelectButton;

    FIELDS(HatSelectListItem, selectedTick, hatDisplay, hatSelectButton)
};

}  // namespace ZazaVediv::Plonko
