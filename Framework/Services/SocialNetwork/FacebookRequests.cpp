/*
 * Builds the Graph requests to the social network and turns the replies into users, permission
 * names, scores and pictures. GetMe, GetFriends, Permissions and GetScores hand a query to Ask,
 * which parses the reply into one of the small record types and picks the callback. A limited
 * login cannot make Graph calls, so the methods that take the flag then work from the current
 * profile or fail at once. Nothing is kept here between calls; profile, token and application id
 * are read from SocialNetwork when a method runs.
 */
#include "Framework/Services/SocialNetwork/FacebookRequests.h"

#include "Engine/Core/Text.h"
#include "Engine/Network/FetchPicture.h"
#include "Engine/Network/Http.h"
#include "Framework/Core/JsonExtensions.h"

namespace ZazaVediv::Framework {
namespace {

using Engine::HttpMethod;
using Engine::SocialNetwork;
using OnFail = FacebookRequests::OnFail;

constexpr const char* kLimited = "Cannot make the Graph call due the Limited Login active";
// Joined straight to the path, hence the leading question mark.
constexpr const char* kDetails =
    "?fields=id,cover,name,first_name,middle_name,last_name,age_range,link,gender,locale,picture,timezone,"
    "updated_time,verified,currency,installed,install_type,email";
constexpr int kPictureSize = 200;

// What the network's answers look like.
struct Person {
    std::string id;
    std::string name;

    FIELDS(Person, id, name)
};
// The network also sends a status with each permission; it is not read, so a declined permission
// looks like a granted one.
struct GivenPermission {
    std::string permission;

    FIELDS(GivenPermission, permission)
};
struct UserScore {
    int64_t score = 0;
    Person user;

    FIELDS(UserScore, score, user)
};
// Lists arrive wrapped in an object whose data member holds the rows.
template <class Row>
struct List {
    std::vector<Row> data;

    FIELDS(List, data)
};

// Says why it fails, in the log, too.
OnFail Logged(const char* line, OnFail failure) {
    return [line, failure = std::move(failure)](const std::string& error) {
        Logger::Of<FacebookRequests>().Error(line, error);
        failure(error);
    };
}

// An error from the network and a reply that cannot be parsed both end in failure. On success the
// raw text goes along with the parsed answer, so that GetMe can hand on fields that Person does
// not hold.
template <class Answer>
void Ask(SocialNetwork::Query query, Engine::Callback<void(const Answer&, const std::string& text)> success,
         OnFail failure) {
    const auto read = [success = std::move(success), failure = std::move(failure)](const SocialNetwork::Reply& reply) {
        if (reply.error) return failure(*reply.error);
        const auto answer = JsonExtensions::Deserialize<Answer>(reply.text);
        answer ? success(*answer, reply.text) : failure("the reply makes no sense");
    };
    SocialNetwork::Ask(std::move(query), read);
}

// The player as a limited login shows him.
struct ShownProfile : SocialNetwork::Profile {
    // Gives the profile the field names of a Graph answer, so that the JSON from a limited login
    // reads like that of a standard one: picture comes from imageUrl, first_name from firstName.
    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        visit.Field("id", &ShownProfile::id);
        visit.Field("picture", &ShownProfile::imageUrl);
        visit.Field("name", &ShownProfile::name);
        visit.Field("first_name", &ShownProfile::firstName);
        visit.Field("middle_name", &ShownProfile::middleName);
        visit.Field("last_name", &ShownProfile::lastName);
        visit.Field("email", &ShownProfile::email);
    }
};

}  // namespace

void FacebookRequests::GetMe(bool limitedLogin, bool detailed, OnSuccess<FBUser> success, OnFail failure) {
    if (limitedLogin) {
        if (const auto& profile = SocialNetwork::CurrentProfile()) {
            // A profile without a name still succeeds, with an empty name.
            return success({profile->id, profile->name.value_or(""), Engine::ToJson(ShownProfile{*profile})});
        }
        // The profile can be missing although the player is logged in, so the two cases get
        // different texts.
        const char* error = SocialNetwork::IsLoggedIn() ? "request error" : "user is not logged in";
        return Logged("An error occurred while fetching user info in limited login: {0}", std::move(failure))(error);
    }
    Ask<Person>(
        {.path = std::string("/me") + (detailed ? kDetails : "")},
        [success](const Person& me, const std::string& text) {
            success({me.id, me.name, text});
        },
        Logged("An error occurred while fetching user info: {0}", std::move(failure)));
}

