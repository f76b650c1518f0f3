#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/SceneFiles/SceneText.h"

namespace Engine {

struct ClipSet;
struct ObjectKind;
struct ObjectProperty;
struct ScriptClass;

// An object of a scene file, with included files and copies expanded: ready to be built any number of times.
struct SceneNode {
    struct Setting {
        const ObjectProperty* property;
        SceneWord word;
    };
    struct Binding {
        std::string property;
        std::string path;
        bool inverted;
        SceneSpot spot;
    };

    const ObjectKind* kind = nullptr;
    std::string name;
    SceneSpot spot;
    std::vector<Setting> settings;
    std::vector<Binding> bindings;
    std::vector<const ScriptClass*> scripts;
    std::shared_ptr<const ClipSet> clips;
    std::vector<SceneWord> words;  // all else that is said: fields of scripts
    std::vector<SceneNode> children;

    // The word of that name, which counts as used from now on.
    const SceneWord* Find(std::string_view key) const;
};

// Reads the scene file of that path below Assets, without its ending.
SceneNode ReadSceneFile(const std::string& path);
bool HasSceneFile(const std::string& path);
// From now on the text counts as the content of that file.
void SetSceneFile(const std::string& path, const std::string& text);

}  // namespace Engine
