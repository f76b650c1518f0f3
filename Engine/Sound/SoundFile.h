#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

namespace Engine {

// Decodes a WAV or Ogg file piece by piece. The content has to outlive this. Anything but sound in the mixer's rate
// throws an error.
class SoundFile {
  public:
    explicit SoundFile(std::string_view content);
    ~SoundFile();
    SoundFile(const SoundFile&) = delete;

    size_t Pairs() const;
    // The next samples, left and right in turns; tells how many there still were.
    size_t Read(std::span<int16_t> samples);
    void Rewind();

  private:
    struct Reader;
    std::unique_ptr<Reader> _reader;
};

}  // namespace Engine
