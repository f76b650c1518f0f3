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

    // One of the effect's clips at random; an effect that the table does not know is silent.
    const Engine::AudioClip& GetEffectClip(std::string_view effect) const;
    const Engine::AudioClip& GetMusic(Music music) const;

  private:
    std::map<std::string, std::vector<Engine::AudioClip>, std::less<>> _effectToClipMap;
    Engine::AudioClip _inGameMusic;
    Engine::AudioClip _menuMusic;
};

}  // namespace ZazaVediv::Plonko
