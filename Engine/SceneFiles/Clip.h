#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Graphics/Sprite.h"
#include "Engine/SceneFiles/SceneText.h"

namespace Engine {

struct ScriptClass;

// The properties that a clip animates. Position and rotation are added to the object's own, sizes, alpha and light
// multiplied with them, so code may change those meanwhile; `sprite` and `on` replace them.
enum class ClipChange { x, y, scale, width, height, rot, alpha, light, sprite, on };

// One change of one object over the time of a clip.
struct ClipTrack {
    struct Key {
        float time, value, slope = 0;
        Sprite sprite;
    };

    size_t lane;  // what it changes, among all the lanes of the set
    std::vector<Key> keys;

    // A smooth way through the keys, without going beyond them.
    float ValueAt(float time) const;
    // The key that holds since then.
    const Key& KeyAt(float time) const;
};

// A short animation: how something opens, is hit, or waits.
struct Clip {
    std::string name;
    float seconds = 0;
    bool loops = false;
    bool unscaled = false;              // plays on while the game stands still
    std::string then;                   // the clip that follows it
    const ScriptClass* exit = nullptr;  // what to call when it is over
    std::vector<ClipTrack> tracks;

    // nullptr when the clip leaves that as it is.
    const ClipTrack* TrackFor(size_t lane) const;
};

// The clips of one object, as an "anim" of a scene file lists them.
struct ClipSet {
    struct Lane {
        std::string object;
        ClipChange change;
        SceneSpot spot;  // where it is first named
    };

    std::vector<Clip> clips;
    std::vector<Lane> lanes;

    const Clip* Find(std::string_view name) const;
};

std::shared_ptr<const ClipSet> ReadClips(const SceneLine& anim);

}  // namespace Engine
