#pragma once

#include <map>
#include <string>
#include <vector>

#include "Tools/MakeSounds/Orchestra.h"

// A piece of music that goes round and round: parts of some bars, each with a chord, and what every instrument plays.
class Tune {
  public:
    static Tune Read(const std::string& path);
    Sound Play(const Orchestra& orchestra) const;

  private:
    using Bar = std::vector<std::string>;
    struct Voice {
        Line line;
        std::vector<Bar> bars;
    };
    struct Note {
        std::string what;
        float begin, beats;
    };
    struct Part {
        std::vector<std::string> chords;
        std::vector<Voice> voices;
    };

    static std::vector<Note> NotesOf(const Voice& voice, size_t bars);
    void Take(const std::string& text);
    void Replace(const std::string& instrument, const std::string& other);
    void Play(const Part& part, size_t firstBar, const Orchestra& orchestra, Sound& sound) const;
    // When a place in the piece, counted in beats, is heard.
    float Moment(float beat) const;

    float _tempo = 100;  // beats a minute
    float _swing = 0;
    float _room = 0.8f;
    std::map<std::string, Part> _parts;
    std::string _newest;
    std::vector<std::string> _order;
};
