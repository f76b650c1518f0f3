#pragma once

#include <string>
#include <string_view>

#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

// What the screens of the commander's buildings have in common.
class BuildingMenu : public MenuSystem::Menu {
  public:
    // Tutorials may wait for the screen to be seen, by the trigger "wall_menu_visible".
    void OnMenuDidAppear() override;
    void OnMenuWillDisappear() override;
    void OnBackButtonClicked() override { Close(); }
    // The player lacks the gold, and is shown where there is some, unless he just presses on and on.
    void OpenStore();

  protected:
    // The name is the one under which taps on this screen are reported.
    explicit BuildingMenu(std::string name) : _name(std::move(name)) {}

    void ReportTap(std::string_view type) const;
    // Back to the main screen.
    void Close();
    // Opens the screen for sharing with pictures of that kind.
    void Share(std::string_view pictures);

  private:
    const std::string _name;
};

}  // namespace ZazaVediv::Plonko
