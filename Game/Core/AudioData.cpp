/*
 * Loads the clips of each effect and the two pieces of music up front in Load, so that later
 * lookups read no files and only hand out references to clips already held.
 */
#include "Game/Core/AudioData.h"

#include "Engine/Core/Random.h"
#include "Game/Core/DataTable.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {
namespace {

struct AudioTable {
    Engine::OrderedMap<std::vector<std::string>> effects;
    std::string inGameMusic;
    std::string menuMusic;

    FIELDS(AudioTable, effects, inGameMusic, menuMusic)
};

// Outlives every AudioData, so GetEffectClip can return a reference to it for a name that it does
// not find.
const Engine::AudioClip silence;

}  // namespace

AudioData AudioData::Load() {
    const auto table = LoadTable<AudioTable>("Data/AudioData");
    AudioData data;
    for (const auto& [effect, paths] : table.effects) {
        // The entry is made only with its first clip. An effect whose list is empty therefore
        // stays unknown and silent, and GetEffectClip never has to choose from nothing.
        for (const std::string& path : paths) data._effectToClipMap[effect].push_back(Engine::AudioClip::Load(path));
    }
    data._inGameMusic = Engine::AudioClip::Load(table.inGameMusic);
    data._menuMusic = Engine::AudioClip::Load(table.menuMusic);
    return data;
}

const Engine::AudioClip& AudioData::GetEffectClip(std::string_view effect) const {
    const auto clips = _effectToClipMap.find(effect);
    if (clips == _effectToClipMap.end()) return silence;
    return clips->second[Engine::Random::Looks().Int(0, static_cast<int>(clips->second.size()))];
}

const Engine::AudioClip& AudioData::GetMusic(Music music) const {
    return music == Music::Menu ? _menuMusic : _inGameMusic;
}

}  // namespace ZazaVediv::Plonko
