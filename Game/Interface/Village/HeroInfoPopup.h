#pragma once

#include "Game/Battle/BattlePause.h"
#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
class Image;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

struct HeroUnitData;

// Tells who a hero is and what they can do. Everything stands still while it is open, a battle too.
class HeroInfoPopup : public MenuSystem::Menu {
  public:
    static HeroInfoPopup& Instance() { return *_instance; }
    void OpenPopup(const HeroUnitData& hero);

    void Init(MenuSystem::IMenuManager& menuManager) override;
    void OnMenuDidAppear() override;
    void OnMenuWillDisappear() override;
    void OnBackButtonClicked() override { Close(); }

    FIELDS_AND_BASE(HeroInfoPopup, Menu, heroName, heroInfo, heroInfoImage, closeButton, okButton)

  protected:
    void OnStart() override;

  private:
    void Close();

    static inline Engine::Ref<HeroInfoPopup> _instance;

    BattlePause _pause;
    Engine::Ref<Engine::Label> heroName, heroInfo;
    Engine::Ref<Engine::Image> heroInfoImage;
    Engine::Ref<Engine::Button> closeButton, okButton;
};

}  // namespace ZazaVediv::Plonko
