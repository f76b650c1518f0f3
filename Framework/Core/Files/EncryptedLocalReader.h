#pragma once

#include "Framework/Core/Cryptography/RijndaelConverter.h"
#include "Framework/Core/Files/LocalFileReader.h"

namespace ZazaVediv::Framework {

// Reads what an EncryptedLocalWriter with the same key wrote. A line that was spoiled throws.
class EncryptedLocalReader : public LocalFileReader {
  public:
    EncryptedLocalReader(const std::string& fileName, std::string_view key, std::string iv)
        : LocalFileReader(fileName), _converter(key, std::move(iv)) {}

    std::optional<std::string> ReadLine() override;
    // Without the line ends after the last text.
    std::optional<std::string> ReadToEnd() override;

  private:
    RijndaelConverter _converter;
};

}  // namespace ZazaVediv::Framework
