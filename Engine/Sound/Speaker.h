#pragma once

namespace Engine {

class Mixer;

// The way from the mixer to the sound card. It opens by itself with the first clip; without a sound card the game goes
// on silently.
class Speaker {
  public:
    static void Open();
    // nullptr when nobody could hear anything.
    static Mixer* GetMixer();

    // Everything stands still, and goes on where it was. The loop does this when the program is paused.
    static void Pause(bool paused);

  private:
    friend class Loop;
    static void Reset();
};

}  // namespace Engine
