#pragma once

#include <memory>
#include <string>
#include <vector>

namespace ZazaVediv::Plonko {

struct TutorialData;

namespace TutorialFactory {
// All tutorials, none of them completed; out of another table for a test with other lessons.
std::vector<std::shared_ptr<TutorialData>> Create(const std::string& table = "Data/tutorial");
}  // namespace TutorialFactory

}  // namespace ZazaVediv::Plonko
