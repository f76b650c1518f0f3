#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Sound/AudioClip.h"

namespace ZazaVediv::Plonko {

enum class Music;

// All sounds of the game by the names of their effects, from the table Data/AudioData.
class AudioData {
  public:
    static AudioData Load();

    // One of the effect's clips at random; an effect that the table does not know is silent. Of an effect that climbs,
    // the clips to choose from move up its list while it is heard again and again.
    const Engine::AudioClip& GetEffectClip(std::string_view effect);
    const Engine::AudioClip& GetMusic(Music music) const;

  private:
    struct Effect {
        std::vector<Engine::AudioClip> clips;
        int choice = 0;  // so many of them, from the lowest on
        unsigned plays = 0;
        double lastPlay = 0;
    };
    std::map<std::string, Effect, std::less<>> _effectToClipMap;
    Engine::AudioClip _inGameMusic;
    Engine::AudioClip _menuMusic;
};

}  // namespace ZazaVediv::Plonko
