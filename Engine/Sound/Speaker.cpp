#include "Engine/Sound/Speaker.h"

#include <SDL.h>

#include <array>
#include <chrono>
#include <cstdlib>
#include <optional>
#include <string>
#include <string_view>

#include "Engine/Core/Log.h"
#include "Engine/Sound/Mixer.h"

namespace Engine {
namespace {

using SteadyClock = std::chrono::steady_clock;
constexpr std::chrono::seconds kBetweenTries{2};

// Never destroyed, as the sound card's thread may outlive everything else.
Mixer& TheMixer() {
    static auto& mixer = *new Mixer;
    return mixer;
}
std::optional<bool> isHeard;  // unknown until the first sound

struct Card {
    bool isWanted = false;
    SDL_AudioDeviceID device = 0;  // 0: none
    // The way on which it is looked for again. Any other may lead past a sound server that is about to come back, which
    // would find the card taken.
    std::string driver = "pulseaudio";
    SteadyClock::time_point nextTry;
    bool isMissed = false;  // and the log has told so
} card;

void Fill(void*, Uint8* bytes, int count) {
    TheMixer().Fill({reinterpret_cast<int16_t*>(bytes), static_cast<size_t>(count) / sizeof(int16_t)});
}

void Close() {
    if (card.device) SDL_CloseAudioDevice(card.device);
    card.device = 0;
    card.nextTry = {};
    if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Open() {
    SDL_AudioSpec form{};
    form.freq = Mixer::kRate;
    form.format = AUDIO_S16SYS;
    form.channels = 2;
    form.samples = 1024;  // what is heard is late by about 1/40 s
    form.callback = Fill;
    SDL_ClearError();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) card.device = SDL_OpenAudioDevice(nullptr, 0, &form, nullptr, 0);
    if (card.device) {
        card.driver = SDL_GetCurrentAudioDriver();
        SDL_PauseAudioDevice(card.device, 0);
    } else if (!card.isMissed) {
        Log::Plain("The game is silent until a sound card or server comes. {0}", SDL_GetError());
    }
    card.isMissed = !card.device;
}

void TryAgain() {
    if (SteadyClock::now() < card.nextTry) return;
    Close();
    SDL_SetHint(SDL_HINT_AUDIODRIVER, card.driver.c_str());
    Open();
    card.nextTry = SteadyClock::now() + kBetweenTries;
}

}  // namespace

Mixer* Speaker::GetMixer() {
    if (!isHeard) {
        const char* driver = SDL_GetHint(SDL_HINT_AUDIODRIVER);
        isHeard = card.isWanted = !driver || std::string_view(driver) != "dummy";
        if (card.isWanted) Open();
        std::atexit(Close);
    }
    return *isHeard ? &TheMixer() : nullptr;
}

Mixer& Speaker::Replace() {
    isHeard = true;
    return TheMixer();
}

void Speaker::RunFrame(bool inBackground) {
    if (!card.isWanted) return;
    if (card.device && SDL_GetAudioDeviceStatus(card.device) == SDL_AUDIO_STOPPED) Close();  // unplugged
    if (inBackground) {
        if (card.device && TheMixer().IsQuiet()) Close();  // so that it can sleep
        return;
    }
    if (!card.device) TryAgain();
    if (card.device) return;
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
