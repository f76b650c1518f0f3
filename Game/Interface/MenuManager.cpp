/*
 * Keeps one screen for each type and moves between them along the links that each screen holds to
 * the one below and the one in front. PresentMenu sets the links and the active screen at once but
 * leaves the visible change to a routine in the next frame. Pop follows the links back and calls
 * the hooks directly. _isPresenting holds off the back key until a presented screen has finished
 * its entrance.
 */
#include "Game/Interface/MenuManager.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Files/Assets.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Game/Interface/Menu.h"

namespace MenuSystem {

using Engine::Ref;

void MenuManager::OnCreate() {
    // Loaded screens must be children before the loop below collects and initialises them.
    if (!folder.empty()) LoadScreens();
    for (Menu* menu : Object().GetAllInChildren<Menu>(true)) {
        menu->Init(*this);
        if (!_menus.emplace(menu->Type(), *menu).second) {
            throw Engine::InvalidOperation("there are two screens " + Engine::EnumName(menu->Type()));
        }
    }
    PresentMenu(_rootMenu->Type());
}

void MenuManager::LoadScreens() {
    for (const std::string& file : Engine::Assets::List(folder)) {
        // In a folder "Screens", the file "Screens/Main.x" gives the path "Screens/Main" and the
        // name "Main".
        const std::string path = file.substr(0, file.rfind('.')), name = path.substr(folder.size() + 1);
        // Skips files that are not named after a screen type, and screens that the scene already
        // holds.
        if (!Engine::EnumFromName<MenuType>(name) || Object().Find(name)) continue;
        Engine::SceneTemplate::Load(path).Instantiate(&Object());
    }
}

Menu* MenuManager::PresentMenu(MenuType type) {
    const auto found = _menus.find(type);
    if (found == _menus.end()) throw Engine::InvalidArgument("there is no screen " + Engine::EnumName(type));
    Menu* requested = found->second.Get();
    Menu* presenting = ActiveMenu();
    // Asking for the screen already in front changes nothing and yields null.
    if (!requested || requested == presenting) return nullptr;

    if (presenting) presenting->_presentedMenu = *requested;
    requested->_presentingMenu = presenting;
    _activeMenu = *requested;
    _isPresenting = true;
    requested->_coming = StartRoutine(ToggleNextFrame(presenting, *requested));
    return requested;
}

// The screens are taken by value because the routine outlives the call that started it.
Engine::Routine MenuManager::ToggleNextFrame(Ref<Menu> presenting, Ref<Menu> requested) {
    co_await Engine::Wait::NextFrame();
    // From here on the change counts as under way: IsChanging turns false and Pop no longer calls
    // it off.
    requested->_coming = {};
    if (presenting) presenting->OnMenuWillDisappear();
    // In front of all other screens, and behind lessons.
    requested->Object().SetSiblingIndex(static_cast<int>(_menus.size()) - 1);
    // The presenting screen is spared because its own OnMenuWillDisappear sees to its fade.
    if (!requested->IsOverlay()) HideAllBut(presenting.Get(), *requested);
    requested->OnMenuWillAppear();
    // Copies the screens, since Present may call back after this routine has ended.
    const auto finish = [=, this] {
        if (presenting) presenting->OnMenuDidDisappear();
        requested->OnMenuDidAppear();
        _isPresenting = false;
    };
    requested->Present(finish);
}

// Whatever was still to be seen below an overlay.
void MenuManager::HideAllBut(const Menu* presenting, const Menu& requested) {
    for (const auto& [type, menu] : _menus) {
        if (menu && menu.Get() != presenting && menu.Get() != &requested) menu->Object().SetActive(false);
    }
}

bool MenuManager::IsChanging() const { return ActiveMenu() && ActiveMenu()->_coming.IsRunning(); }

void MenuManager::Pop() {
    Menu& leaving = Engine::Need(ActiveMenu(), "the active screen");
    Menu* requested = leaving.PresentingMenu();
    if (!requested) return;
    requested->_presentedMenu = nullptr;
    leaving._presentingMenu = nullptr;
    _activeMenu = *requested;
    if (leaving._coming.IsRunning()) {  // fingers can be quicker than screens, and nobody has seen this one yet
        // The screen below has not been told to disappear yet, so stopping the routine is enough
        // and no hooks are due.
        leaving._coming.Stop();
        // Asks the screen that is active now, which may be on its way too. If B and then C are
        // presented within a frame, popping C leaves B still coming.
        _isPresenting = IsChanging();
        return;
    }
    leaving.OnMenuWillDisappear();
    requested->OnMenuWillAppear();
    leaving.OnMenuDidDisappear();
    requested->OnMenuDidAppear();
}

bool MenuManager::HandleBackButton() { return !_isPresenting && ActiveMenu() && ActiveMenu()->HandleBackButton(); }

}  // namespace MenuSystem
