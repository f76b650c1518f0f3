#include "Engine/Sound/SoundCard.h"

#include <SDL.h>

#include <system_error>
#include <thread>
#include <utility>

#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Sound/Mixer.h"

namespace Engine {
namespace {

constexpr std::chrono::seconds kBetweenTries{2};
constexpr std::chrono::milliseconds kBetweenLooks{250};  // at one that is open
constexpr std::chrono::milliseconds kLongestGap{500};    // between two times that it asks for sound
constexpr std::chrono::milliseconds kLongestFarewell{500};

// ALSA prints eight lines for a card that isn't there. SDL_GetError tells the same in one.
void SayNothing(const char*, int, const char*, int, const char*, ...) {}
void SilenceAlsa() {
    void* library = SDL_LoadObject("libasound.so.2");
    auto* const setHandler =
        reinterpret_cast<int (*)(decltype(&SayNothing))>(SDL_LoadFunction(library, "snd_lib_error_set_handler"));
    if (setHandler) setHandler(SayNothing);
}

}  // namespace

SoundCard& SoundCard::Start(Mixer& mixer, const std::string& driver) {
    auto& card = *new SoundCard(mixer, driver);
    try {
        std::thread([&card] { card.Run(); }).detach();
    } catch (const std::system_error& error) {
        Log::Warning("The game is silent. {0}", error.what());
    }
    return card;
}

void SoundCard::RunFrame(bool isWanted) {
    std::string complaint;
    {
        const std::lock_guard lock(_lock);
        complaint = std::exchange(_complaint, {});
        if (std::exchange(_isWanted, isWanted) != isWanted) {
            _lastFill = SteadyClock::now();
            _changed.notify_all();
        }
    }
    if (!complaint.empty()) Log::Warning("{0}", complaint);
}

bool SoundCard::IsPlaying() const { return SteadyClock::now() - _lastFill.load() < kLongestGap; }

void SoundCard::Leave() {
    std::unique_lock lock(_lock);
    _isWanted = false;
    _changed.notify_all();
    _changed.wait_for(lock, kLongestFarewell, [this] { return _isClosed; });
}

void SoundCard::Run() {
    SilenceAlsa();
    std::unique_lock lock(_lock);
    while (true) {
        const bool isWanted = _isWanted;
        if (isWanted) _isClosed = false;
        lock.unlock();
        LookAfter(isWanted);
        lock.lock();
        _isClosed = !isWanted;
        _changed.notify_all();
        const auto pause = _device ? kBetweenLooks : kBetweenTries;
        _changed.wait_for(lock, pause, [&] { return _isWanted != isWanted; });
    }
}

void SoundCard::LookAfter(bool isWanted) {
    const bool isGone = _device && SDL_GetAudioDeviceStatus(_device) == SDL_AUDIO_STOPPED;  // unplugged
    if (!isWanted || isGone) Close();
    if (isWanted && !_device) Open();
}

void SoundCard::Open() {
    SDL_AudioSpec form{};
    form.freq = Mixer::kRate;
    form.format = AUDIO_S16SYS;
    form.channels = 2;
    form.samples = 1024;  // what is heard is late by about 1/40 s
    form.userdata = this;
    form.callback = [](void* self, Uint8* bytes, int count) {
        SoundCard& card = *static_cast<SoundCard*>(self);
        card._lastFill = SteadyClock::now();
        card._mixer.Fill({reinterpret_cast<int16_t*>(bytes), static_cast<size_t>(count) / sizeof(int16_t)});
    };
    SDL_ClearError();
    // Not SDL_InitSubSystem, which takes the driver out of a hint: those are the main thread's.
    if (SDL_AudioInit(_driver.empty() ? nullptr : _driver.c_str()) == 0) {
        _device = SDL_OpenAudioDevice(nullptr, 0, &form, nullptr, 0);
    }
    if (_device) {
        _driver = SDL_GetCurrentAudioDriver();
        SDL_PauseAudioDevice(_device, 0);
    } else if (!_isMissed) {
        const std::lock_guard lock(_lock);
        _complaint = Text::Format("The game is silent until a sound card or server comes. {0}", SDL_GetError());
    }
    _isMissed = !_device;
    if (!_device) Close();
    // Any other driver may lead past a sound server that is about to come back, which would find the card taken.
    if (_driver.empty()) _driver = "pulseaudio";
}

void SoundCard::Close() {
    if (_device) SDL_CloseAudioDevice(_device);
    _device = 0;
    SDL_AudioQuit();
}

}  // namespace Engine
