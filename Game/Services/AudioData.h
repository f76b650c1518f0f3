#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Sound/AudioClip.h"

namespace ZazaVediv::Plonko {

enum class Music;

// All sounds of the game by the names of their effects, from the table Data/AudioData. Each is read when it is first
// wanted, so that the game does not start with all of them.
class AudioData {
  public:
    static AudioData Load();

    // One of the effect's clips at random; an effect that the table does not know is silent. Of an effect that climbs,
    // the clips to choose from move up its list while it is heard again and again.
    Engine::AudioClip GetEffectClip(std::string_view effect);
    Engine::AudioClip GetMusic(Music music) const;

  private:
    struct Effect {
        std::vector<std::string> clips;
        int choice = 0;  // so many of them, from the lowest on
        unsigned plays = 0;
        double lastPlay = 0;
    };
    std::map<std::string, Effect, std::less<>> _effectToClipMap;
    std::string _inGameMusic, _menuMusic;
};

}  // namespace ZazaVediv::Plonko
