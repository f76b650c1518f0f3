#pragma once

#include <memory>
#include <string>

namespace Engine {

// Writes all that the game lets hear into a WAV file, on the game's own clock.
class SoundRecorder {
  public:
    // Takes the sound card's place, so this comes before the first sound.
    explicit SoundRecorder(const std::string& path);
    ~SoundRecorder();

    // To be called after every frame of the game.
    void TakeFrame();

  private:
    struct File;
    std::unique_ptr<File> _file;
};

}  // namespace Engine
