/*
 * Reads the tutorial table into shared records, so that all holders of one see it marked
 * completed.
 */
#include "Game/Tutorials/TutorialFactory.h"

#include "Game/Content/DataTable.h"
#include "Game/Tutorials/TutorialData.h"

namespace ZazaVediv::Plonko {

std::vector<std::shared_ptr<TutorialData>> TutorialFactory::Create() {
    return LoadTable<std::vector<std::shared_ptr<TutorialData>>>("Data/tutorial");
}

}  // namespace ZazaVediv::Plonko
