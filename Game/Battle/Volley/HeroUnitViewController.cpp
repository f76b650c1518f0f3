/*
 * Adds to the common flight what depends on the hero's kind: whether it is solid and which sound
 * marks its entry.
 */
#include "Game/Battle/Volley/HeroUnitViewController.h"

#include <string_view>

#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Entities/Components.h"
#include "Game/Player/HeroUnitData.h"

namespace ZazaVediv::Plonko {

void HeroUnitViewController::Show() {
    FlyingViewController::Show();
    // IsSolid and EnterPlay read this data, so it has to be set before the first frame of the
    // flight.
    _heroUnitData = Entity(Linked()).heroUnit().data;
}

bool HeroUnitViewController::IsSolid() const {
    // These two stay triggers throughout and so never bounce by physics.
    return _heroUnitData->heroType != HeroType::Juggernaut && _heroUnitData->heroType != HeroType::Ninja;
}

void HeroUnitViewController::EnterPlay() {
    const auto sound = [&]() -> std::string_view {
        switch (_heroUnitData->heroType) {
            case HeroType::Juggernaut: return "juggernaut_enter";
            case HeroType::Kamikaze: return "kamikaze_ready";
            case HeroType::Ninja: return "ninja_enter";
            case HeroType::PoisonIvy: return "poison_ivy_enter";
            case HeroType::Hotshot: return "hotshot_enter";
            case HeroType::Stormcaller: return "stormcaller_enter";
        }
        // A kind without a case gets an empty name and enters silently.
        return {};
    }();
    if (!sound.empty()) GameServices::GetAudioService().PlayEffect(sound);
}

}  // namespace ZazaVediv::Plonko
