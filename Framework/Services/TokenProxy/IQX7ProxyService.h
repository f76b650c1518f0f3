#pragma once

#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

struct KJwtToken;
struct KPostIAPScreenResponse;
struct QJwtToken;

// The studio's token proxy: fetches and keeps the tokens with which the maker's servers are asked, and asks them about
// purchases. Each operation ends in exactly one of its two callbacks, perhaps inside the call.
class IQX7ProxyService : public IService {
  public:
    // For the public API.
    virtual void GetQJwtToken(Engine::Callback<void(const QJwtToken&)> onSuccess, Engine::Callback<void()> onError) = 0;
    // For the proxy itself.
    virtual void GetKJwtToken(Engine::Callback<void(const KJwtToken&)> onSuccess, Engine::Callback<void()> onError) = 0;
    // Whether a player may buy. The first good answer is cached until the program ends.
    virtual void PostIAPScreen(const std::string& qid, Engine::Callback<void(const KPostIAPScreenResponse&)> onSuccess,
                               Engine::Callback<void()> onError) = 0;
};

}  // namespace ZazaVediv::Framework
