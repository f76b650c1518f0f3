#pragma once

#include "Framework/Core/Cryptography/RijndaelConverter.h"
#include "Framework/Core/Files/LocalFileWriter.h"

namespace ZazaVediv::Framework {

// Encrypts each line on its own; a blank one becomes an empty line.
class EncryptedLocalWriter : public LocalFileWriter {
  public:
    EncryptedLocalWriter(const std::string& fileName, std::string_view key, std::string iv)
        : LocalFileWriter(fileName), _converter(key, std::move(iv)) {}

    void WriteLine(const std::string& line) override { LocalFileWriter::WriteLine(_converter.Encrypt(line)); }

  private:
    RijndaelConverter _converter;
};

}  // namespace ZazaVediv::Framework
