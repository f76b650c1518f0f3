#pragma once

#include <string>
#include <string_view>
#include <vector>

// A number, or with an "x" before it so many times that of the note that is played.
struct Measure {
    float number = 0;
    bool isByNote = false;

    float Of(float note) const { return isByNote ? number * note : number; }
};

// How many half tones above C a note is: "G" is 7.
int HalfTones(char note);
// "C5", "F#4", "x2", or a plain number.
Measure ReadMeasure(const std::string& text);

// One line of a recipe. Recipes/README.md tells what everything means.
struct Line {
    std::string what;
    Measure at, length{0.2f}, from{1, true}, to, bend{1}, volume{1}, attack{0.002f}, fall{2}, cut, cutto, wobble, side,
        wide, step{0.25f}, octave{4};
    std::vector<std::string> notes;
};
Line ReadLine(std::string_view text);

struct Recipe {
    std::string name;
    std::vector<float> notes;  // a file for each
    float level = 0;           // dB above all others
    std::vector<Line> lines;
    float volume = 1;  // makes all recipes equally loud
};
