#pragma once

#include <string>

namespace Engine {

// A new random id that nobody else has: "3f2b8c1e-90ab-4cde-8f01-23456789abcd".
std::string NewGuid();

}  // namespace Engine
