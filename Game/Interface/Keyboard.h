#pragma once

namespace MenuSystem {
class IMenuManager;
}

// What the keys do to the game's screens.
namespace ZazaVediv::Plonko::Keyboard {

// To be called once a frame. Escape goes back, Enter presses the main button of the screen in front, the one that its
// file gives the tag "main", and arrows move its list.
void Obey(const MenuSystem::IMenuManager& menus);

}  // namespace ZazaVediv::Plonko::Keyboard
