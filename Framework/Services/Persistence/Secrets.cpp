/*
 * Keeps strings encrypted in the preferences and reads them back, with OpenSSL doing the cipher
 * work. Set and Get both run one Cipher through fixed steps: set up, convert, finish. The tag is
 * fetched after finishing when encrypting, but handed over before it when decrypting, and the
 * decrypted text counts for nothing until finishing succeeds. Each Cipher reads the key from its
 * file anew. A failing cipher call throws, while stored text that does not decrypt gives an empty
 * result.
 */
#include "Framework/Services/Persistence/Secrets.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <system_error>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/FileWithReserve.h"
#include "Engine/Files/Folders.h"
#include "Framework/Core/StringExtensions.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

// A secret is encrypted with AES-256-GCM and stored as Base64 of the nonce, the ciphertext and the authentication tag,
// which also covers the name of the preference.

namespace ZazaVediv::Framework::Services::Persistence {
namespace {

constexpr size_t kKeySize = 32, kNonceSize = 12, kTagSize = 16;

unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
int Size(std::string_view text) { return static_cast<int>(text.size()); }

void Need(int succeeded) {
    if (succeeded != 1) throw Engine::InvalidOperation("the cipher does not work");
}

std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    Need(RAND_bytes(Bytes(bytes), Size(bytes)));
    return bytes;
}

std::string InstallationKey() {
    Engine::FileWithReserve file(Engine::Folders::Data() + "/secret-key");
    std::string key;
    const auto take = [&](const std::string& content) {
        key = StringExtensions::FromBase64(content);
        // The cipher reads 32 bytes from the key whatever its length, so a shorter one must not
        // get through.
        if (key.size() != kKeySize) throw Engine::FormatError("it holds no key");
    };
    try {
        if (file.Read(take)) return key;
    } catch (const std::system_error& error) {
        // The key returned here is not written, so the unreadable file stays as it is. Earlier
        // secrets fail the tag check under a random key, which makes Get report them as missing.
        Engine::Log::Error("{0}. Secrets count as missing.", error.what());
        return RandomBytes(kKeySize);
    }
    key = RandomBytes(kKeySize);
    file.Write(StringExtensions::ToBase64(key));
    return key;
}

// A cipher for one direction, set up with the nonce and the name.
struct Cipher {
    Cipher(bool encrypts, std::string_view nonce, std::string_view name) {
        int size = 0;
        // The temporary key lives until this statement ends, which is enough because the context
        // keeps its own copy. No nonce length is set, since 12 bytes is the default for GCM.
        Need(EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(InstallationKey()), Bytes(nonce),
                               encrypts));
        // Without an output buffer GCM only authenticates its input: the name enters the tag but
        // not the result.
        Need(EVP_CipherUpdate(context.get(), nullptr, &size, Bytes(name), Size(name)));
    }
    std::string Convert(std::string_view text) {
        std::string out(text.size(), '\0');
        int size = 0;
        Need(EVP_CipherUpdate(context.get(), Bytes(out), &size, Bytes(text), Size(text)));
        return out;
    }
    // When decrypting: false when the text or the name is not the one that was encrypted.
    bool Finish() {
        unsigned char none[EVP_MAX_BLOCK_LENGTH];
        int size = 0;
        return EVP_CipherFinal_ex(context.get(), none, &size) == 1;
    }

    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context{EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free};
};

}  // namespace

void Secrets::Set(IPersistencyService& db, const std::string& key, std::string_view secret, bool flush) {
    // GCM must not meet the same nonce twice under one key, so each write draws a new one.
    const std::string nonce = RandomBytes(kNonceSize);
    Cipher cipher(true, nonce, key);
    const std::string text = cipher.Convert(secret);
    std::string tag(kTagSize, '\0');
    Need(cipher.Finish());
    Need(EVP_CIPHER_CTX_ctrl(cipher.context.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, tag.data()));
    // A secret of 5 bytes becomes 12 + 5 + 16 = 33 bytes, or 44 characters of Base64.
    db.SetString(key, StringExtensions::ToBase64(nonce + text + tag), flush);
}

std::optional<std::string> Secrets::Get(const IPersistencyService& db, const std::string& key) {
    if (!db.HasKey(key)) return std::nullopt;
    try {
        const std::string stored = StringExtensions::FromBase64(db.GetString(key));
        // Exactly 28 bytes are let through, as an empty secret has that size. With fewer, the
        // subtraction below would wrap around.
        if (stored.size() < kNonceSize + kTagSize) return std::nullopt;
        const std::string_view all = stored;
        std::string tag = stored.substr(stored.size() - kTagSize);
        Cipher cipher(false, all.substr(0, kNonceSize), key);
        std::string secret = cipher.Convert(all.substr(kNonceSize, all.size() - kNonceSize - kTagSize));
        Need(EVP_CIPHER_CTX_ctrl(cipher.context.get(), EVP_CTRL_GCM_SET_TAG, kTagSize, tag.data()));
        if (!cipher.Finish()) return std::nullopt;
        return secret;
    } catch (const Engine::FormatError&) {
        return std::nullopt;
    }
}

}  // namespace ZazaVediv::Framework::Services::Persistence
