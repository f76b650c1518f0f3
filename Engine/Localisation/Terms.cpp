/*
 * Turns a language file into a table of terms and stops at the first malformed line.
 */
#include "Engine/Localisation/Terms.h"

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"

namespace Engine {

Terms ReadTerms(const std::string& file) {
    Terms terms;
    int number = 0;
    for (const std::string& line : Text::Split(Assets::Read(file), '\n')) {
        // Counts skipped lines too, so that an error names the line in the file.
        ++number;
        const std::string_view text = Text::Trim(line);
        if (text.empty() || text[0] == '#') continue;
        // The first one divides, so the text may hold others.
        const size_t equals = text.find('=');
        const std::string term(Text::Trim(text.substr(0, equals)));
        if (equals == text.npos || term.empty())
            throw ContentError(file, number, "a line has the form \"term = text\"");
        // Trimmed before the line breaks are put in, so a text may end with one.
        const bool isNew = terms.emplace(term, Text::Replace(Text::Trim(text.substr(equals + 1)), "\\n", "\n")).second;
        if (!isNew) throw ContentError(file, number, "there are two texts for " + term);
    }
    return terms;
}

}  // namespace Engine
