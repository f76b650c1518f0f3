#include "Game/Interface/Keyboard.h"

#include <utility>

#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Game/Battle/GameController.h"
#include "Game/Interface/Clouds.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/Tutorials/TutorialPanel.h"
#include "Game/Interface/Village/MainMenu.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

using Engine::Input;
using Engine::Key;

namespace {

void GoBack(MenuSystem::Menu& screen) {
    const auto& battle = GameController::tutorialController;
    if (MainMenu::IsTutorialRunning() || (battle && battle->IsRunning())) return;
    if (!Input::IsKeyMeant(screen.Object())) return;
    Input::Abandon();  // whoever was aiming does not shoot when he lets go
    screen.OnBackButtonClicked();
}

// A tutorial may have a button of its own. Otherwise it decides about this tap as about any other.
void PressMainButton(const MenuSystem::Menu& screen) {
    if (Input::IsFingerDown()) return;
    const auto* tutorial = Engine::Scene::FindComponent<TutorialPanel>();
    const Engine::Button* button = tutorial ? Engine::Button::Find(tutorial->Object(), "main") : nullptr;
    if (!button) button = Engine::Button::Find(screen.Object(), "main");
    if (!button || !Input::IsKeyMeant(button->Object())) return;
    const Engine::SceneObject& object = button->Object();
    Input::Press(Engine::Screen::FromWorld(object.WorldPlacement().Apply(object.LocalRect().Center())));
    Input::Release();
}

// An arrow is a notch of the wheel.
constexpr std::pair<Key, Engine::Vec2> kArrows[] = {
    {Key::Left, {-1, 0}}, {Key::Right, {1, 0}}, {Key::Up, {0, 1}}, {Key::Down, {0, -1}}};

}  // namespace

void Keyboard::Obey(const MenuSystem::IMenuManager& menus) {
    if (CloudsController::IsOn()) return;  // they hold back fingers as well
    if (menus.IsChanging()) return;        // a screen that nobody has seen yet has nothing to leave
    MenuSystem::Menu& screen = *menus.ActiveMenu();
    if (Input::DidKeyGoDown(Key::Escape)) return GoBack(screen);
    if (Input::DidKeyGoDown(Key::Enter)) return PressMainButton(screen);
    for (const auto& [key, notches] : kArrows) {
        if (Input::DidKeyGoDown(key) && !Input::IsFingerDown()) screen.OnWheel(notches);
    }
}

}  // namespace ZazaVediv::Plonko
