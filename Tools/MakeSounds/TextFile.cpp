/*
 * Reads a text file line by line for a callback, and turns what that throws into a ContentError
 * that tells the place.
 */
#include "Tools/MakeSounds/TextFile.h"

#include <fstream>

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"

using namespace Engine;

void ReadTextFile(const std::string& path, const std::function<void(std::string_view line, bool isIndented)>& take) {
    std::ifstream file(path);
    if (!file) throw FormatError(path + " cannot be read here");
    std::string line;
    for (int number = 1; std::getline(file, line); ++number) {
        const std::string_view text = Text::Trim(line);
        if (text.empty() || text[0] == '#') continue;
        try {
            // The indent is looked up in the untrimmed line, and only a blank counts, not a tab.
            take(text, line[0] == ' ');
        } catch (const std::exception& error) {
            throw ContentError(path, number, error.what());
        }
    }
}
