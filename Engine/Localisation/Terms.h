#pragma once

#include <string>
#include <unordered_map>

namespace Engine {

// The texts of one language, by the names that the code has for them.
using Terms = std::unordered_map<std::string, std::string>;

// Reads a file of Assets, with a line "term = text" for each of them. An empty line and one with a hash are skipped,
// and \n is a new line.
Terms ReadTerms(const std::string& file);

}  // namespace Engine
