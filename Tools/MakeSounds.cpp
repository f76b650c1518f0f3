// Makes the files of Assets/Sounds from the recipes in Tools/Sounds.txt, which tell how they are written. With names as
// arguments only those are made. Runs in the project's folder.

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <exception>
#include <fstream>
#include <map>
#include <string>
#include <vector>

#include "Engine/Core/Error.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Files.h"

using namespace Engine;

namespace {

constexpr int kRate = 44100;
// The highest peak of each written file, as a part of full scale.
constexpr float kLoudness = 0.6f;

using Samples = std::vector<float>;

// The defaults hold for whatever a recipe line leaves out. A `to` of 0 stands for no glide, and
// ReadLayer replaces it.
struct Layer {
    std::string wave;
    float at = 0, length = 0.2f, from = 440, to = 0, volume = 1, attack = 0.002f, fall = 2, step = 0.25f, times = 1;
    std::vector<float> notes;  // 0 for a rest
};

// "C5", "F#4", or a plain number of Hz.
float Pitch(const std::string& text) {
    if (const auto hertz = Text::ToNumber(text)) return static_cast<float>(*hertz);
    // The place of a letter is its distance from C in semitones, with blanks for the black keys: F
    // is at 5, A at 9.
    static constexpr std::string_view kNotes = "C D EF G A B";
    const size_t note = kNotes.find(text[0]);
    const bool sharp = text.size() == 3 && text[1] == '#';
    const auto octave = Text::ToInteger(text.substr(sharp ? 2 : 1));
    if (note == kNotes.npos || !octave) throw FormatError("\"" + text + "\" is no pitch");
    // Semitones from A4, which is 9 above C4. "C5" gives 12 + 0 - 9 = 3 and so 523.25 Hz, "F#4"
    // gives 0 + 5 + 1 - 9 = -3 and so 370 Hz.
    const auto fromA4 = static_cast<float>((*octave - 4) * 12 + static_cast<int>(note) + sharp - 9);
    return 440 * std::exp2(fromA4 / 12);
}

// The first word is the wave, words with "=" set a field, and the others are notes. Values go
// through Pitch as well, so "from=A4" works like "from=440".
Layer ReadLayer(std::string_view line) {
    Layer layer;
    for (const std::string& word : Text::Split(line, ' ')) {
        if (word.empty()) continue;
        if (layer.wave.empty()) {
            layer.wave = word;
            continue;
        }
        if (word.find('=') == word.npos) {
            layer.notes.push_back(word == "-" ? 0 : Pitch(word));
            continue;
        }
        const size_t equals = word.find('=');
        const std::string name = word.substr(0, equals);
        const float value = Pitch(word.substr(equals + 1));
        const std::map<std::string, float*> fields = {
            {"at", &layer.at},     {"length", &layer.length}, {"from", &layer.from},
            {"to", &layer.to},     {"volume", &layer.volume}, {"attack", &layer.attack},
            {"fall", &layer.fall}, {"step", &layer.step},     {"times", &layer.times}};
        const auto field = fields.find(name);
        if (field == fields.end()) throw FormatError("there is no \"" + name + "\"");
        *field->second = value;
    }
    // Done after the last word, since `from` may come behind `to`. Add divides one by the other,
    // and a `to` of 0 would drop the pitch to nothing.
    if (layer.to == 0) layer.to = layer.from;
    return layer;
}

// Noise of one colour: only what lies near a pitch passes.
class Air {
  public:
    float Next(float pitch) {
        // The limit of 7350 Hz keeps this factor at 2 * sin(pi / 6) = 1 or below, so that the
        // filter does not run away.
        const float way = 2 * std::sin(kPi * std::min(pitch, kRate / 6.0f) / kRate);
        _low += way * _band;
        _band += way * (_random.Float(-1, 1) - _low - _band);
        return _band;
    }

