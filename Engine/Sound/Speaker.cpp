#include "Engine/Sound/Speaker.h"

#include <SDL.h>

#include <array>
#include <cstdlib>
#include <optional>
#include <string_view>

#include "Engine/Sound/Mixer.h"
#include "Engine/Sound/SoundCard.h"

namespace Engine {
namespace {

// Never destroyed, as the sound card's thread may outlive everything else.
Mixer& TheMixer() {
    static auto& mixer = *new Mixer;
    return mixer;
}
std::optional<bool> isHeard;  // unknown until the first sound
SoundCard* card = nullptr;    // none if nobody listens, or something else has its place

}  // namespace

Mixer* Speaker::GetMixer() {
    if (!isHeard) {
        const char* driver = SDL_GetHint(SDL_HINT_AUDIODRIVER);
        isHeard = !driver || std::string_view(driver) != "dummy";
        if (*isHeard) {
            card = &SoundCard::Start(TheMixer(), driver ? driver : "");
            std::atexit([] { card->Leave(); });
        }
    }
    return *isHeard ? &TheMixer() : nullptr;
}

Mixer& Speaker::Replace() {
    isHeard = true;
    return TheMixer();
}

void Speaker::RunFrame(bool inBackground) {
    if (!card) return;
    card->RunFrame(!inBackground || !TheMixer().IsQuiet());  // so that it can sleep
    if (card->IsPlaying()) return;
    // Everything goes on unheard, and is where it should be once there is a card.
    std::array<int16_t, Mixer::kRate / 60 * 2> unheard;
    TheMixer().Fill(unheard);
}

void Speaker::Pause(bool paused) { TheMixer().PauseAll(paused); }

void Speaker::Reset() {
    TheMixer().StopAll();
    TheMixer().PauseAll(false);
}

}  // namespace Engine
