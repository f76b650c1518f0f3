#include "Framework/Services/SocialNetwork/FacebookService.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Reachability.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Framework/Services/Privacy/HBRLCoreComplianceService.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/NobodyAsks.h"
#include "Tests/Support/ProcessEach.h"

using namespace ZazaVediv::Framework;
using Engine::SocialNetwork;
using Texts = std::vector<std::string>;

namespace {

struct Privacy : HBRLCoreComplianceService {
    bool isFollowingRefused = false;
    bool IsAppleAppTrackingTransparencyConsentDeniedOrRestricted() const override { return isFollowingRefused; }
};
struct CcpaConsent : NobodyAsks {
    ConsentStatus ccpa = ConsentStatus::NoResponse;
    ConsentStatus GetCCPAConsentStatus() const override { return ccpa; }
    void Change(ConsentStatus status) {
        ccpa = status;
        OnCCPAConsentChanged.Raise({});
    }
};

// The service over a network that does what the test says. All that is heard of it stands in one line.
class FacebookServiceTest : public testing::Test {
  protected:
    FacebookServiceTest() {
        Engine::Loop::Reset();
        Engine::SetReachability(Engine::Reachability::Local);
        BootOthers();
        network.ask = [this](const SocialNetwork::Query& query) {
            heard += "ask " + query.path + ";";
            const auto answer = answers.find(query.path);
            return answer == answers.end() ? SocialNetwork::Reply{.error = "no"}
                                           : SocialNetwork::Reply{.text = answer->second};
        };
        network.login = [this](const SocialNetwork::LoginRequest& request) {
            heard +=
                "login " + Engine::EnumName(request.kind) + " " + Engine::Text::Join(request.permissions, ",") + ";";
            return onLogin(request);
        };
        network.setDataProcessingOptions = [this](const Texts& options, int country, int state) {
            heard += "options " + Engine::Text::Join(options, ",") + " " + std::to_string(country + state) + ";";
        };
    }

    void BootOthers() {
        ServiceLocator::Instance().Destroy();
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(db)
                                                    .Add<IHBRLCoreComplianceService>(privacy)
                                                    .Add<IComplianceService>(consent));
    }
    FacebookService& Boot(Texts permissions = {}, bool disableLimitedLogin = false) {
        facebook = std::make_shared<FacebookService>(permissions, Texts{}, disableLimitedLogin);
        ServiceLocator::Instance().LoadServices(ServiceBatch().Add<IFacebookService>(facebook));
        const auto hear = [this](const char* what) { return [this, what](auto&&...) { heard += what; }; };
        facebook->OnInitComplete.Subscribe(nullptr, hear("ready;")).Keep();
        facebook->OnLoggedOut.Subscribe(nullptr, hear("out;")).Keep();
        facebook->OnSelfLoad.Subscribe(nullptr, hear("self;")).Keep();
        facebook->OnSelfLoadFailed.Subscribe(nullptr, hear("no self;")).Keep();
        facebook->OnFriendsLoad.Subscribe(nullptr, hear("friends;")).Keep();
        facebook->OnFriendsLoadFailed.Subscribe(nullptr, hear("no friends;")).Keep();
        facebook->OnScoreUpdate.Subscribe(nullptr, hear("score;")).Keep();
        const auto hearLogin = [this](const std::optional<FacebookToken>& token) {
            heard += "in " + (token ? token->GetTokenString() : "") + ";";
        };
        facebook->OnLoggedIn.Subscribe(nullptr, hearLogin).Keep();
        const auto hearFailure = [this](LoginFailureReason reason, const std::string&) {
            heard += Engine::EnumName(reason) + ";";
        };
        facebook->OnLoginFailed.Subscribe(nullptr, hearFailure).Keep();
        facebook->Initialize();
        return *facebook;
    }
    std::string Heard() {
        for (int i = 0; i < 5; ++i) Engine::Loop::RunFrame(false);
        return std::exchange(heard, "");
    }

    SocialNetwork::Script& network = SocialNetwork::script;
    const SocialNetwork::AccessToken token{"t0k3n", "7", {"public_profile", "user_friends"}};
    std::function<SocialNetwork::LoginResult(const SocialNetwork::LoginRequest&)> onLogin = [](auto&) {
        return SocialNetwork::LoginResult{.isCancelled = true};
    };
    std::map<std::string, std::string> answers;
    std::string heard;
    const std::shared_ptr<PersistencyService> db =
        std::make_shared<PersistencyService>(std::vector<PersistencyService::Adapter>());
    const std::shared_ptr<Privacy> privacy = std::make_shared<Privacy>();
    const std::shared_ptr<CcpaConsent> consent = std::make_shared<CcpaConsent>();
    std::shared_ptr<FacebookService> facebook;
    const LogWatch log;
};

}  // namespace

