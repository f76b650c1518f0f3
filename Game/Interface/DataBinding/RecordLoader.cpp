/*
 * Joins path and field with a dot in lower case: "Wall" and "Price" give "wall.price".
 */
#include "Game/Interface/DataBinding/RecordLoader.h"

#include "Engine/Core/Text.h"

namespace ZazaVediv::DataBinding::Core {

std::string RecordLoader::PathOf(const std::string& record, const char* field) {
    return Engine::Text::Lower(record + "." + field);
}

}  // namespace ZazaVediv::DataBinding::Core
