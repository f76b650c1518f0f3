#pragma once

#include <string>

#include "Engine/Records/Fields.h"
#include "Framework/Core/Cryptography/RijndaelConverter.h"

namespace ZazaVediv::Framework {

// A cipher in the settings: its key and what it starts from, both in hexadecimal digits.
struct CipherSettings {
    std::string cipherKey;
    std::string cipherIV;

    RijndaelConverter Cipher() const { return {cipherKey, RijndaelConverter::FromHexString(cipherIV)}; }
    void Check() const { Cipher(); }

    FIELDS(CipherSettings, cipherKey, cipherIV)
};

}  // namespace ZazaVediv::Framework
