/*
 * Turns a text into its MD5 digest, written as 32 lowercase hexadecimal digits.
 */
#include "Framework/Core/CryptoExtensions.h"

#include <openssl/evp.h>

#include "Engine/Core/Error.h"

namespace ZazaVediv::Framework {

std::string CryptoExtensions::ToMD5(std::string_view input) {
    unsigned char hash[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (!EVP_Digest(input.data(), input.size(), hash, &size, EVP_md5(), nullptr)) {
        throw Engine::InvalidOperation("the system has no MD5");
    }
    std::string text;
    for (unsigned i = 0; i < size; ++i) {
        // The upper four bits go first and zeros are kept: 0x0a becomes "0a", so the length
        // doesn't vary.
        for (const int digit : {hash[i] >> 4, hash[i] & 15}) text += "0123456789abcdef"[digit];
    }
    return text;
}

}  // namespace ZazaVediv::Framework
