/*
 * Decrypts a file line by line, and reads the whole text through ReadLine too, since each line was
 * encrypted separately.
 */
#include "Framework/Core/Files/EncryptedLocalReader.h"

namespace ZazaVediv::Framework {

std::optional<std::string> EncryptedLocalReader::ReadLine() {
    const auto line = LocalFileReader::ReadLine();
    if (!line) return std::nullopt;
    return _converter.Decrypt(*line);
}

std::optional<std::string> EncryptedLocalReader::ReadToEnd() {
    auto text = ReadLine();
    if (!text) return std::nullopt;
    while (const auto line = ReadLine()) *text += "\n" + *line;
    // With nothing but line ends npos + 1 is 0, which empties the text.
    text->erase(text->find_last_not_of('\n') + 1);
    return text;
}

}  // namespace ZazaVediv::Framework
