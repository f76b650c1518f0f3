#pragma once

#include "Engine/Core/Event.h"
#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
class InputField;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// The player chooses a name, once. Whether it can be taken is told by the game's events.
class NameChangePopup : public MenuSystem::Menu {
  public:
    void OnMenuWillAppear() override;
    void OnMenuDidAppear() override;
    void OnMenuDidDisappear() override;
    void OnBackButtonClicked() override { OnCloseNameChange(); }

    FIELDS_AND_BASE(NameChangePopup, Menu, OkButton, CloseNameChangeButton, _playerName, _warningText, _loading)

  protected:
    void OnStart() override;

  private:
    void OnOkButtonClicked();
    void OnCloseNameChange();
    void Ask(const char* term);

    Engine::Ref<Engine::Button> OkButton, CloseNameChangeButton;
    Engine::Ref<Engine::InputField> _playerName;
    Engine::Ref<Engine::Label> _warningText;
    Engine::Ref<Engine::SceneObject> _loading;
    Engine::Connection _success, _failure;
};

}  // namespace ZazaVediv::Plonko
