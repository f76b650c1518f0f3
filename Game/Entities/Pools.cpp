/*
 * Defines the class tables of the five pools and makes the pools from them. Names, ids and classes
 * are generated from the same rows in the same order, so an id indexes each table.
 */
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko {

// clang-format off
#define POOL(Pool) const std::type_info* const Pool##ComponentIds::componentTypes[] = {
#define DATA(Name, ...) &typeid(Name##Component),
// Inside this scope a class named exactly like its component would be hidden by the id's
// enumerator; Plonko:: reaches the class.
#define UNIQUE(Name, name, Ending, ...) &typeid(Plonko::Name##Ending),
#define FLAG(Name, ...) &typeid(Name##Component),
#define UNIQUE_FLAG(Name, ...) &typeid(Name##Component),
#define END_POOL };
#include "Game/Entities/Components.inc"
// clang-format on

Pools& Pools::sharedInstance() {
    static Pools& pools = *new Pools;  // never destroyed: a tutorial may look at the battle until the program ends
    return pools;
}

template <class Ids>
static std::unique_ptr<Pool> CreatePool(std::string_view name) {
    return std::make_unique<Pool>(name, Ids::componentNames, Ids::componentTypes);
}

void Pools::SetAllPools() {
    // A second call destroys the earlier pools, so pointers from allPools() go stale and have to
    // be fetched again.
    common = CreatePool<CommonComponentIds>("Common");
    game = CreatePool<GameComponentIds>("Game");
    input = CreatePool<InputComponentIds>("Input");
    meta = CreatePool<MetaComponentIds>("Meta");
    ui = CreatePool<UiComponentIds>("Ui");
}

}  // namespace ZazaVediv::Plonko
