#pragma once

#include <deque>
#include <map>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/MenuType.h"

namespace MenuSystem {

// Keeps all the screens below its object, and changes between them.
class MenuManager : public Engine::Component, public IMenuManager {
  public:
    Menu* RootMenu() const override { return _rootMenu.Get(); }
    Menu* ActiveMenu() const override { return _activeMenu.Get(); }
    bool IsPresenting() const override { return _isPresenting; }

    void Pop() override;
    void PopToRoot() override {}
    Menu* PresentMenu(MenuType type) override;
    bool HandleBackButton() override;

    FIELDS(MenuManager, _rootMenu)

  protected:
    void OnCreate() override;

  private:
    // A screen on its way to the front
    struct Change {
        Engine::Ref<Menu> presenting, requested;
    };
    Engine::Routine ToggleNextFrame(int number);
    void ToggleUpTo(int number);

    Engine::Ref<Menu> _rootMenu;  // the first screen
    Engine::Ref<Menu> _activeMenu;
    bool _isPresenting = false;
    std::deque<Change> _changes;  // that are to be seen in the next frame
    int _firstChange = 0;         // the number of the first of them, counted from the start of the program
    std::map<MenuType, Engine::Ref<Menu>> _menus;
};

}  // namespace MenuSystem
