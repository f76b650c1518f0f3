/*
 * The unscaled clock, not the mixer, tells how far the clip has come, so the methods work with or
 * without a voice. Play clears the last run through Stop and then copies the settings, and a
 * length of 0 stands for an idle source.
 */
#include "Engine/Sound/AudioSource.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Time.h"
#include "Engine/Sound/Speaker.h"

namespace Engine {

void AudioSource::Play() {
    Stop();
    if (!clip || !IsRunning()) return;
    _length = clip.Seconds();
    _speed = std::clamp(pitch, 0.1f, 10.0f);
    _loops = loop;
    _begin = Time::UnscaledNow();
    if (Mixer* mixer = Speaker::GetMixer()) _voice = mixer->Play(clip, {volume, _speed, loop, fade});
}

void AudioSource::Stop() {
    if (_voice) Speaker::GetMixer()->Stop(*_voice);
    _voice.reset();
    _length = 0;
    _paused = false;
}

void AudioSource::Pause() {
    if (_paused || !IsPlaying()) return;
    _paused = true;
    _pausedAt = Time::UnscaledNow();
    if (_voice) Speaker::GetMixer()->Pause(*_voice, true);
}

void AudioSource::Resume() {
    if (!_paused) return;
    _paused = false;
    // Moves the beginning by the length of the pause: begun at 10, paused at 12 and resumed at 15,
    // it counts from 13.
    _begin += Time::UnscaledNow() - _pausedAt;
    if (_voice) Speaker::GetMixer()->Pause(*_voice, false);
}

bool AudioSource::IsPlaying() const { return _length > 0 && (_loops || Position() < _length); }

float AudioSource::Position() const {
    if (_length == 0) return 0;
    const float played = static_cast<float>((_paused ? _pausedAt : Time::UnscaledNow()) - _begin) * _speed;
    return _loops ? std::fmod(played, _length) : std::min(played, _length);
}

}  // namespace Engine
