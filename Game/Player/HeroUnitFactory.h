#pragma once

#include <memory>
#include <string>
#include <vector>

namespace ZazaVediv::Plonko {

struct HeroUnitData;

namespace HeroUnitFactory {

std::vector<std::shared_ptr<HeroUnitData>> CreateDefault();
// The heroes of the table with the levels of the stored ones; a hero that was not stored begins at level 0.
std::vector<std::shared_ptr<HeroUnitData>> LoadFromSavedData(const std::string& json);

}  // namespace HeroUnitFactory
}  // namespace ZazaVediv::Plonko
