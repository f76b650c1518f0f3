#pragma once

#include <string_view>
#include <typeinfo>

// The ids of all components, one class a pool: GameComponentIds::GameStatus. An id means something only in its own
// pool.
namespace ZazaVediv::Plonko {

// clang-format off
#define POOL(Pool) struct Pool##Ids { enum : int {
#define COMPONENT(Name, ...) Name,
#define END_POOL TotalComponents }; };
#include "Game/Entities/Components.inc"

// The same with the names and classes by id.
#define POOL(Pool) struct Pool##ComponentIds : Pool##Ids { \
    static const std::type_info* const componentTypes[TotalComponents]; \
    static constexpr std::string_view componentNames[TotalComponents] = {
#define COMPONENT(Name, ...) #Name,
#define END_POOL }; };
#include "Game/Entities/Components.inc"
// clang-format on

// The id of a component in its own pool. No two components share a name.
consteval int ComponentId(std::string_view name) {
    int found = -1;
    const auto search = [&](const auto& names) {
        int id = 0;
        for (std::string_view each : names) {
            if (each == name) found = id;
            ++id;
        }
    };
    search(CommonComponentIds::componentNames);
    search(GameComponentIds::componentNames);
    search(InputComponentIds::componentNames);
    search(MetaComponentIds::componentNames);
    search(UiComponentIds::componentNames);
    return found;
}

}  // namespace ZazaVediv::Plonko
