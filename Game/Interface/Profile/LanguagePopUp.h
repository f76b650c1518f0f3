#pragma once

#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

class PagedScrollRect;

// One page for each language that the game has texts in. However the player leaves, the language in view is taken.
class LanguagePopUp : public MenuSystem::Menu {
  public:
    void OnMenuWillAppear() override;
    void OnBackButtonClicked() override { OnOkButtonClicked(); }

    FIELDS_AND_BASE(LanguagePopUp, Menu, OkButtonStage, CancelButtonStage, scrollSnap)

  protected:
    void OnStart() override;

  private:
    void OnOkButtonClicked();

    Engine::Ref<Engine::Button> OkButtonStage, CancelButtonStage;
    Engine::Ref<PagedScrollRect> scrollSnap;
};

}  // namespace ZazaVediv::Plonko
