#pragma once

#include <functional>
#include <initializer_list>

#include "Engine/Core/Ref.h"

namespace Engine {
class Button;
class Component;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// The sound of a tap that does something.
void PlayTap();

// From now on a click on any of the buttons calls the screen's method:
//
//     OnTap(*this, {CloseButton, ResumeButton}, &PauseMenu::Resume);
void OnTap(const Engine::Component& screen, std::initializer_list<Engine::Ref<Engine::Button>> buttons,
           const std::function<void()>& action);
template <class Screen>
void OnTap(Screen& screen, std::initializer_list<Engine::Ref<Engine::Button>> buttons, void (Screen::*action)()) {
    OnTap(screen, buttons, [&screen, action] { (screen.*action)(); });
}

}  // namespace ZazaVediv::Plonko
