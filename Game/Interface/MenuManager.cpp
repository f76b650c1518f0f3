#include "Game/Interface/MenuManager.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Interface/Menu.h"

namespace MenuSystem {

using Engine::Ref;

void MenuManager::OnCreate() {
    for (Menu* menu : Object().GetAllInChildren<Menu>(true)) {
        menu->Init(*this);
        if (!_menus.emplace(menu->Type(), *menu).second) {
            throw Engine::InvalidOperation("there are two screens " + Engine::EnumName(menu->Type()));
        }
    }
    PresentMenu(_rootMenu->Type());
}

Menu* MenuManager::PresentMenu(MenuType type) {
    const auto found = _menus.find(type);
    if (found == _menus.end()) throw Engine::InvalidArgument("there is no screen " + Engine::EnumName(type));
    Menu* requested = found->second.Get();
    Menu* presenting = ActiveMenu();
    if (!requested || requested == presenting) return nullptr;

    if (presenting) presenting->_presentedMenu = *requested;
    requested->_presentingMenu = presenting;
    _activeMenu = *requested;
    _isPresenting = true;
    _changes.push_back({presenting, *requested});
    StartRoutine(ToggleNextFrame(_firstChange + static_cast<int>(_changes.size()) - 1));
    return requested;
}

Engine::Routine MenuManager::ToggleNextFrame(int number) {
    co_await Engine::Wait::NextFrame();
    ToggleUpTo(number);
}

void MenuManager::ToggleUpTo(int number) {
    while (_firstChange <= number) {
        const auto [presenting, requested] = _changes.front();
        _changes.pop_front();
        ++_firstChange;
        if (presenting) presenting->OnMenuWillDisappear();
        requested->OnMenuWillAppear();
        requested->Present([this, presenting, requested] {
            if (presenting) presenting->OnMenuDidDisappear();
            requested->OnMenuDidAppear();
            _isPresenting = false;
        });
    }
}

void MenuManager::Pop() {
    // A quick finger may close a screen that has not come up yet.
    ToggleUpTo(_firstChange + static_cast<int>(_changes.size()) - 1);
    Menu& leaving = Engine::Need(ActiveMenu(), "the active screen");
    Menu* requested = leaving.PresentingMenu();
    if (!requested) return;
    requested->_presentedMenu = nullptr;
    leaving._presentingMenu = nullptr;
    _activeMenu = *requested;

    leaving.OnMenuWillDisappear();
    requested->OnMenuWillAppear();
    leaving.OnMenuDidDisappear();
    requested->OnMenuDidAppear();
}

bool MenuManager::HandleBackButton() { return !_isPresenting && ActiveMenu() && ActiveMenu()->HandleBackButton(); }

}  // namespace MenuSystem