PROCESS_EACH(FacebookServiceTest);

TEST_F(FacebookServiceTest, ANewPlayerIsNotBothered) {
    Boot();
    EXPECT_EQ(Heard(), "ready;");
    EXPECT_FALSE(facebook->IsLoggedIn() || facebook->GetCurrentToken() || facebook->GetUserId());

    facebook->Login(nullptr, [this](LoginFailureReason) { heard += "failed;"; });
    EXPECT_EQ(Heard(), "login Read ;UserCancelled;failed;");
    EXPECT_TRUE(log.Contains("failure reason: UserCancelled. Has read permissions: NO."));
    EXPECT_FALSE(facebook->IsBound());
}

TEST_F(FacebookServiceTest, ALoginIsRestoredUntilALogout) {
    db->SetBool("facebookBound", true);
    onLogin = [this](auto&) {
        network.accessToken = token;
        return SocialNetwork::LoginResult{};
    };
    network.logout = [this] { network.accessToken.reset(); };
    answers["/me"] = R"({"id":"7","name":"Ada","gender":"x"})";
    answers["me/friends"] = R"({"data":[{"id":"8","name":"Ben"},{"id":"9","name":"Cy"}]})";
    Boot();
    EXPECT_EQ(Heard(), "ready;login Read ;in t0k3n;ask /me;self;ask me/friends;friends;");
    EXPECT_EQ(facebook->GetMe()->rawData, answers["/me"]);
    EXPECT_EQ(facebook->GetFriend("9")->name, "Cy");
    EXPECT_EQ(facebook->GetFriend("1"), nullptr);

    const auto known = std::exchange(answers, {});
    facebook->RefreshFriends();
    EXPECT_EQ(Heard(), "ask /me;no self;");
    answers = known;
    facebook->RefreshFriends();  // the answer comes too late
    facebook->Logout([this] { heard += "done;"; }, nullptr);
    EXPECT_EQ(Heard(), "out;done;ask /me;");
    EXPECT_FALSE(facebook->IsBound());
    EXPECT_FALSE(facebook->GetMe() || facebook->GetFriends());
    EXPECT_FALSE(log.Contains("t0k3n"));
}

TEST_F(FacebookServiceTest, WithoutANetworkNobodyIsAskedToLogIn) {
    Engine::SetReachability(Engine::Reachability::None);
    db->SetBool("facebookBound", true);
    Boot();
    EXPECT_EQ(Heard(), "ready;");
}

TEST_F(FacebookServiceTest, WhoMayNotBeFollowedGetsALimitedLogin) {
    privacy->isFollowingRefused = true;
    onLogin = [this](const SocialNetwork::LoginRequest& request) {
        network.authenticationToken = {"l1m1t3d", request.nonce};
        network.profile = {.id = "7", .name = "Ada"};
        return SocialNetwork::LoginResult{.token = network.authenticationToken};
    };
    Boot({"public_profile", "user_friends", "email"});
    EXPECT_TRUE(log.Contains("user_friends permission removed"));
    facebook->Login(nullptr, nullptr);
    EXPECT_EQ(Heard(), "ready;ready;");  // that was too early
    facebook->Login(nullptr, nullptr);
    EXPECT_EQ(Heard(), "login Limited public_profile,email;in l1m1t3d;self;");
    EXPECT_EQ(facebook->GetMe()->rawData,
              R"({"id":"7","picture":null,"name":"Ada","first_name":null,"middle_name":null,"last_name":null,)"
              R"("email":null})");

    onLogin = [](auto&) { return SocialNetwork::LoginResult{.token = {{"l1m1t3d", "of somebody else"}}}; };
    facebook->Login(nullptr, nullptr);
    EXPECT_EQ(Heard(), "login Limited public_profile,email;RequestNonceNotMatched;");
}

TEST_F(FacebookServiceTest, AnEarlierKindOfLoginDecides) {
    struct {
        int stored;
        bool isRefused, isDisabled, isLimited;
    } const cases[] = {{0, false, false, false},
                       {0, true, false, true},
                       {0, true, true, false},
                       {1, true, false, false},
                       {2, false, true, true}};
    for (const auto& each : cases) {
        BootOthers();
        db->SetInt("facebookLoginTypeKey", each.stored);
        privacy->isFollowingRefused = each.isRefused;
        EXPECT_EQ(Boot({}, each.isDisabled).IsLimitedLoginActive(), each.isLimited) << each.stored;
    }
}

