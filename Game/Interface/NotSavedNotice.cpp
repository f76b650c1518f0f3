/*
 * Looks at the state of saving in each frame and shows or hides the content when that state turns.
 * While shown, it holds a subscription that takes the keys.
 */
#include "Game/Interface/NotSavedNotice.h"

#include "Engine/Input/Input.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Shop/PurchaseSheet.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Interface/Taps.h"
#include "Game/Services/StartServices.h"

namespace ZazaVediv::Plonko {

using Engine::Input;
using Engine::Key;

void NotSavedNotice::OnStart() {
    OnTap(*this, {NotSavedOkButton}, [this] {
        PlayTap();
        Show(false);
    });
}

void NotSavedNotice::OnFrame() {
    // Nothing is compared while the purchase sheet is up; a change in that time is noticed
    // afterwards.
    if (!HaveServicesStarted() || Engine::PurchaseSheet::IsShown()) return;
    const bool isFailing = GameServices::GetDB().GetSaving() == Engine::Saving::Failing;
    // Only a change counts, so a notice that was closed stays closed while saving goes on failing.
    if (std::exchange(_isFailing, isFailing) != isFailing) Show(isFailing);
}

// Keys are for the notice alone while it is there.
void NotSavedNotice::Show(bool shown) {
    Content->SetActive(shown);
    _keys.Leave();
    if (!shown) return;
    _keys = Input::OnKey.Subscribe(this, [this](Key key) {
        Input::TakeKey(key);
        if (key == Key::Enter || key == Key::Escape) Show(false);
    });
}

}  // namespace ZazaVediv::Plonko
