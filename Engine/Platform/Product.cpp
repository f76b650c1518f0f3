#include "Engine/Platform/Product.h"

#include <cstdio>

namespace Engine {

// The version of the build as one number: 1.2.3 is 10203.
static int CodeOf(const char* version) {
    int major = 0, minor = 0, patch = 0;
    std::sscanf(version, "%d.%d.%d", &major, &minor, &patch);
    return major * 10000 + minor * 100 + patch;
}

Product& Product::Instance() {
    static Product product{.name = "Plonko",
                           .version = PLONKO_VERSION,
                           .versionCode = CodeOf(PLONKO_VERSION),
                           .identifier = "com.zazavediv.plonko"};
    return product;
}

}  // namespace Engine
