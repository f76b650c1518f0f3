#pragma once

namespace Engine {

class Mixer;

// The way from the mixer to the sound card. It opens by itself with the first sound; without a sound card the game goes
// on silently.
class Speaker {
  public:
    // nullptr when nobody could hear anything.
    static Mixer* GetMixer();

    // Whoever calls this before the first sound takes the sound card's place: it asks the mixer for all that is heard.
    static Mixer& Replace();

    // Everything stands still, and goes on where it was. The loop does this when the program is paused.
    static void Pause(bool paused);

  private:
    friend class Loop;
    static void Reset();
};

}  // namespace Engine
