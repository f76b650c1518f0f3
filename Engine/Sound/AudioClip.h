#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Engine {

// A recorded sound by its path below "Sounds", without ending: "uitap". Copies are cheap and share one recording. An
// empty clip is silent.
class AudioClip {
  public:
    // Left and right in turns, Mixer::kRate pairs a second.
    using Samples = std::vector<int16_t>;
    struct Recording {
        Samples samples;   // of a short sound
        std::string file;  // of a long one, to be read while it plays
        size_t pairs = 0;
    };

    AudioClip() = default;
    explicit AudioClip(Samples samples);

    // The clip of that path; empty, with a warning once, when there is none. WAV files are for short sounds, Ogg files
    // for music: those stay compressed in memory.
    static AudioClip Load(const std::string& path);

    explicit operator bool() const { return _recording != nullptr; }
    friend bool operator==(const AudioClip&, const AudioClip&) = default;

    float Seconds() const;
    const Recording& GetRecording() const { return *_recording; }

  private:
    explicit AudioClip(Recording recording) : _recording(std::make_shared<const Recording>(std::move(recording))) {}

    std::shared_ptr<const Recording> _recording;
};

}  // namespace Engine
