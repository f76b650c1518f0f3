#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// A place in a scene file, for messages. The name lives as long as the program.
struct SceneSpot {
    const std::string* file = nullptr;
    int line = 0;

    // Throws a ContentError that names the place.
    [[noreturn]] void Fail(const std::string& what) const;
};

// A "key=value" of a scene file, or a bare word, which has no value.
struct SceneWord {
    std::string key;
    std::string value;
    bool hasValue = false;
    bool quoted = false;        // "@price" in quotes is a text, not a path
    mutable bool used = false;  // whether anybody asked for it
    SceneSpot spot;
};

// A line of a scene file, with the lines that stand one step further in below it.
struct SceneLine {
    std::string kind;  // its first word
    std::vector<SceneWord> words;
    SceneSpot spot;
    std::vector<SceneLine> below;
};

// Splits the text of a scene file into its lines. What the words mean is for others to know.
std::vector<SceneLine> ReadSceneText(const std::string& file, std::string_view text);

}  // namespace Engine
