/*
 * Learns instruments from a text file and plays them at a wanted pitch and length. A recipe is a
 * list of lines, each of which adds a wave, plays another recipe or treats what has sounded so
 * far, so playing calls itself down to the waves. Learn has to come first: it also sets the volume
 * that brings each instrument to a common loudness.
 */
#include "Tools/MakeSounds/Orchestra.h"

#include <cmath>

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Tools/MakeSounds/Loudness.h"
#include "Tools/MakeSounds/TextFile.h"
#include "Tools/MakeSounds/Wave.h"

using namespace Engine;

std::vector<std::string> Orchestra::Learn(const std::string& path) {
    std::vector<std::string> names;
    ReadTextFile(path, [&](std::string_view text, bool isIndented) {
        if (isIndented) {
            Line line = ReadLine(text);
            // Get is called only for its exception, so a recipe that is not known by this line is
            // reported while the file is read.
            if (!IsWave(line.what) && line.what != "echo" && line.what != "room") Get(line.what);
            _recipes.at(names.back()).lines.push_back(std::move(line));
            return;
        }
        Recipe recipe;
        for (const std::string& word : Text::Split(text, ' ')) {
            if (word.empty()) continue;
            if (recipe.name.empty()) recipe.name = word;
            else if (word.starts_with("level=")) recipe.level = ReadMeasure(word.substr(6)).number;
            else recipe.notes.push_back(ReadMeasure(word).number);
        }
        names.push_back(recipe.name);
        _recipes[recipe.name] = recipe;
    });
    // Goes in the order of the file, so that an instrument built on an earlier one is measured
    // with that one's volume already set.
    for (const std::string& name : names) {
        constexpr float kMiddleC = 262;
        // Aims at a loudness of -20. A test note measured at -14 gives 10 to the power of -6 / 20,
        // about 0.5.
        _recipes.at(name).volume = std::pow(10.0f, -(20 + Loudness(Play(name, kMiddleC, 0.5f), 0)) / 20);
    }
    return names;
}

const Recipe& Orchestra::Get(const std::string& name) const {
    const auto recipe = _recipes.find(name);
    if (recipe == _recipes.end()) throw FormatError("there is no \"" + name + "\" to play on");
    return recipe->second;
}

Sound Orchestra::Play(const std::string& name, float pitch, float seconds) const {
    Sound sound;
    const Recipe& recipe = Get(name);
    // The order of the lines counts, as echo and room act only on those before them.
    for (const Line& line : recipe.lines) Play(line, pitch, seconds, sound);
    sound.Scale(recipe.volume);
    return sound;
}

void Orchestra::Play(const Line& line, float pitch, float seconds, Sound& sound) const {
    const float at = line.at.number, volume = line.volume.number, side = line.side.number;
    if (line.what == "echo") return sound.Echo(at, volume);
    if (line.what == "room") return sound.Room(line.length.number, volume);
    if (IsWave(line.what)) {
        if (line.wide.number == 0) return sound.Add(RenderWave(line, pitch, seconds), at, volume, side);
        // Two that are not quite in tune sound like many.
        const float apart = std::exp2(line.wide.number / 2400);
        sound.Add(RenderWave(line, pitch * apart, seconds), at, volume * 0.7f, side - 0.6f);
        sound.Add(RenderWave(line, pitch / apart, seconds), at, volume * 0.7f, side + 0.6f);
        return;
    }
    const float length = line.length.Of(seconds);
    if (line.notes.empty()) return sound.Add(Play(line.what, line.from.Of(pitch), length), at, volume, side);
    float begin = at;
    for (const std::string& chord : line.notes) {
        // Notes joined by "+" begin together. The time moves on once for each chord, also for a
        // rest.
        for (const std::string& note : Text::Split(chord, '+')) {
            if (note != "-") sound.Add(Play(line.what, ReadMeasure(note).Of(pitch), length), begin, volume, side);
        }
        begin += line.step.number;
    }
}
