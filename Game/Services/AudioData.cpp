#include "Game/Services/AudioData.h"

#include <algorithm>
#include <bit>
#include <utility>

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Game/Content/DataTable.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {
namespace {

struct AudioTable {
    Engine::OrderedMap<std::vector<std::string>> effects;
    Engine::OrderedMap<int> climbing;  // how many of an effect's clips there are to choose from at a time
    std::string inGameMusic;
    std::string menuMusic;

    FIELDS(AudioTable, effects, climbing, inGameMusic, menuMusic)
};

// What climbs comes by the hundred. Without pauses it would be a buzz, and leave no room for the sound of a chest.
constexpr double kShortestPause = 0.045;
constexpr double kLongPause = 2;  // seconds without a sound, after which it begins at the bottom again

}  // namespace

AudioData AudioData::Load() {
    const auto table = LoadTable<AudioTable>("Data/AudioData");
    AudioData data;
    for (const auto& [effect, clips] : table.effects) {
        if (clips.empty()) continue;  // nothing is heard of it
        data._effectToClipMap[effect] = {.clips = clips, .choice = static_cast<int>(clips.size())};
    }
    for (const auto& [effect, choice] : table.climbing) {
        const auto sound = data._effectToClipMap.find(effect);
        if (sound == data._effectToClipMap.end() || choice < 1 || choice > sound->second.choice) {
            throw Engine::ContentError("Assets/Data/AudioData.json: climbing: " + effect + " has not so many clips");
        }
        sound->second.choice = choice;
    }
    data._inGameMusic = table.inGameMusic;
    data._menuMusic = table.menuMusic;
    return data;
}

Engine::AudioClip AudioData::GetEffectClip(std::string_view effect) {
    const auto found = _effectToClipMap.find(effect);
    if (found == _effectToClipMap.end()) return {};
    Effect& sound = found->second;
    const double now = Engine::Time::UnscaledNow();
    const bool climbs = sound.choice < static_cast<int>(sound.clips.size());
    if (climbs && now - sound.lastPlay < kShortestPause) return {};
    if (now - std::exchange(sound.lastPlay, now) > kLongPause) sound.plays = 0;
    // Each step takes twice as many plays as the one before: a long volley still has somewhere to go.
    const int steps = std::bit_width(++sound.plays) - 1;
    const int lowest = std::min(steps, static_cast<int>(sound.clips.size()) - sound.choice);
    return Engine::AudioClip::Load(sound.clips[lowest + Engine::Random::Looks().Int(0, sound.choice)]);
}

Engine::AudioClip AudioData::GetMusic(Music music) const {
    return Engine::AudioClip::Load(music == Music::Menu ? _menuMusic : _inGameMusic);
}

}  // namespace ZazaVediv::Plonko
