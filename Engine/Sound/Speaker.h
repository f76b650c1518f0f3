#pragma once

namespace Engine {

class Mixer;

// Plays the mixer's output on the sound card, which opens with the first sound and rests while the program is in the
// background. Without one the game goes on silently until there is one.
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
    // Looks after the sound card.
    static void RunFrame(bool inBackground);
    static void Reset();
};

}  // namespace Engine
