/*
 * Computes digests with OpenSSL and returns them as text. The two keyed ones share Authenticate,
 * which yields raw bytes, and differ in digest and in spelling: Base64 for SHA-1, hexadecimal for
 * SHA-256. A caller that compares results has to keep to the same spelling.
 */
#include "Framework/Core/Cryptography/CryptoExtensions.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include "Engine/Core/Error.h"
#include "Framework/Core/StringExtensions.h"

namespace ZazaVediv::Framework {
namespace {

std::string ToHex(std::string_view bytes) {
    std::string text;
    // The bytes are read as unsigned, since a negative char would shift to a negative index into
    // the digits.
    for (const unsigned char byte : bytes) {
        for (const int digit : {byte >> 4, byte & 15}) text += "0123456789abcdef"[digit];
    }
    return text;
}

std::string Authenticate(const EVP_MD* digest, std::string_view input, std::string_view secretKey) {
    unsigned char hash[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (!HMAC(digest, secretKey.data(), static_cast<int>(secretKey.size()),
              reinterpret_cast<const unsigned char*>(input.data()), input.size(), hash, &size)) {
        throw Engine::InvalidOperation("the system has no HMAC");
    }
    // The size is passed along because the raw hash may contain zero bytes, which would end a C
    // string early.
    return {reinterpret_cast<const char*>(hash), size};
}

}  // namespace

std::string CryptoExtensions::ToMD5(std::string_view input) {
    unsigned char hash[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (!EVP_Digest(input.data(), input.size(), hash, &size, EVP_md5(), nullptr)) {
        throw Engine::InvalidOperation("the system has no MD5");
    }
    return ToHex({reinterpret_cast<const char*>(hash), size});
}

std::string CryptoExtensions::ToHMACSHA1(std::string_view input, std::string_view secretKey) {
    return StringExtensions::ToBase64(Authenticate(EVP_sha1(), input, secretKey));
}

std::string CryptoExtensions::ToHMACSHA256(std::string_view input, std::string_view secretKey) {
    return ToHex(Authenticate(EVP_sha256(), input, secretKey));
}

}  // namespace ZazaVediv::Framework
