/*
 * Creates the heroes from their data table and, for a returning player, lays the saved levels over
 * them by id.
 */
#include "Game/Player/HeroUnitFactory.h"

#include <algorithm>

#include "Game/Content/DataTable.h"
#include "Game/Player/HeroUnitData.h"

namespace ZazaVediv::Plonko {
namespace {

struct StoredHero {
    std::string id;
    int level = 0;
    FIELDS(StoredHero, id, level)
};

}  // namespace

std::vector<std::shared_ptr<HeroUnitData>> HeroUnitFactory::CreateDefault() {
    return LoadTable<std::vector<std::shared_ptr<HeroUnitData>>>("Data/herounits");
}

std::vector<std::shared_ptr<HeroUnitData>> HeroUnitFactory::LoadFromSavedData(const std::string& json) {
    const auto stored = Engine::FromJson<std::vector<StoredHero>>(json);
    auto heroes = CreateDefault();
    for (const auto& hero : heroes) {
        const auto found = std::ranges::find(stored, hero->id, &StoredHero::id);
        // A hero without a stored entry keeps the table's level. If an id was stored twice, the
        // first entry counts.
        if (found != stored.end()) hero->level = found->level;
    }
    return heroes;
}

}  // namespace ZazaVediv::Plonko
