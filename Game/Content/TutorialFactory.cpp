/*
 * Reads the tutorials of the named table into new shared objects on every call.
 */
#include "Game/Content/TutorialFactory.h"

#include "Game/Content/DataTable.h"
#include "Game/Content/TutorialData.h"

namespace ZazaVediv::Plonko {

std::vector<std::shared_ptr<TutorialData>> TutorialFactory::Create(const std::string& table) {
    return LoadTable<std::vector<std::shared_ptr<TutorialData>>>(table);
}

}  // namespace ZazaVediv::Plonko
