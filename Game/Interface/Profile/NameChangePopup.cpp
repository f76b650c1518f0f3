/*
 * Switches between asking and waiting. Ask shows a text and the OK button; a name that passes the
 * check hides them and shows the loading sign. The game's events end the waiting: success closes
 * the popup, failure empties the field and asks again.
 */
#include "Game/Interface/Profile/NameChangePopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Game/Core/GameEvents.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/PlayerUtils.h"

namespace ZazaVediv::Plonko {

void NameChangePopup::OnStart() {
    OnTap(*this, {CloseNameChangeButton}, &NameChangePopup::OnCloseNameChange);
    OnTap(*this, {OkButton}, &NameChangePopup::OnOkButtonClicked);
}

void NameChangePopup::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    Ask("key_ChestHuntNamePopupWarning");
    // Both events are heard only from here until the popup has disappeared, so a late answer
    // cannot pop another screen.
    _success = GameEvents::OnSetNameSuccess.Subscribe(this, [this] { OnCloseNameChange(); });
    _failure = GameEvents::OnSetNameFailed.Subscribe(this, [this] {
        _playerName->SetText("");
        Ask("key_ChestHuntNamePopupInvalid");
    });
}

void NameChangePopup::OnMenuDidAppear() {
    Menu::OnMenuDidAppear();
    _playerName->Focus();
}

void NameChangePopup::OnMenuDidDisappear() {
    Menu::OnMenuDidDisappear();
    _success.Leave();
    _failure.Leave();
}

void NameChangePopup::Ask(const char* term) {
    _warningText->text = Engine::Localisation::Get(term);
    _loading->SetActive(false);
    OkButton->Object().SetActive(true);
}

void NameChangePopup::OnOkButtonClicked() {
    constexpr size_t kShortest = 4;
    PlayTap();
    // Once the name has been changed, OK does no more than play the tap.
    if (PlayerUtils::GetGame().player.didChangePlayerName) return;
    // Three characters are turned down and four go through. The button stays for another try.
    if (Engine::Text::CountCharacters(_playerName->Text()) < kShortest) return Ask("key_ChestHuntNamePopupInvalid");
    // Without the button a second tap cannot come in while the answer is awaited.
    OkButton->Object().SetActive(false);
    _warningText->text = "";
    _loading->SetActive(true);
}

void NameChangePopup::OnCloseNameChange() {
    PlayTap();
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
