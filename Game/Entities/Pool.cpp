/*
 * Generates Set and Replace for components that a single entity of the pool may carry, one pair
 * for each unique row of the table that has data. Set insists that there is none yet; Replace
 * takes the existing entity or makes one.
 */
#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

[[noreturn]] static void FailToSet(const Pool& pool, std::string_view name, std::string_view upperName,
                                   std::string_view type) {
    throw Engine::InvalidOperation(Engine::Text::Format(
        "Could not set {0}!\n{1} already has an entity with ZazaVediv.Plonko.{2}!\n"
        "You should check if the pool already has a {0}Entity before setting it or use pool.Replace{3}().",
        name, pool.Name(), type, upperName));
}

#define PLONKO_PASS_OF(Type, name) std::move(name)
#define PLONKO_PASS(Field) PLONKO_PASS_OF Field
// The check comes before CreateEntity, so a refused Set leaves no stray entity behind. Replace
// calls the entity's Replace even on one just made, which doesn't carry the component yet.
#define UNIQUE(Name, name, Ending, ...)                                         \
    Entity Pool::Set##Name(PLONKO_ARGUMENTS(__VA_ARGS__)) {                     \
        if (has##Name()) FailToSet(*this, #name, #Name, #Name #Ending);         \
        return CreateEntity().Add##Name(ENGINE_LIST(PLONKO_PASS, __VA_ARGS__)); \
    }                                                                           \
    Entity Pool::Replace##Name(PLONKO_ARGUMENTS(__VA_ARGS__)) {                 \
        Entity entity = name##Entity();                                         \
        if (!entity) entity = CreateEntity();                                   \
        return entity.Replace##Name(ENGINE_LIST(PLONKO_PASS, __VA_ARGS__));     \
    }
#include "Game/Entities/Components.inc"

}  // namespace ZazaVediv::Plonko
