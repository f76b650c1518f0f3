#pragma once

#include <functional>

namespace Engine {

class SceneObject;

// Something covers the whole game, as another program would on a phone: an advertisement, a film. The game stands still
// and is silent meanwhile, and then goes on as if nothing had been. Only what the interlude itself made is alive.
class Interlude {
  public:
    // From the next frame on. show puts what is to be seen below the cover, which fills the screen. Afterwards the game
    // hears of the end, once, however it came about.
    static void Begin(std::function<void(SceneObject& cover)> show, std::function<void()> afterwards);
    // With the next frame. All that it made is gone then.
    static void End();
    // It is seen, or about to be.
    static bool IsOn();
};

}  // namespace Engine
