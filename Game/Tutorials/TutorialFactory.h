#pragma once

#include <memory>
#include <vector>

namespace ZazaVediv::Plonko {

struct TutorialData;

namespace TutorialFactory {
// All tutorials, none of them completed.
std::vector<std::shared_ptr<TutorialData>> Create();
}  // namespace TutorialFactory

}  // namespace ZazaVediv::Plonko