TEST_F(FacebookServiceTest, TheNetworkHearsWhoseDataMayNotBeSold) {
    network.accessToken = {"t0k3n", "7", {}};
    consent->ccpa = ConsentStatus::Deny;
    Boot();
    EXPECT_EQ(Heard(), "ready;in t0k3n;options LDU 1001;");
    EXPECT_TRUE(db->GetBool("IS_CCPA_APPLIES_CORE"));
    EXPECT_TRUE(db->GetBool("INITIAL_CCPA_STATUS_LDU_SET "));
    consent->Change(ConsentStatus::Accept);
    EXPECT_EQ(Heard(), "options  0;");
    consent->Change(ConsentStatus::Accept);
    EXPECT_EQ(Heard(), "");
}

TEST_F(FacebookServiceTest, ScoresStandForAnHour) {
    Engine::SetClock clock(Engine::DateTime({2024, 5, 1}, Engine::DateTime::Kind::Utc).Ticks());
    Engine::Clock::Use(&clock);
    network.accessToken = token;
    answers["/me"] = R"({"id":"7","name":"Ada"})";
    answers["me/friends"] = R"({"data":[{"id":"8","name":"Ben"},{"id":"9","name":"Cy"}]})";
    const std::string path = "0/scores?fields=score,user&limit=1000", asked = "ask " + path + ";";
    answers[path] =
        R"({"data":[{"score":5,"user":{"id":"8"}},{"score":50,"user":{"id":"9"}},{"score":20,"user":{"id":"7"}}]})";
    Boot();
    Heard();
    const auto list = [this] {
        facebook->Score().GetScoredFriends(
            true,
            [this](const std::vector<ScoredFBUser>& users) {
                for (const auto& user : users) heard += user.name + " " + std::to_string(user.score) + ";";
            },
            [this] { heard += "none;"; });
        return Heard();
    };
    EXPECT_EQ(list(), asked + "Cy 50;Ada 20;Ben 5;");
    EXPECT_EQ(list(), "Cy 50;Ada 20;Ben 5;");
    clock.Advance(3600);
    answers[path] = R"({"data":7})";
    EXPECT_EQ(list(), asked + "none;");

    const auto tell = [this](int64_t score) { heard += std::to_string(score) + ";"; };
    const auto fail = [this] { heard += "none;"; };
    answers["/me/scores"] = "true";
    facebook->Score().SetScore(
        60, [] {}, fail);
    EXPECT_EQ(Heard(), "ask /me/scores;score;");
    facebook->Score().GetMyScore(tell, fail);
    EXPECT_EQ(Heard(), "60;");
    answers[path] = R"({"data":[{"score":0,"user":{"id":"8"}}]})";
    for (int i = 0; i < 2; ++i) facebook->Score().GetScore("8", tell, fail);  // nobody keeps a 0
    facebook->Score().GetScore("9", tell, fail);
    EXPECT_EQ(Heard(), asked + "0;" + asked + "0;" + asked + "none;");
    Engine::Clock::Use(nullptr);
}

TEST_F(FacebookServiceTest, PicturesAreFetchedOnce) {
    FakeBackend backend;
    network.accessToken = token;
    network.address = backend.Url() + "/";
    Boot();
    const std::vector<uint8_t> png = Engine::Pixels(3, 2, {1, 0, 0, 1}).EncodePng();
    backend.Answer("/8/picture", {.body = std::string(png.begin(), png.end())});
    backend.Answer("/9/picture", {.body = "<html>"});
    const auto fetch = [this](const std::string& id) {
        heard.clear();
        facebook->Picture().GetPicture(
            id, [this](const Engine::Sprite& picture) { heard = "width " + std::to_string(int(picture.Size().x)); },
            [this] { heard = "none"; });
        RunFramesUntil([this] { return heard == "none" || heard.starts_with("width"); });
        return heard;
    };
    EXPECT_EQ(fetch("8"), "width 3");
    EXPECT_EQ(fetch("8"), "width 3");
    EXPECT_EQ(fetch("9"), "none");
    const auto requests = backend.TakeRequests();
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].target, "/8/picture?width=200&height=200&access_token=t0k3n");
    EXPECT_FALSE(log.Contains("t0k3n"));
}
