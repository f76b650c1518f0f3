#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Sound/AudioClip.h"

namespace ZazaVediv::Plonko {

enum class Music;

// The sounds of all effects by name, and the music, from the table Data/AudioData. A file is loaded when it is first
// played.
class AudioData {
  public:
    static AudioData Load();

    // One of the effect's clips at random; an effect that the table does not know is silent. Of an effect that climbs,
    // the clips to choose from move up its list while it is heard again and again, and two at once are heard as one.
    Engine::AudioClip GetEffectClip(std::string_view effect);
    Engine::AudioClip GetMusic(Music music) const;

  private:
    struct Effect {
        std::vector<std::string> clips;
        int choice = 0;  // so many of them, from the lowest on
        unsigned plays = 0;
        double lastPlay = -1;  // before the game's clock began
    };
    std::map<std::string, Effect, std::less<>> _effectToClipMap;
    std::string _inGameMusic, _menuMusic;
};

}  // namespace ZazaVediv::Plonko
