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

    AudioClip() = default;
    explicit AudioClip(Samples samples) : _samples(std::make_shared<const Samples>(std::move(samples))) {}

    // The clip of that path, a WAV or Ogg file; empty, with a warning once, when there is none.
    static AudioClip Load(const std::string& path);

    explicit operator bool() const { return _samples != nullptr; }
    friend bool operator==(const AudioClip&, const AudioClip&) = default;

    float Seconds() const;
    const std::shared_ptr<const Samples>& GetSamples() const { return _samples; }

  private:
    std::shared_ptr<const Samples> _samples;
};

}  // namespace Engine
