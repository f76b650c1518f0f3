#include "Engine/Platform/DeviceIdentity.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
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

// Many have the name that their system came with, so part of an id stands behind it.
std::string ComputerName() {
    char name[40] = "";
    gethostname(name, sizeof name - 1);
    std::string plain = name;
    std::ranges::replace_if(
        plain, [](unsigned char letter) { return !std::isalnum(letter); }, '-');
    return plain + '-' + IdFor("com.zazavediv.plonko.folder").substr(0, 4);
}

}  // namespace

DeviceIdentity& DeviceIdentity::Instance() {
    static DeviceIdentity identity = [] {
        DeviceIdentity found{.deviceId = IdFor("com.zazavediv.plonko"),
                             .advertisingId = "00000000-0000-0000-0000-000000000000",
                             .appSetLoading = Loading::Loaded,
                             .appSetId = IdFor("com.zazavediv"),
                             .computer = ComputerName()};
        for (const int hyphen : {8, 13, 18, 23}) found.appSetId->insert(hyphen, "-");
        return found;
    }();
    return identity;
}

}  // namespace Engine
