/*
 * Reads a tune from its text file and renders it with the instruments of an Orchestra. Read passes
 * each line to Take, which fills the parts and their voices, or to Replace, which changes the
 * voices read so far. Play goes through the parts in their order: NotesOf turns the bars of a
 * voice into notes measured in beats, Chord gives them their pitch and Moment their time in
 * seconds. Everything is added to one Sound, which then gets its room and is closed to a loop.
 */
#include "Tools/MakeSounds/Tune.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "Engine/Core/Error.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Tools/MakeSounds/TextFile.h"

using namespace Engine;

namespace {

constexpr float kBeats = 4;  // in a bar

std::vector<std::string> Words(std::string_view text) {
    std::vector<std::string> words = Text::Split(text, ' ');
    std::erase(words, "");
    return words;
}

// Half tones above C of the root, and of each tone above the root: "Am7".
struct Chord {
    int root;
    std::vector<int> tones;

    explicit Chord(const std::string& name) {
        static const std::map<std::string, std::vector<int>> kKinds = {
            {"", {0, 4, 7}},       {"m", {0, 3, 7}},   {"7", {0, 4, 7, 10}},   {"maj7", {0, 4, 7, 11}},
            {"m7", {0, 3, 7, 10}}, {"sus", {0, 5, 7}}, {"add9", {0, 2, 4, 7}}, {"6", {0, 4, 7, 9}}};
        const auto kind = kKinds.find(name.substr(1));
        if (kind == kKinds.end()) throw FormatError("there is no chord \"" + name + "\"");
        root = HalfTones(name[0]);
        for (const int tone : kind->second) tones.push_back((root + tone) % 12);
        // Pitch counts from the lowest tone, not from the root: "Am7" has 9, 0, 4, 7 and becomes
        // 0, 4, 7, 9, so its 1 is a C.
        std::ranges::sort(tones);
    }
    // 1 is the lowest tone of the octave that belongs to the chord, "R" the root and "V" the fifth above it.
    float Pitch(const std::string& note, int octave) const {
        int tone = 0;
        if (note == "R") tone = root;
        else if (note == "V") tone = root + 7;
        else {
            const auto number = Text::ToInteger(note);
            // What is no such number is read as a note of its own, like "C5", and heeds neither
            // chord nor octave.
            if (!number || *number < 1) return ReadMeasure(note).Of(1);
            const auto size = static_cast<int64_t>(tones.size());
            // Numbers beyond the chord go on an octave higher: with four tones, 5 is the first
            // tone plus 12.
            tone = static_cast<int>((*number - 1) / size) * 12 + tones[(*number - 1) % size];
        }
        return 440 * std::exp2(static_cast<float>((octave - 4) * 12 + tone - 9) / 12);
    }
};

}  // namespace

Tune Tune::Read(const std::string& path) {
    Tune tune;
    ReadTextFile(path, [&](std::string_view text, bool) {
        const std::vector<std::string> words = Words(text);
        // The other tune takes the place of all that was read before, so this line belongs ahead
        // of the tune's own.
        if (words[0] == "like") tune = Read(path.substr(0, path.rfind('/') + 1) + words.at(1) + ".txt");
        else if (words[0] == "instead") tune.Replace(words.at(1), words.at(2));
        else tune.Take(std::string(text));
    });
    return tune;
}

void Tune::Replace(const std::string& instrument, const std::string& other) {
    for (auto& [name, part] : _parts) {
        for (Voice& voice : part.voices) {
            if (voice.line.what == instrument) voice.line.what = other;
        }
    }
}

void Tune::Take(const std::string& text) {
    std::vector<std::string> words = Words(text);
    const std::string first = words[0];
    const auto number = [&] { return ReadMeasure(words.at(1)).number; };
    if (first == "tempo") _tempo = number();
    else if (first == "swing") _swing = number();
    else if (first == "room") _room = number();
    else if (first == "order") _order.assign(words.begin() + 1, words.end());
    else if (first == "part") {
        _newest = words.at(1);
        // A part that is named again gets new chords but keeps its voices, so a tune can change
        // the chords of the one it is like.
        _parts[_newest].chords.assign(words.begin() + 2, words.end());
    } else {
        // Throws when no part has begun yet.
        Part& part = _parts.at(_newest);
        // A line that starts with "|" adds more bars to the voice before it.
        if (first != "|") part.voices.push_back({ReadLine(text.substr(0, text.find('|')))});
        for (const std::string& bar : Text::Split(text.substr(std::min(text.find('|'), text.size())), '|')) {
            if (Bar notes = Words(bar); !notes.empty()) part.voices.back().bars.push_back(std::move(notes));
        }
    }
}

