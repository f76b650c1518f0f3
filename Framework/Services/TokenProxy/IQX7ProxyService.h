#pragma once

#include <functional>
#include <string>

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
    virtual void GetQJwtToken(std::function<void(const QJwtToken&)> onSuccess, std::function<void()> onError) = 0;
    // For the proxy itself.
    virtual void GetKJwtToken(std::function<void(const KJwtToken&)> onSuccess, std::function<void()> onError) = 0;
    // Whether a player may buy. The first good answer is cached until the program ends.
    virtual void PostIAPScreen(const std::string& qid, std::function<void(const KPostIAPScreenResponse&)> onSuccess,
                               std::function<void()> onError) = 0;
};

}  // namespace ZazaVediv::Framework
