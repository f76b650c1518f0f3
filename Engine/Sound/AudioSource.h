#pragma once

#include <memory>

#include "Engine/Scene/Component.h"
#include "Engine/Sound/AudioClip.h"
#include "Engine/Sound/Mixer.h"

namespace Engine {

// Plays one clip at a time. The game's clock tells when it is over, not the sound card, so that a game runs the same
// without one, and at any speed.
class AudioSource : public Component {
  public:
    // These count from the next Play on.
    AudioClip clip;
    float volume = 1;
    float pitch = 1;  // 2 is an octave higher, and over in half the time
    bool loop = false;
    float fade = 0;  // seconds in which it comes, pauses and goes

    // From the beginning, whatever was playing.
    void Play();
    void Stop();
    void Pause();
    // Goes on where it was paused.
    void Resume();
    // From Play until Stop or the end of the clip. A paused source is still busy with its clip.
    bool IsPlaying() const;
    // How many seconds of the clip have been played.
    float Position() const;

  protected:
    void OnDisable() override { Stop(); }

  private:
    std::shared_ptr<Mixer::Voice> _voice;
    float _length = 0;  // of the clip that plays; 0 for none
    float _speed = 1;
    bool _loops = false;
    bool _paused = false;
    double _begin = 0;  // when the clip would have begun had it never been paused
    double _pausedAt = 0;
};

}  // namespace Engine
