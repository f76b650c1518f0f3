#include "Engine/Platform/DeviceIdentity.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <cstdio>
#include <fstream>

namespace Engine {
namespace {

// An id of 32 hexadecimal digits for one purpose, from which the machine's own cannot be found out. A machine without
// one, as many containers are, has only zeros.
std::string IdFor(const char* purpose) {
    std::string machine;
    if (!std::getline(std::ifstream("/etc/machine-id"), machine)) return std::string(32, '0');
    unsigned char hash[EVP_MAX_MD_SIZE];
    HMAC(EVP_sha256(), machine.data(), static_cast<int>(machine.size()),
         reinterpret_cast<const unsigned char*>(purpose), std::char_traits<char>::length(purpose), hash, nullptr);
    char text[33];
    for (int i = 0; i < 16; ++i) std::snprintf(text + 2 * i, 3, "%02x", hash[i]);
    return text;
}

}  // namespace

DeviceIdentity& DeviceIdentity::Instance() {
    static DeviceIdentity identity = [] {
        DeviceIdentity found{.deviceId = IdFor("com.zazavediv.plonko"),
                             .advertisingId = "00000000-0000-0000-0000-000000000000",
                             .appSetLoading = Loading::Loaded,
                             .appSetId = IdFor("com.zazavediv")};
        for (const int hyphen : {8, 13, 18, 23}) found.appSetId->insert(hyphen, "-");
        return found;
    }();
    return identity;
}

}  // namespace Engine
