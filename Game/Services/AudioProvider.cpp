/*
 * Plays effects through a fixed pool of sources and music through a source of its own. Start has
 * to run first, because it creates the sources and reads the two stored switches. The toggles only
 * write to the database; the listeners set up in Start then change the flags and the sources, so a
 * write from elsewhere takes the same path. Looping effects are also kept by name, so that they
 * can be stopped, paused and resumed later.
 */
#include "Game/Services/AudioProvider.h"

#include <algorithm>

#include "Engine/Scene/Scene.h"

namespace ZazaVediv::Plonko {
namespace {

using Engine::AudioSource;

const std::string kSfxEnabled = "sfx_enabled", kMusicEnabled = "music_enabled";

// The sources are held for as long as the service lives, so their objects must outlast a change of
// scene.
Engine::SceneObject& NewPlayer(const char* name) {
    Engine::SceneObject& player = Engine::SceneObject::Create(name);
    Engine::Scene::Survive(player);
    return player;
}

// Sources are used again and again, so every setting is written each time; otherwise a short
// effect could inherit the loop of the one before.
void Play(AudioSource& source, const Engine::AudioClip& clip, float volume, float pitch, bool loop) {
    source.clip = clip;
    source.volume = volume;
    source.pitch = pitch;
    source.loop = loop;
    source.Play();
}

}  // namespace

void AudioProvider::Start() {
    _isSfxOn = _db->GetBool(kSfxEnabled, true);
    _isMusicOn = _db->GetBool(kMusicEnabled, true);
    // An experiment may have left something else there.
    const auto switchEffects = [this](const auto&, const auto& value) {
        if (const bool* on = std::get_if<bool>(&value)) SwitchEffects(*on);
    };
    const auto switchMusic = [this](const auto&, const auto& value) {
        if (const bool* on = std::get_if<bool>(&value)) SwitchMusic(*on);
    };
    _db->AddListener(kSfxEnabled, this, switchEffects).Keep();
    _db->AddListener(kMusicEnabled, this, switchMusic).Keep();
    Engine::SceneObject& audioPlayer = NewPlayer("AudioPlayer");
    for (auto& source : _audioSources) source = audioPlayer.AddComponent<AudioSource>();
    _musicSource = NewPlayer("MusicPlayer").AddComponent<AudioSource>();
    _musicSource->fade = 0.5f;
    _audioData = AudioData::Load();
}

void AudioProvider::PlayEffect(std::string_view effect, float volume, float pitch, bool isLoop) {
    if (!_isSfxOn) return;
    const Engine::AudioClip clip = _audioData.GetEffectClip(effect);
    // When all sources are busy the new effect is dropped, and none that is playing is cut off.
    const auto free = std::ranges::find_if(_audioSources, [](const auto& source) { return !source->IsPlaying(); });
    if (!clip || free == _audioSources.end()) return;
    Play(**free, clip, volume, pitch, isLoop);
    if (isLoop) _loopingSounds.insert_or_assign(std::string(effect), *free);
}

// _isSfxOn is not touched here: the listener on this key calls SwitchEffects, which sets it.
void AudioProvider::ToggleAudio() { _db->SetBool(kSfxEnabled, !_isSfxOn, true); }

void AudioProvider::SwitchEffects(bool on) {
    _isSfxOn = on;
    // Short effects may end by themselves.
    for (const auto& source : _audioSources) {
        // A loop that is stopped here keeps its loop flag, and by that flag it is found and
        // started again when effects are switched on.
        if (!source->loop) continue;
        if (on) source->Play();
        else source->Stop();
    }
}

void AudioProvider::StopEffect(std::string_view effect) {
    const auto sound = _loopingSounds.find(effect);
    if (sound == _loopingSounds.end()) return;
    sound->second->Stop();
    sound->second->loop = false;  // or switching the effects on would bring it back
}

void AudioProvider::PauseLoopingSounds() {
    for (const auto& [effect, source] : _loopingSounds) source->Pause();
}

void AudioProvider::UnpauseLoopingSounds() {
    for (const auto& [effect, source] : _loopingSounds) source->Resume();
}

// Only notes the choice. What is playing goes on until the next PlayMusic.
void AudioProvider::SetMusic(Music music, const std::string& ownPiece) {
    _currentMusic = music;
    _ownPiece = ownPiece;
}

void AudioProvider::PlayMusic(float volume, float pitch) {
    // A piece of the caller's own goes before the menu or game music; an empty name means there is
    // none.
    const Engine::AudioClip clip =
        _ownPiece.empty() ? _audioData.GetMusic(_currentMusic) : Engine::AudioClip::Load(_ownPiece);
    if (_isMusicOn && clip) Play(*_musicSource, clip, volume, pitch, true);
}

void AudioProvider::UnpauseMusic() {
    if (_isMusicOn) _musicSource->Resume();
}

void AudioProvider::ToggleMusic() { _db->SetBool(kMusicEnabled, !_isMusicOn, true); }

void AudioProvider::SwitchMusic(bool on) {
    _isMusicOn = on;
    // Starts whatever SetMusic chose last, even if that was while the music was off.
    if (on) PlayMusic(1, 1);
    else _musicSource->Stop();
}

}  // namespace ZazaVediv::Plonko