  private:
    // The fixed seed gives the same noise each time the sounds are made.
    Random _random{1};
    float _low = 0, _band = 0;
};

// Mixes the layer into what is there and lengthens the sound if need be, so layers may overlap and
// come in any order.
void Add(const Layer& layer, Samples& sound) {
    const auto begin = static_cast<size_t>(layer.at * kRate), count = static_cast<size_t>(layer.length * kRate);
    sound.resize(std::max(sound.size(), begin + count));
    Air air;
    float turns = 0;  // of the wave so far
    for (size_t i = 0; i < count; ++i) {
        const float way = static_cast<float>(i) / static_cast<float>(count), seconds = way * layer.length;
        // Glides by equal intervals in equal times: from 440 to 880 Hz it passes 622 Hz half way,
        // not 660.
        const float pitch = layer.from * std::pow(layer.to / layer.from, way);
        // Adding up the turns keeps the wave unbroken while the pitch moves.
        turns += pitch / kRate;
        // The angle is not cut back to one turn, because the bell multiplies it by 3.5 and would
        // jump at each whole turn.
        const float turn = turns - std::floor(turns), angle = 2 * kPi * turns;
        float value = 0;
        if (layer.wave == "sine") value = std::sin(angle);
        else if (layer.wave == "triangle") value = 1 - 4 * std::abs(turn - 0.5f);
        else if (layer.wave == "square") value = turn < 0.5f ? 0.5f : -0.5f;
        else if (layer.wave == "bell") value = std::sin(angle + 2 * (1 - way) * std::sin(angle * 3.5f));
        else if (layer.wave == "noise") value = air.Next(pitch);
        else throw FormatError("there is no wave \"" + layer.wave + "\"");
        // The attack rises in a straight line, over 88 samples for 0.002 s. The fall is a power of
        // what remains: with 2, a quarter is left half way.
        const float rise = std::min(1.0f, seconds / layer.attack);
        sound[begin + i] += value * layer.volume * rise * std::pow(1 - way, layer.fall);
    }
}

void AddTune(const Layer& tune, Samples& sound) {
    Layer note = tune;
    // Counts rests too. Four notes played 2 times with a step of 0.25 make 8 places, the last of
    // them 1.75 s after the first. A note longer than the step rings into the next.
    const auto count = static_cast<size_t>(tune.times) * tune.notes.size();
    for (size_t i = 0; i < count; ++i, note.at += tune.step) {
        note.from = note.to = tune.notes[i % tune.notes.size()];
        // A rest must not reach Add, which would divide 0 by 0, but its time still passes.
        if (note.from > 0) Add(note, sound);
    }
}

// What rings beyond the end sounds at the beginning, so that the piece can go round without a seam.
void Close(float seconds, Samples& sound) {
    const auto end = static_cast<size_t>(seconds * kRate);
    sound.resize(std::max(sound.size(), end));
    // The remainder also folds tails longer than the whole piece. With an end of 88200, sample
    // 90000 is added to sample 1800.
    for (size_t i = end; i < sound.size(); ++i) sound[i % end] += sound[i];
    sound.resize(end);
}

void AddEchoes(const Layer& echo, Samples& sound) {
    const auto late = static_cast<size_t>(echo.at * kRate);
    const int repeats = 4;
    sound.resize(sound.size() + late * repeats);
    // Has to run forwards: the earlier sample already contains its own echoes, so each repeat
    // comes from the one before. A volume of 0.5 gives 0.5, 0.25, 0.125 and 0.0625.
    for (size_t i = late; i < sound.size(); ++i) sound[i] += sound[i - late] * echo.volume;
}

void Write(const std::string& name, Samples sound) {
    // What can no longer be heard at the end is left out.
    float peak = 0;
    for (const float sample : sound) peak = std::max(peak, std::abs(sample));
    while (!sound.empty() && std::abs(sound.back()) < peak / 1000) sound.pop_back();

    std::string file;
    // WAV files want their numbers with the lowest byte first, whatever the machine does.
    const auto number = [&](uint32_t value, int bytes) {
        for (; bytes > 0; --bytes, value >>= 8) file += static_cast<char>(value & 255);
    };
    const auto size = static_cast<uint32_t>(sound.size() * 2);
    // The size after "RIFF" counts what follows it: 36 bytes of header and then the samples, at
    // two bytes each.
    file += "RIFF", number(36 + size, 4), file += "WAVEfmt ", number(16, 4);
    number(1, 2), number(1, 2), number(kRate, 4), number(kRate * 2, 4), number(2, 2), number(16, 2);
    file += "data", number(size, 4);
    for (const float sample : sound) {
        // Goes through int because a negative float must not be converted straight to unsigned.
        // The peak becomes 19660, and its negative 45876 in the lowest 16 bits.
        number(static_cast<uint32_t>(static_cast<int>(sample / peak * kLoudness * 32767)), 2);
    }
    ReplaceFile("Assets/Sounds/" + name + ".wav", file);
    std::printf("%-12s %5.2f s\n", name.c_str(), static_cast<double>(sound.size()) / kRate);
}

void MakeSounds(const std::vector<std::string>& wanted) {
    std::ifstream recipes("Tools/Sounds.txt");
    if (!recipes) throw FormatError("Tools/Sounds.txt cannot be read here");
    std::string name, line;
    Samples sound;
    const auto finish = [&] {
        // Recipes that are not wanted are still read and computed, so a mistake in them ends the
        // run too.
        if (!sound.empty() && (wanted.empty() || std::ranges::find(wanted, name) != wanted.end())) Write(name, sound);
        sound.clear();
    };
    for (int number = 1; std::getline(recipes, line); ++number) {
        const std::string_view text = Text::Trim(line);
        if (text.empty() || text[0] == '#') continue;
        // Asks the untrimmed line, since only a blank at its start marks a layer of the current
        // sound.
        if (line[0] != ' ') {
            finish();
            name = text;
            continue;
        }
        try {
            const Layer layer = ReadLayer(text);
            // Echo and round work on what has been added so far, so their place in the recipe
            // matters. A layer after "round" can reach beyond the end again.
            if (layer.wave == "echo") AddEchoes(layer, sound);
            else if (layer.wave == "round") Close(layer.length, sound);
            else if (!layer.notes.empty()) AddTune(layer, sound);
            else Add(layer, sound);
        } catch (const std::exception& error) {
            throw ContentError("Tools/Sounds.txt", number, error.what());
        }
    }
    // No further name follows the last sound, so it has to be finished here.
    finish();
}

}  // namespace

int main(int count, char** arguments) {
    try {
        // Pointers to the arguments are no strings, so the braces choose the vector's constructor
        // from a range.
        MakeSounds({arguments + 1, arguments + count});
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
