#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Records/Json.h"
#include "Framework/Services/SocialNetwork/IFacebookService.h"

namespace ZazaVediv::Framework {

// Requests to the social network after a login. Each ends in one of its two callbacks, under a limited login inside the
// call.
class FacebookRequests {
  public:
    template <class Answer>
    using OnSuccess = Engine::Callback<void(const Answer&)>;
    using OnFail = Engine::Callback<void(const std::string& error)>;

    static void GetMe(bool limitedLogin, bool detailed, OnSuccess<FBUser> success, OnFail failure);
    static void GetFriends(bool limitedLogin, OnSuccess<std::vector<FBUser>> success, OnFail failure);
    // All permissions that the player was asked for, granted or not.
    static void Permissions(OnSuccess<std::vector<std::string>> success, OnFail failure);

    // Before the network's own part has started nothing happens, and neither callback is called.
    static void SetScore(int64_t score, Engine::Callback<void()> success, OnFail failure);
    // Of the player and all his friends, by their ids.
    using Scores = Engine::OrderedMap<int64_t>;
    static void GetScores(bool limitedLogin, OnSuccess<Scores> success, OnFail failure);
    // A limited login shows the player's own picture, whoever was asked for.
    static void GetPicture(bool limitedLogin, const std::string& facebookId, OnSuccess<Engine::Sprite> success,
                           OnFail failure);
};

}  // namespace ZazaVediv::Framework
