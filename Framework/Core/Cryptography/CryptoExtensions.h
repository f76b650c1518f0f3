#pragma once

#include <string>
#include <string_view>

namespace ZazaVediv::Framework {

class CryptoExtensions {
  public:
    // 32 lower-case hexadecimal digits. Good for ids and file checks, not for secrets.
    static std::string ToMD5(std::string_view input);
    // As Base64.
    static std::string ToHMACSHA1(std::string_view input, std::string_view secretKey);
    // As 64 lower-case hexadecimal digits.
    static std::string ToHMACSHA256(std::string_view input, std::string_view secretKey);
};

}  // namespace ZazaVediv::Framework
