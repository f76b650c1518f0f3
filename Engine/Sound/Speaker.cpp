#include "Engine/Sound/Speaker.h"

#include <SDL.h>

#include <cstdlib>
#include <optional>
#include <string_view>

#include "Engine/Core/Log.h"
#include "Engine/Sound/Mixer.h"

namespace Engine {
namespace {

// Never destroyed, as the sound card's thread may outlive everything else.
Mixer& TheMixer() {
    static auto& mixer = *new Mixer;
    return mixer;
}
std::optional<bool> isHeard;  // unknown until the first sound

void Fill(void*, Uint8* bytes, int count) {
    TheMixer().Fill({reinterpret_cast<int16_t*>(bytes), static_cast<size_t>(count) / sizeof(int16_t)});
}

bool OpenCard() {
    SDL_AudioSpec form{};
    form.freq = Mixer::kRate;
    form.format = AUDIO_S16SYS;
    form.channels = 2;
    form.samples = 1024;  // what is heard is late by about 1/40 s
    form.callback = Fill;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    std::atexit([] { SDL_QuitSubSystem(SDL_INIT_AUDIO); });
    if (std::string_view(SDL_GetCurrentAudioDriver()) == "dummy") return false;
    const SDL_AudioDeviceID card = SDL_OpenAudioDevice(nullptr, 0, &form, nullptr, 0);
    SDL_PauseAudioDevice(card, 0);
    return card != 0;
}

}  // namespace

Mixer* Speaker::GetMixer() {
    if (!isHeard) {
        SDL_ClearError();
        isHeard = OpenCard();
        if (!*isHeard) Log::Plain("The game is silent. {0}", SDL_GetError());
    }
    return *isHeard ? &TheMixer() : nullptr;
}

Mixer& Speaker::Replace() {
    isHeard = true;
    return TheMixer();
}

void Speaker::Pause(bool paused) { TheMixer().PauseAll(paused); }

void Speaker::Reset() {
    TheMixer().StopAll();
    TheMixer().PauseAll(false);
}

}  // namespace Engine
