#pragma once

#include <map>
#include <string>

#include "Framework/Core/Information/ApplicationInfo.h"

namespace ZazaVediv::Framework {

// What a client of one of the maker's servers has to know.
struct RestAdapterData {
    std::string serviceModuleName;  // for the log
    std::string sdkVersion;
    std::string sharedSecretKey;
    std::map<Environment, std::string> urlMapping;
    bool disableResponseValidation = false;
    bool needsStatus = false;  // a signed reply has to say that all is well

    // The server for the environment that the program runs in; throws when there is none.
    const std::string& ApiUrl() const;
};

}  // namespace ZazaVediv::Framework
