/*
 * Reads a table's JSON whole, byte for byte, from Assets under the working directory, and throws
 * with the path if it cannot be opened.
 */
#include "Game/Core/DataTable.h"

#include <fstream>
#include <iterator>

namespace ZazaVediv::Plonko {

std::string TableText(const std::string& name) {
    const std::string path = "Assets/" + name + ".json";
    std::ifstream file(path, std::ios::binary);
    if (!file) throw Engine::ContentError(path + " is missing");
    return std::string(std::istreambuf_iterator<char>(file), {});
}

}  // namespace ZazaVediv::Plonko
