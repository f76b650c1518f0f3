#pragma once

#include <string>

namespace ZazaVediv::Framework {

// Which servers the program talks to.
enum class Environment { Unknown, Development, Test, Staging, Production };
enum class Mode { Debug, Production, ProductionDebug };

// Which application this is, and which build of it.
class ApplicationInfo {
  public:
    static std::string Version();
    static int BuildNumber();
    static std::string BundleIdentifier();
    static Framework::Environment Environment() { return Framework::Environment::Production; }
    static Mode RunMode() { return Mode::Production; }
    // From the configuration; throws while it is not written yet.
    static std::string ApplicationId();
    // Language and country, "en_US".
    static std::string CurrentLocale();
};

}  // namespace ZazaVediv::Framework