void FacebookRequests::GetFriends(bool limitedLogin, OnSuccess<std::vector<FBUser>> success, OnFail failure) {
    if (limitedLogin) return Logged("An error occurred while fetching friends: {0}", std::move(failure))(kLimited);
    const auto tell = [success = std::move(success)](const List<Person>& friends, const std::string&) {
        std::vector<FBUser> users;
        for (const Person& each : friends.data) users.push_back({each.id, each.name, {}});
        success(users);
    };
    Ask<List<Person>>({.path = "me/friends"}, tell, std::move(failure));
}

void FacebookRequests::Permissions(OnSuccess<std::vector<std::string>> success, OnFail failure) {
    const auto tell = [success = std::move(success)](const List<GivenPermission>& permissions, const std::string&) {
        std::vector<std::string> names;
        for (const GivenPermission& each : permissions.data) names.push_back(each.permission);
        success(names);
    };
    Ask<List<GivenPermission>>({.path = "/me/permissions"}, tell, std::move(failure));
}

void FacebookRequests::SetScore(int64_t score, Engine::Callback<void()> success, OnFail failure) {
    if (!SocialNetwork::IsInitialized()) return;
    // The content of the reply is not looked at: no error means success.
    SocialNetwork::Ask({HttpMethod::Post, "/me/scores", {{"score", std::to_string(score)}}},
                       [=](const SocialNetwork::Reply& reply) { reply.error ? failure(*reply.error) : success(); });
}

void FacebookRequests::GetScores(bool limitedLogin, OnSuccess<Scores> success, OnFail failure) {
    // Serves both the refusal under a limited login and the errors of the query, so that they are
    // logged with the same line.
    const OnFail fail = Logged("An error occurred while fetching user scores: {0}", std::move(failure));
    if (limitedLogin) return fail(kLimited);
    const auto tell = [success = std::move(success)](const List<UserScore>& list, const std::string&) {
        Scores scores;
        for (const UserScore& each : list.data) scores.emplace_back(each.user.id, each.score);
        success(scores);
    };
    // Asks for up to 1000 entries at once; no further page is requested.
    Ask<List<UserScore>>({.path = SocialNetwork::ApplicationId() + "/scores?fields=score,user&limit=1000"}, tell, fail);
}

void FacebookRequests::GetPicture(bool limitedLogin, const std::string& facebookId, OnSuccess<Engine::Sprite> success,
                                  OnFail failure) {
    std::string url;
    if (limitedLogin) {
        const auto& profile = SocialNetwork::CurrentProfile();
        url = profile ? profile->imageUrl.value_or("") : "";
        // A missing profile and a profile without a picture end here alike.
        if (url.empty()) {
            return Logged("An error occurred while fetching picture: {0}", std::move(failure))(kLimited);
        }
    } else {
        const auto& token = SocialNetwork::CurrentAccessToken();
        // The size is used twice through {2}: id 42 gives 42/picture?width=200&height=200,
        // followed by the token. Nothing is put between the address and the id, so the address
        // must end in its own separator. Without a token that parameter stays empty.
        url = Engine::Text::Format("{0}{1}/picture?width={2}&height={2}&access_token={3}", SocialNetwork::Address(),
                                   Engine::Text::UrlEscaped(facebookId), kPictureSize,
                                   Engine::Text::UrlEscaped(token ? token->text : ""));
    }
    const auto show = [success = std::move(success), failure = std::move(failure)](auto picture, const auto& error) {
        picture ? success(Engine::Sprite::Of(std::move(*picture))) : failure(error);
    };
    Engine::FetchPicture(url, show);
}

}  // namespace ZazaVediv::Framework
