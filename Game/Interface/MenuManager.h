#pragma once

#include <map>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/MenuType.h"

namespace MenuSystem {

// Keeps all the screens below its object, and changes between them. With a folder, every file there that is named after
// a MenuType is a screen.
class MenuManager : public Engine::Component, public IMenuManager {
  public:
    Menu* RootMenu() const override { return _rootMenu.Get(); }
    Menu* ActiveMenu() const override { return _activeMenu.Get(); }
    bool IsPresenting() const override { return _isPresenting; }
    bool IsChanging() const override;

    void Pop() override;
    void PopToRoot() override {}
    Menu* PresentMenu(MenuType type) override;
    bool HandleBackButton() override;

    FIELDS(MenuManager, _rootMenu, OPT(folder))

  protected:
    void OnCreate() override;

  private:
    void LoadScreens();
    Engine::Routine ToggleNextFrame(Engine::Ref<Menu> presenting, Engine::Ref<Menu> requested);
    void HideAllBut(const Menu* presenting, const Menu& requested);

    Engine::Ref<Menu> _rootMenu;  // the first screen
    std::string folder;
    Engine::Ref<Menu> _activeMenu;
    bool _isPresenting = false;
    std::map<MenuType, Engine::Ref<Menu>> _menus;
};

}  // namespace MenuSystem
