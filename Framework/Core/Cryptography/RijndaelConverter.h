#pragma once

#include <string>
#include <string_view>

namespace ZazaVediv::Framework {

// Encrypts texts with AES in CBC mode; the result is Base64. The last block is padded with random bytes. All texts
// share one initialisation vector, so equal beginnings look alike.
class RijndaelConverter {
  public:
    // The key as 32, 48 or 64 hexadecimal digits, and an initialisation vector of 16 bytes.
    RijndaelConverter(std::string_view key, std::string iv);

    // A blank text becomes an empty one.
    std::string Encrypt(std::string_view value) const;
    // Throws for a text that was not made with this key.
    std::string Decrypt(std::string_view value) const;

    // Two digits a byte; a blank text gives none.
    static std::string FromHexString(std::string_view hexString);

  private:
    std::string Convert(std::string_view blocks, bool encrypt) const;

    std::string _key;
    std::string _iv;
};

}  // namespace ZazaVediv::Framework
