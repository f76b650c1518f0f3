#pragma once

#include <string>

// What Balance wants of the tables.
namespace Targets {

// Says so when one is missed.
void Expect(bool holds, const std::string& target);
bool AreMet();

// Points at least, of 100 first tries, between two ways to aim.
constexpr int kNeighbours = 12;

}  // namespace Targets
