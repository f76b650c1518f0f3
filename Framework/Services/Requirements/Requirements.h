#pragma once

#include <optional>
#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Services/MakersServers/JwtTokens.h"

namespace ZazaVediv::Framework {

class Logger;

// What a request to the maker's servers may need to know beforehand:
//
//     Requirements::Preload(Log(), Requirements::Qid, [](const Requirements& known) { Greet(known.qid); }, onFail);
struct Requirements {
    enum Options : int { QAppId = 1, Qid = 2, KJwtToken = 4, QJwtToken = 8, Default = QAppId | Qid | QJwtToken };

    std::string qAppId;  // the maker's number for this application; empty when nothing names it
    std::string qid;     // the player's id
    std::optional<Framework::KJwtToken> kJwtToken;
    std::optional<Framework::QJwtToken> qJwtToken;

    // Fetches what is asked for, one after another. Exactly one of the two is called, once, perhaps inside the call.
    // The log tells of a failure in the name of who asked.
    static void Preload(const Logger& caller, int options, Engine::Callback<void(const Requirements&)> onComplete,
                        Engine::Callback<void()> onFail);
};

}  // namespace ZazaVediv::Framework
