/*
 * Answers questions about scores and pictures from caches that last an hour, and turns to
 * FacebookRequests when there is no fresh value. Scores are read through Fetch, which stores the
 * positive ones before it passes the answer on; GetPicture stores a picture in the same order. A
 * cached answer reaches the caller inside the call, so his callback must be ready to run before
 * the method returns. Error texts are dropped here.
 */
#include "Framework/Services/SocialNetwork/FacebookPlugins.h"

#include <algorithm>

#include "Engine/Core/Ref.h"

namespace ZazaVediv::Framework {
namespace {

// For those who do not want to know why.
FacebookRequests::OnFail Silently(Engine::Callback<void()> failure) {
    return [failure = std::move(failure)](const std::string&) { failure(); };
}

}  // namespace

// Zero and negative scores are not stored, so for such a player the cache has no new entry to
// offer.
void ScoreImplementation::Keep(const std::string& userId, int64_t score) {
    if (score > 0) _scoreCache.Put(userId, score);
}

void ScoreImplementation::Fetch(Engine::Callback<void(const FacebookRequests::Scores&)> success, Callback failure) {
    const auto keep = [self = Engine::Ref(*this),
                       success = std::move(success)](const FacebookRequests::Scores& scores) {
        for (const auto& [id, score] : scores) self->Keep(id, score);
        success(scores);
    };
    FacebookRequests::GetScores(_service.IsLimitedLoginActive(), keep, Silently(std::move(failure)));
}

void ScoreImplementation::SetScore(int64_t score, Callback success, Callback failure) {
    const auto keep = [self = Engine::Ref(*this), score, success = std::move(success)] {
        // Stored before success and the score event, so that a listener who asks at once can get
        // the new score from the cache.
        self->Keep(self->_service.GetUserId().value_or(""), score);
        success();
        self->_service.UpdateFBScore();
    };
    FacebookRequests::SetScore(score, keep, Silently(std::move(failure)));
}

void ScoreImplementation::GetScore(const std::string& facebookId, OnScore success, Callback failure) {
    if (const int64_t* score = _scoreCache.Find(facebookId)) return success(*score);
    // Searches the answer and not the cache, because Keep leaves out a score of 0, which is a
    // valid result here.
    const auto tell = [=](const FacebookRequests::Scores& scores) {
        const auto found = std::ranges::find(scores, facebookId, &FacebookRequests::Scores::value_type::first);
        found == scores.end() ? failure() : success(found->second);
    };
    Fetch(tell, failure);
}

void ScoreImplementation::GetMyScore(OnScore success, Callback failure) {
    GetScore(_service.GetUserId().value_or(""), std::move(success), std::move(failure));
}

void ScoreImplementation::GetScoredFriends(bool includeSelf,
                                           Engine::Callback<void(const std::vector<ScoredFBUser>&)> success,
                                           Callback failure) {
    std::vector<FBUser> users;
    if (const auto* friends = _service.GetFriends()) users = *friends;
    if (const FBUser* me = _service.GetMe(); me && includeSelf) users.push_back(*me);
    const auto tell = [success = std::move(success)](std::vector<ScoredFBUser> scored) {
        // Equal scores keep their order: 40, 90, 40 becomes 90, 40, 40.
        std::ranges::stable_sort(scored, std::greater(), &ScoredFBUser::score);
        success(scored);
    };

    std::vector<ScoredFBUser> scored;
    for (const FBUser& user : users) {
        if (const int64_t* score = _scoreCache.Find(user.id)) scored.push_back({user, *score});
    }
    // The cache serves only if it knows everybody: with 3 users and 2 cached scores the whole list
    // is fetched. With no users 0 equals 0, and an empty list is told without a request.
    if (scored.size() == users.size()) return tell(std::move(scored));
    const auto combine = [users, tell](const FacebookRequests::Scores& scores) {
        std::vector<ScoredFBUser> scored;
        for (const auto& [id, score] : scores) {
            // The answer may name people outside users, such as the player himself when
            // includeSelf is false.
            const auto user = std::ranges::find(users, id, &FBUser::id);
            if (user != users.end()) scored.push_back({*user, score});
        }
        tell(std::move(scored));
    };
    Fetch(combine, std::move(failure));
}

void ScoreImplementation::WarmupCache() {
    // Useful once the service has loaded the player or his friends; before that there is nobody to
    // look up and nothing is requested.
    GetScoredFriends(
        true, [](const auto&) {}, nullptr);
}

void PictureImplementation::GetPicture(const std::string& facebookId, OnPicture success, Callback failure) {
    if (const Engine::Sprite* picture = _pictureCache.Find(facebookId)) return success(*picture);
    const auto keep = [self = Engine::Ref(*this), facebookId,
                       success = std::move(success)](const Engine::Sprite& picture) {
        self->_pictureCache.Put(facebookId, picture);
        success(picture);
    };
    FacebookRequests::GetPicture(_service.IsLimitedLoginActive(), facebookId, keep, Silently(std::move(failure)));
}

void PictureImplementation::GetMyPicture(OnPicture success, Callback failure) {
    GetPicture(_service.GetUserId().value_or(""), std::move(success), std::move(failure));
}

void PictureImplementation::WarmupCache(const std::vector<std::string>& facebookUserIds) {
    for (const std::string& id : facebookUserIds) {
        GetPicture(
            id, [](const auto&) {}, nullptr);
    }
}

}  // namespace ZazaVediv::Framework
