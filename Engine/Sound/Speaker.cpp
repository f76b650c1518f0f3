#include "Engine/Sound/Speaker.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <cstdlib>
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
bool isOpen = false, isHeard = false;

bool OpenCard() {
    constexpr int kPairsAtOnce = 1024;  // what is heard is late by about 1/40 s
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
           Mix_OpenAudioDevice(Mixer::kRate, AUDIO_S16SYS, 2, kPairsAtOnce, nullptr, 0) == 0;
}

void Fill(void*, Uint8* bytes, int count) {
    TheMixer().Fill({reinterpret_cast<int16_t*>(bytes), static_cast<size_t>(count) / sizeof(int16_t)});
}

}  // namespace

void Speaker::Open() {
    if (isOpen) return;
    isOpen = true;
    if (!OpenCard()) {
        Log::Plain("The game is silent: {0}", SDL_GetError());
        // Clips are still read: their length counts in the game.
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
        if (!OpenCard()) return;
    }
    std::atexit(Mix_CloseAudio);
    isHeard = std::string_view(SDL_GetCurrentAudioDriver()) != "dummy";
    if (isHeard) Mix_HookMusic(Fill, nullptr);
}

Mixer* Speaker::GetMixer() { return isHeard ? &TheMixer() : nullptr; }

void Speaker::Pause(bool paused) { TheMixer().PauseAll(paused); }

void Speaker::Reset() {
    TheMixer().StopAll();
    TheMixer().PauseAll(false);
}

}  // namespace Engine