float Tune::Moment(float beat) const {
    // Swing makes the first half of each beat longer than the second.
    const float whole = std::floor(beat), part = beat - whole, middle = 0.5f + _swing;
    // With a swing of 0.1 the half beat falls at 0.6: at tempo 120, beat 1.5 is heard after 0.8
    // seconds instead of 0.75.
    const float swung = part < 0.5f ? part * 2 * middle : middle + (part - 0.5f) * 2 * (1 - middle);
    return (whole + swung) * 60 / _tempo;
}

Sound Tune::Play(const Orchestra& orchestra) const {
    Sound sound;
    size_t bar = 0;
    for (const std::string& name : _order) {
        const Part& part = _parts.at(name);
        Play(part, bar, orchestra, sound);
        bar += part.chords.size();
    }
    sound.Room(_room, 0.1f);
    // Comes after the room, so that its last echoes also sound at the beginning. The size is
    // counted from the bars, not from the sound, which may ring longer.
    sound.Close(static_cast<size_t>(Moment(static_cast<float>(bar) * kBeats) * kRate));
    return sound;
}

std::vector<Tune::Note> Tune::NotesOf(const Voice& voice, size_t bars) {
    std::vector<Note> notes;
    for (size_t i = 0; i < bars; ++i) {
        // A voice with fewer bars than the part has chords starts over: two bars under four chords
        // play 1, 2, 1, 2.
        const Bar& bar = voice.bars[i % voice.bars.size()];
        // The words of a bar share it evenly, so eight words last half a beat each.
        const float step = kBeats / static_cast<float>(bar.size());
        float begin = static_cast<float>(i) * kBeats;
        for (const std::string& what : bar) {
            // A "." holds the note before it, even across the bar line.
            if (what == "." && !notes.empty()) notes.back().beats += step;
            else notes.push_back({what, begin, step});
            begin += step;
        }
    }
    // Rests go only now, since a "." after a "-" must lengthen the rest and not the note before
    // it.
    std::erase_if(notes, [](const Note& note) { return note.what == "-"; });
    return notes;
}

void Tune::Play(const Part& part, size_t firstBar, const Orchestra& orchestra, Sound& sound) const {
    for (const Voice& voice : part.voices) {
        // Nobody plays like a clock.
        Random hand(firstBar + 1);
        for (const Note& note : NotesOf(voice, part.chords.size())) {
            // The chord is that of the bar where the note begins, and a note held into the next
            // bar keeps it.
            const Chord chord(part.chords[static_cast<size_t>(note.begin / kBeats)]);
            const float from = static_cast<float>(firstBar) * kBeats + note.begin;
            // The length is the difference of two moments, so swing changes it too.
            const float begin = Moment(from), seconds = Moment(from + note.beats) - begin;
            // Notes on the beat carry the piece, and the first of a bar most.
            const bool isOnBeat = std::fmod(note.begin, 1.0f) == 0, isFirst = std::fmod(note.begin, kBeats) == 0;
            const float weight = isFirst ? 1 : isOnBeat ? 0.9f : 0.8f;
            for (const std::string& tone : Text::Split(note.what, '+')) {
                // An "x" is struck without regard to the chord, at a fixed pitch.
                const float pitch = tone == "x" ? 440 : chord.Pitch(tone, static_cast<int>(voice.line.octave.number));
                sound.Add(orchestra.Play(voice.line.what, pitch, seconds), begin + hand.Float(0, 0.008f),
                          voice.line.volume.number * weight * hand.Float(0.9f, 1), voice.line.side.number);
            }
        }
    }
}
