#pragma once

#include <cstdint>
#include <string>

#include "Engine/Core/Event.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

enum class Mode;
struct KGAppConfig;

// Starts the framework. The game calls Init once and goes on in OnInitCompleted, which comes some frames later, when
// all services have booted and the player has answered what had to be asked.
class KGApp : Logs<KGApp> {
  public:
    static void Init(KGAppConfig appConfig);
    static inline Engine::Event<> OnInitCompleted;
    static bool Initialized();

    // Both throw while the configuration is not written.
    static std::string AppId();
    static Mode RunMode();

    // When the program was installed, in seconds since 1970, and whether that was in this run: -1 and false until the
    // service that knows has booted.
    static int64_t GetFirstInstallTimestamp();
    static bool IsFirstInstallSession();

    // Whether the player is to be asked about tracking at this start.
    static bool ShouldShowAppleAppTrackingTransparencyPopup();
};

}  // namespace ZazaVediv::Framework
