/*
 * Install listens for places that the desktop could not open and puts up a note from a template
 * for each. Show fills in the place and starts the routine that removes the note after its time,
 * unless the close button does so sooner.
 */
#include "Game/Interface/NotOpenedNote.h"

#include "Engine/Core/Text.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Game/Interface/Taps.h"

namespace ZazaVediv::Plonko {

static constexpr float kSecondsToRead = 30;

static Engine::Routine LeaveLater(Engine::Ref<Engine::SceneObject> note) {
    co_await Engine::Wait::RealSeconds(kSecondsToRead);
    note->Destroy();
}

void NotOpenedNote::Install() {
    static Engine::Ref<NotOpenedNote> shown;
    const auto show = [](const std::string& place) {
        // A second failure replaces the note still in view, so that two never lie over each other.
        if (shown) shown->Object().DestroyNow();
        shown = Engine::SceneTemplate::Load("Screens/NotOpenedNote").Instantiate().Get<NotOpenedNote>();
        shown->Show(place);
    };
    static Engine::Connection listening;
    listening = Engine::Desktop::OnNotOpened.Subscribe(nullptr, show);
}

void NotOpenedNote::Show(const std::string& place) {
    message->text = Engine::Text::Format(Engine::Localisation::Get("key_NotOpened"), place);
    OnTap(*this, {closeButton}, [this] { Object().Destroy(); });
    StartRoutine(LeaveLater(Object()));
}

}  // namespace ZazaVediv::Plonko
