#include "Framework/Core/Cryptography/CryptoExtensions.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include "Engine/Core/Error.h"
#include "Framework/Core/StringExtensions.h"

namespace ZazaVediv::Framework {

std::string CryptoExtensions::ToMD5(std::string_view input) {
    unsigned char hash[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (!EVP_Digest(input.data(), input.size(), hash, &size, EVP_md5(), nullptr)) {
        throw Engine::InvalidOperation("the system has no MD5");
    }
    std::string text;
    for (unsigned i = 0; i < size; ++i) {
        for (const int digit : {hash[i] >> 4, hash[i] & 15}) text += "0123456789abcdef"[digit];
    }
    return text;
}

std::string CryptoExtensions::ToHMACSHA1(std::string_view input, std::string_view secretKey) {
    unsigned char hash[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (!HMAC(EVP_sha1(), secretKey.data(), static_cast<int>(secretKey.size()),
              reinterpret_cast<const unsigned char*>(input.data()), input.size(), hash, &size)) {
        throw Engine::InvalidOperation("the system has no HMAC-SHA1");
    }
    return StringExtensions::ToBase64({reinterpret_cast<const char*>(hash), size});
}

}  // namespace ZazaVediv::Framework
