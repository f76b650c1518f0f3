/*
 * Declares the score and picture helpers of the Facebook service, each as an interface with one
 * implementation. An implementation looks into its HourCache first and asks the network through
 * FacebookRequests when nothing fresh is there. Both hold a reference to the service, which tells
 * them the player's id and the kind of login. Results come through callbacks, possibly before the
 * method has returned.
 */
#pragma once

#include <map>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Clock.h"
#include "Engine/Core/Trackable.h"
#include "Framework/Services/SocialNetwork/FacebookRequests.h"

namespace ZazaVediv::Framework {

// Built as {user, score}, so the base has to come before the member.
struct ScoredFBUser : FBUser {
    int64_t score = 0;
};

// The scores of the player and his friends.
class IFacebookScores {
  public:
    using Callback = Engine::Callback<void()>;
    using OnScore = Engine::Callback<void(int64_t score)>;

    virtual ~IFacebookScores() = default;
    virtual void SetScore(int64_t score, Callback success, Callback failure) = 0;
    // Also fails when the fetched list has no entry for this id.
    virtual void GetScore(const std::string& facebookId, OnScore success, Callback failure) = 0;
    virtual void GetMyScore(OnScore success, Callback failure) = 0;
    // The best first. Who has none is left out.
    virtual void GetScoredFriends(bool includeSelf, Engine::Callback<void(const std::vector<ScoredFBUser>&)> success,
                                  Callback failure) = 0;
    // Fetches them, so that they are there when they are needed.
    virtual void WarmupCache() = 0;
};

// The pictures by which people are known at the network.
class IFacebookPictures {
  public:
    using Callback = Engine::Callback<void()>;
    using OnPicture = Engine::Callback<void(const Engine::Sprite& picture)>;

    virtual ~IFacebookPictures() = default;
    virtual void GetPicture(const std::string& facebookId, OnPicture success, Callback failure) = 0;
    virtual void GetMyPicture(OnPicture success, Callback failure) = 0;
    virtual void WarmupCache(const std::vector<std::string>& facebookUserIds) = 0;
};

// Keeps what was fetched about people for an hour.
template <class T>
class HourCache {
  public:
    // Replaces an earlier value of the same id and starts its hour anew.
    void Put(const std::string& id, T value) { _entries[id] = {std::move(value), Now()}; }
    // An entry put at second 100 is found until just before second 3700, as 3600 < 3600 is false.
    // Older entries stay in the map but count as missing. The pointer leads into the map, so a
    // later Put for the same id changes what it shows.
    const T* Find(const std::string& id) const {
        const auto found = _entries.find(id);
        return found != _entries.end() && Now() - found->second.timestamp < 3600 ? &found->second.value : nullptr;
    }

  private:
    struct Entry {
        T value;
        double timestamp = 0;  // seconds since the start
    };
    static double Now() { return Engine::Clock::Current().SecondsSinceStart(); }

    std::map<std::string, Entry> _entries;
};

class ScoreImplementation : public IFacebookScores, public Engine::Trackable {
  public:
    explicit ScoreImplementation(IFacebookService& service) : _service(service) {}

    void SetScore(int64_t score, Callback success, Callback failure) override;
    void GetScore(const std::string& facebookId, OnScore success, Callback failure) override;
    void GetMyScore(OnScore success, Callback failure) override;
    void GetScoredFriends(bool includeSelf, Engine::Callback<void(const std::vector<ScoredFBUser>&)> success,
                          Callback failure) override;
    void WarmupCache() override;

  private:
    void Fetch(Engine::Callback<void(const FacebookRequests::Scores&)> success, Callback failure);
    void Keep(const std::string& userId, int64_t score);

    // FacebookService passes itself while it is still being constructed, so the constructor may
    // keep the reference but must not call through it.
    IFacebookService& _service;
    HourCache<int64_t> _scoreCache;
};

class PictureImplementation : public IFacebookPictures, public Engine::Trackable {
  public:
    explicit PictureImplementation(IFacebookService& service) : _service(service) {}

    void GetPicture(const std::string& facebookId, OnPicture success, Callback failure) override;
    void GetMyPicture(OnPicture success, Callback failure) override;
    void WarmupCache(const std::vector<std::string>& facebookUserIds) override;

  private:
    IFacebookService& _service;
    // Filed under the id that was asked for, when the picture has arrived; a failed request leaves
    // no entry.
    HourCache<Engine::Sprite> _pictureCache;
};

}  // namespace ZazaVediv::Framework
