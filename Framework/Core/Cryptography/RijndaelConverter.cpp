/*
 * Turns text into the Base64 of AES-CBC blocks and back, with OpenSSL. The constructor decodes the
 * key and checks both lengths, so that Encrypt and Decrypt can rely on them. Both go through
 * Convert, which takes whole blocks only and leaves adding and removing the filler to them. Key
 * and vector stay as they are after construction, and each conversion has a cipher context of its
 * own.
 */
#include "Framework/Core/Cryptography/RijndaelConverter.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <charconv>
#include <memory>

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Framework/Core/StringExtensions.h"

namespace ZazaVediv::Framework {
namespace {

constexpr size_t kBlock = 16;

const EVP_CIPHER* CipherFor(size_t keySize) {
    switch (keySize) {
        case 16: return EVP_aes_128_cbc();
        case 24: return EVP_aes_192_cbc();
        case 32: return EVP_aes_256_cbc();
        default: throw Engine::InvalidArgument("a key has 16, 24 or 32 bytes");
    }
}

unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

}  // namespace

RijndaelConverter::RijndaelConverter(std::string_view key, std::string iv)
    : _key(FromHexString(key)), _iv(std::move(iv)) {
    // Called only for its throw, so that a key of a wrong length is refused here and not at the
    // first text. A blank key decodes to no bytes and is refused too.
    CipherFor(_key.size());
    if (_iv.size() != kBlock) throw Engine::InvalidArgument("a cipher starts from 16 bytes");
}

std::string RijndaelConverter::Encrypt(std::string_view value) const {
    if (Engine::Text::Trim(value).empty()) return {};
    // The text is filled up with 1 to 16 bytes: random ones, then their count.
    std::string blocks(value);
    // Never 0: a text of 16 bytes gets 16 more, so that Decrypt finds a count at the end of any
    // text. For 5 bytes it is 11: ten random bytes, then the byte 11.
    const size_t filler = kBlock - value.size() % kBlock;
    blocks.resize(value.size() + filler, static_cast<char>(filler));
    RAND_bytes(Bytes(blocks) + value.size(), static_cast<int>(filler - 1));
    return StringExtensions::ToBase64(Convert(blocks, true));
}

std::string RijndaelConverter::Decrypt(std::string_view value) const {
    if (Engine::Text::Trim(value).empty()) return {};
    std::string text = Convert(StringExtensions::FromBase64(value), false);
    const size_t filler = text.empty() ? 0 : static_cast<unsigned char>(text.back());
    if (filler < 1 || filler > kBlock) throw Engine::FormatError("the text was enciphered with another key");
    text.resize(text.size() - filler);
    return text;
}

std::string RijndaelConverter::Convert(std::string_view blocks, bool encrypt) const {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 EVP_CIPHER_CTX_free);
    // One block of spare room for the output; the real length is set at the end.
    std::string out(blocks.size() + kBlock, '\0');
    int size = 0, rest = 0;
    // OpenSSL's own padding is on by default and has to go, because it would reject the random
    // filler. Without it the final call fails unless the input is a multiple of 16 bytes.
    if (!EVP_CipherInit_ex(cipher.get(), CipherFor(_key.size()), nullptr, Bytes(_key), Bytes(_iv), encrypt) ||
        !EVP_CIPHER_CTX_set_padding(cipher.get(), 0) ||
        !EVP_CipherUpdate(cipher.get(), Bytes(out), &size, Bytes(blocks), static_cast<int>(blocks.size())) ||
        !EVP_CipherFinal_ex(cipher.get(), Bytes(out) + size, &rest)) {
        throw Engine::FormatError("the text is not made of whole blocks");
    }
    out.resize(size + rest);
    return out;
}

std::string RijndaelConverter::FromHexString(std::string_view hexString) {
    std::string bytes;
    if (Engine::Text::Trim(hexString).empty()) return bytes;
    for (; !hexString.empty(); hexString.remove_prefix(2)) {
        unsigned char byte = 0;
        const char* end = hexString.data() + 2;
        // The size is tested first, so that a single last digit is not read as a pair. For "4g"
        // the parser stops after the "4", short of the end.
        if (hexString.size() < 2 || std::from_chars(hexString.data(), end, byte, 16).ptr != end) {
            throw Engine::FormatError("the text is not made of pairs of hexadecimal digits");
        }
        bytes += static_cast<char>(byte);
    }
    return bytes;
}

}  // namespace ZazaVediv::Framework
