#include "Engine/Core/Base64.h"

#include <openssl/evp.h>

#include <algorithm>

#include "Engine/Core/Error.h"

namespace Engine {

std::string ToBase64(std::string_view bytes) {
    std::string out((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the library ends its text with a zero
    const int size =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(out.data()),
                        reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
    out.resize(size);
    return out;
}

std::string FromBase64(std::string_view base64) {
    const size_t end = std::min(base64.find('='), base64.size());
    const std::string_view padding = base64.substr(end);
    std::string out(base64.size() / 4 * 3, '\0');
    const int size =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(out.data()),
                        reinterpret_cast<const unsigned char*>(base64.data()), static_cast<int>(base64.size()));
    // The library takes a "=" anywhere for a zero, and blanks at the ends for nothing.
    const bool isPadded = padding.empty() || padding == "=" || padding == "==";
    if (!isPadded || size != static_cast<int>(out.size()) || base64.size() % 4 != 0) {
        throw FormatError("the text is no Base64");
    }
    out.resize(out.size() - padding.size());
    return out;
}

}  // namespace Engine
