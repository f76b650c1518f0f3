#pragma once

#include <functional>

#include "Engine/Core/Event.h"

namespace Engine {

class SceneObject;

// Something that covers the whole game, such as an ad or a film. Meanwhile the game stands still and is silent; only
// what the interlude itself made runs.
class Interlude {
  public:
    // Begins with the next frame. `show` fills the cover, which spans the screen. `afterwards` is called in the game
    // once the interlude is over, also when `show` throws.
    static void Begin(std::function<void(SceneObject& cover)> show, std::function<void()> afterwards);
    // With the next frame. All that it made is gone then.
    static void End();
    // It is seen, or about to be.
    static bool IsOn();

    // With the filled cover: whoever has to tell something meanwhile adds it there.
    static Event<SceneObject&> OnBegin;
};

}  // namespace Engine
