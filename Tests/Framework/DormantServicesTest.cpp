/*
 * Runs the services that the game leaves switched off against a fake server or the backend inside
 * the program, and checks the requests, the callbacks and the log. The fixture fills the context
 * once. AskAt then plays a start of the program: it writes the server addresses into the settings
 * and loads the basic services, after which Boot adds the one under test. Callbacks append words
 * to heard, and Heard runs frames until "ok" or "fail" is among them and hands the text over.
 * Clock, locale and opener are fixed, so results can be compared as whole texts.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/AppLinks.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Reachability.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Errors/KGException.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/Network/Awaitable.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/GiftsAndOffers/CRMServiceConsts.h"
#include "Framework/Services/GiftsAndOffers/CRMStateListenerService.h"
#include "Framework/Services/GiftsAndOffers/CRMUserSegmentationService.h"
#include "Framework/Services/GiftsAndOffers/TarvoCRMAssignmentService.h"
#include "Framework/Services/GiftsAndOffers/TarvoCRMOfferService.h"
#include "Framework/Services/KeyValueStore/KVStoreService.h"
#include "Framework/Services/Messaging/QMessagingService.h"
#include "Framework/Services/PlayerId/QidService.h"
#include "Framework/Services/PublicApi/QApiRecords.h"
#include "Framework/Services/PublicApi/QApiService.h"
#include "Framework/Services/TokenProxy/QX7ProxyService.h"
#include "Framework/Services/User/UserService.h"
#include "Framework/Services/VipProfile/QVipService.h"
#include "Framework/Services/WebStore/CountryCodeProvider.h"
#include "Framework/Services/WebStore/LocalizationInfo.h"
#include "Framework/Services/WebStore/QWebStoreService.h"
#include "Framework/Services/WebStore/WebQuery.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestServices.h"

using namespace ZazaVediv;
using namespace ZazaVediv::Framework;

namespace {

using Texts = std::vector<std::string>;

const QVipProfile kProfile{{"Ada", "L", "a@b.c", "", "GB", "menu"}, "+44 1", QVipAvailability::Anytime};
// The token in this link must not reach the page or the log; the service puts one of its own in
// its place. The campaign may pass because the context lists it among the allowed parameters.
constexpr const char* kLink =
    "https://shop.example/store-open/1234567?qt=5&duuid=d&utm_source=a+b&campaign=x&token=t0k3n";

// The services that the game does not boot by itself. Each is switched on in one row, as here.
class DormantServicesTest : public testing::Test {
  protected:
    DormantServicesTest() {
        Engine::Clock::Use(&clock);
        Engine::Folders::KeepAllIn(folder.Path());
        Engine::Device::Instance().locale = "pt_BR";
        // Only notes the path, so no browser starts, and a test can read the page that would have
        // been shown.
        Engine::Desktop::opener = [this](const std::string& path) {
            opened.push_back(path);
            return true;
        };
        // Copied into the functions below, which the context keeps after the constructor has
        // returned.
        const auto give = [this](const std::string& what, int amount) {
            heard += "given " + std::to_string(amount) + " " + what + ";";
            return true;
        };
        // The game's own part enters here as functions: one per product for redeemed codes, and
        // one for gifts of whatever product. Only gems have a function for codes, so redeeming
        // "hats-5" fails, while claiming "hats-2" goes through the gift function and works. The
        // app id for the web store has spaces around it on purpose; links with 1234567 must match
        // all the same.
        ContextBuilder::Create()
            .BeginContext("ctx/common")
            .PutData("appid", "app")
            .EndContext()
            .BeginContext("ctx/qx7")
            .PutData("TarvoAppId", "1234567")
            .EndContext()
            .BeginContext("ctx/tarvoomxservice")
            .PutData("shared_secret", "sh")
            .PutData("seed", "seed")
            .EndContext()
            .BeginContext("ctx/qwebstoreservice")
            .PutData("Host", Texts{"shop.example"})
            .PutData("TarvoAppId", " 1234567 ")
            .PutData("WhiteListedUrlRedirectParameters", Texts{"campaign"})
            .EndContext()
            .BeginContext("ctx/crmservice")
            .PutData("tarvoappid", "7654321")
            .PutData("payload", PayloadSources{{"level", [] { return Engine::JsonText{"7"}; }}})
            .PutData("redeemcodeimpl",
                     RedeemCodeImplementations{
                         {"gems", [=](const RedeemedCodeData& code) { return give(code.product, code.amount); }}})
            .PutData("redeemgiftimpl", RedeemGiftImplementation([=](const std::vector<RedeemGiftData>& gifts) {
                         for (const RedeemGiftData& gift : gifts) give(gift.product, gift.amount);
                         return true;
                     }));
        AskAt(backend.Url());
    }
    // This body runs before the members are destroyed, so the global clock lets go of the member
    // while it still exists.
    ~DormantServicesTest() override { Engine::Clock::Use(nullptr); }

    // The program starts, with its servers at that origin.
    void AskAt(const std::string& origin) {
        // Back to the default servers first. Their addresses begin with the origin of the local
        // backend, which is replaced below. Without this line a second call would read the
        // addresses of the first and find nothing to replace.
        Engine::ReplaceFile(folder / "settings.json", "{}");
        Servers servers = Servers::Get();
        servers.crm.secret = servers.keyValueStore.secret = "TESTSECRET";
        const std::string json = Engine::Text::Replace(Engine::ToJson(servers), LocalBackend::kOrigin, origin);
        Engine::ReplaceFile(folder / "settings.json", R"({"servers":)" + json + "}");
        ServiceLocator::Instance().Destroy();
        Engine::Loop::Reset();
        Engine::SetReachability(Engine::Reachability::Local);
        analytics = std::make_shared<AnalyticsLog>();
        const auto db = std::make_shared<PersistencyService>();
        // Persistence is loaded alone, because the user id has to be in the store before the user
        // service starts in the next batch. The expected requests name this "u1".
        ServiceLocator::Instance().LoadServices(ServiceBatch().Add<IPersistencyService>(db));
        db->SetString("userService_UserId", "u1");
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IUserService>(std::make_shared<UserService>())
                                                    .Add<IAnalyticsService>(analytics)
                                                    .Add<IQApiService>(std::make_shared<QApiService>())
                                                    .Add<IQidService>(std::make_shared<QidService>())
                                                    .Add<IQX7ProxyService>(std::make_shared<QX7ProxyService>()));
    }
    // The reference is good as long as the locator holds the service, so until the next Destroy or
    // AskAt. When the context lacks something, the service isn't registered; a test of that asks
    // HasService and leaves the result of this call alone.
    template <class Service>
    Service& Boot(std::shared_ptr<Service> service = std::make_shared<Service>()) {
        ServiceLocator::Instance().LoadServices(ServiceBatch().Add<Service>(service));
        return *service;
    }
    // A player whose id and token are known.
    void KnowThePlayer() {
        // The token contains a slash and an equals sign, so that a forgotten escape would show in
        // the address of the web store.
        backend.Answer("/api/qids/map", {.body = R"({"u1":{"18":"987"}})"});
        backend.Answer("/proxy/get-integration-auth-token", {.body = R"({"integrationAuthToken":"ab/c="})"});
    }

    auto Hear(const std::string& what) {
        // Takes whatever arguments a callback gets and ignores them, so one helper fits callbacks
        // of different kinds.
        return [this, what](const auto&...) { heard += what + ";"; };
    }
    // All that is heard until one of these words came.
    std::string Heard() {
        // Looks for the words anywhere in the text. A test that uses other words has to put one of
        // these two in, as "store ok" does, or the wait has nothing to end it.
        RunFramesUntil([&] { return heard.find("ok") != heard.npos || heard.find("fail") != heard.npos; });
        // Calls that come too late or once too often still get into the text and spoil the
        // comparison.
        for (int i = 0; i < 3; ++i) Engine::Loop::RunFrame(false);
        return std::exchange(heard, "");
    }
    // Takes the whole list from the backend, so earlier requests are gone afterwards. At least one
    // must have arrived.
    FakeBackend::Request LastRequest() { return backend.TakeRequests().back(); }

    const TemporaryFolder folder;
    Engine::SetClock clock{Engine::DateTime::FromUnixSeconds(1700000000).Ticks()};
    FakeBackend backend;
    LogWatch log;
    std::shared_ptr<AnalyticsLog> analytics;
    Texts opened;
    std::string heard;
};

}  // namespace

PROCESS_EACH(DormantServicesTest);

TEST_F(DormantServicesTest, EachDoesItsWorkOverASocketAndInsideTheProgram) {
    LocalBackend::Start();
    // The same rows must give the same answers over a real socket and at the origin that is served
    // inside the program.
    for (const std::string& origin : {backend.Url(), std::string(LocalBackend::kOrigin)}) {
        AskAt(origin);
        auto& crm = Boot<CRMService>();
        auto& segments = Boot<CRMUserSegmentationService>();
        auto& values = Boot<KVStoreService>();
        auto& vip = Boot<QVipService>();
        auto& assignments = Boot<TarvoCRMAssignmentService>();
        auto& offers = Boot<TarvoCRMOfferService>();
        const auto assigned = assignments.AssignmentSuccess.Subscribe(
            nullptr, [this](const AssignmentSuccessEventArgs& each) { heard += "ok " + each.variant; });
        const auto offered = offers.OfferRequestSuccess.Subscribe(
            nullptr, [this](const OfferRequestSuccessEventArgs& each) { heard += "ok " + each.offers.at(0).items; });
        crm.SetUserAttributesEnabled(true);

        const auto ok = Hear("ok"), fail = Hear("fail");
        // Each row starts one call and names everything that may be heard. Assignments and offers
        // answer through the events subscribed above, whose words have no semicolon. Values come
        // as raw JSON, which is why the country and the name keep their quotation marks.
        const struct {
            std::function<void()> call;
            const char* heard;
        } cases[] = {
            {[&] { crm.RedeemPromoCode("gems-5", ok, fail); }, "given 5 gems;ok;"},
            {[&] { crm.RedeemPromoCode("hats-5", ok, fail); }, "fail;"},  // nobody gives hats
            {[&] { crm.ClaimPromoCode("hats-2", ok, fail, "CS_VIP"); }, "given 2 hats;ok;"},
            {[&] { crm.RedeemGift(ok, fail, {"CS_VIP"}); }, "ok;"},
            {[&] {
                 crm.GetServerUserAttributes([&](const auto& all) { heard = "ok " + all.at("country").text; }, fail);
             },
             "ok \"BR\""},
            {[&] { segments.FetchUserSegments(ok, fail); }, "ok;"},
            {[&] {
                 values.GetValueForNamespaceKeyPair(
                     "", "", "about", [&](const auto& all) { heard = "ok " + all->at("name").text; }, fail);
             },
             "ok \"local backend\""},
            {[&] { vip.SendData(kProfile, ok, fail); }, "ok;"},
            {[&] { assignments.RequestAssignment("r", {}, {}); }, "ok a"},
            {[&] { offers.RequestOffer("r", {}, {}); }, "ok 10 gems"},
            {[&] { offers.RequestGameWideOffer("r", "same", {}, {}); }, "ok 10 gems"},
        };
        for (const auto& each : cases) {
            each.call();
            EXPECT_EQ(Heard(), each.heard) << origin << " " << &each - cases;
        }
        EXPECT_EQ(segments.GetUserSegments(), Texts{"everybody"});
        // Each start gets a new analytics log, so the first entry belongs to this round of the
        // loop.
        EXPECT_EQ(analytics->events.at(0), R"(segment segments=["everybody"])");
    }
}

TEST_F(DormantServicesTest, RepliesAboutGiftsAndValuesHaveToProveThemselves) {
    auto& crm = Boot<CRMService>();
    auto& values = Boot<KVStoreService>();
    const auto hearError = [this](int code) { heard += "fail " + std::to_string(code) + ";"; };
    // Which of these three fits depends on the reply. For gifts, the first is accepted where
    // isPayloadSignature is true and the second where it is false; exchanged, both fail with
    // 10000. The third fits a value but not a reply without a gift.
    const std::string whole = "Yjg2YTc5MzU4ODQ5ZjJlM2U4YTIzMWE4YzZmOTc3NWE=";
    const std::string product = "YTE4YzYyMTc3YTJkM2E1NzBjMzhjZjhlMWU0MWJhZTA=";
    const std::string time = "MzE4OWRhM2YwNWQ0MWQxMWNjMDlkNzMzMWIxMmEyMzE=";
    const std::string gift =
        R"("gift":{"id":"g1","product":"gems","amount":5,"sourceType":"WEB_STORE",)"
        R"("payload":[{"id":"p1","amount":2,"target":"t1"},{"id":"p2","amount":3,"target":"t2"}]},"isPayloadSignature":)";
    // An error of the server passes its own code on, as with 1060216, while a reply whose header
    // doesn't fit gives 10000. One row has the right header for a value but adds a second, empty
    // status, and is refused as well.
    const struct {
        const char* path;
        std::string header;
        std::string fields;
        int status;
        const char* heard;
    } cases[] = {
        {"/crm/v1/promo/claim", whole, gift + "true", 200, "given 5 gems;ok;"},
        {"/crm/v1/promo/claim", product, gift + "false", 200, "given 5 gems;ok;"},
        {"/crm/v1/promo/claim", product, gift + "true", 200, "fail 10000;"},
        {"/crm/v1/promo/claim", whole, gift + "false", 200, "fail 10000;"},
        {"/crm/v1/promo/claim", time, R"("gift":null)", 200, "fail 10000;"},
        {"/crm/v1/promo/claim", "", R"("errorCode":1060216)", 400, "fail 1060216;"},
        {"/values/get", time, R"("value":{"a":1})", 200, "ok;"},
        {"/values/get", whole, R"("value":{"a":1})", 200, "fail 10000;"},
        {"/values/get", time, R"("value":{"a":1},"status":"")", 200, "fail 10000;"},
        {"/values/get", "", R"("errorCode":10000001,"errorMessage":"x")", 404, "fail 10000001;"},
    };
    for (const auto& each : cases) {
        // The time in the reply is that of the fixed clock, and the header was made for it, so the
        // two have to be changed together.
        backend.Answer(each.path, {.body = R"({"responseTimestamp":1700000000,"status":"ok","header":")" + each.header +
                                           "\"," + each.fields + "}",
                                   .status = each.status});
        if (std::string(each.path) == "/values/get") {
            values.GetValueForNamespaceKeyPair("n", "v", "k", Hear("ok"), hearError);
        } else {
            crm.ClaimPromoCode("C", Hear("ok"), hearError, "WEB_STORE");
        }
        EXPECT_EQ(Heard(), each.heard) << each.header << each.fields;
    }
    // Both services begin their requests alike. The text stops before the version, because theirs
    // differ.
    const std::string sender =
        R"({"requestTimestamp":1700000000,"header":null,"appId":"app","appVersion":"1.0.0","userId":"u1",)"
        R"("platform":"android","segments":null,"sdkVersion":)";
    const auto requests = backend.TakeRequests();
    // The first request is the claim of the first row and the last one the value of the last row.
    // The level 7 in the payload was fetched from the function in the context.
    EXPECT_EQ(requests.front().body, sender + R"("4.6.0","code":"C","sourceType":"WEB_STORE","payload":{"level":7}})");
    EXPECT_EQ(requests.back().body, sender + R"("4.0.0","namespace":"n","variantKey":"v","key":"k"})");
}

TEST_F(DormantServicesTest, ACallThatCannotBeAnsweredIsRefused) {
    auto& crm = Boot<CRMService>();
    // Refused at once: the words are read without running a frame, and no request may have left.
    crm.RedeemPromoCode("", Hear("ok"), Hear("fail"));
    crm.ClaimPromoCode(
        "C", nullptr, [this](int code) { heard += std::to_string(code) + ";"; }, "");
    EXPECT_EQ(std::exchange(heard, ""), "fail;1060001;");
    // Without a callback for the failure nobody could be told, so this throws instead.
    EXPECT_THROW(crm.RedeemGift(Hear("ok"), nullptr, {}), KGException);
    crm.ValidateRedeemGift({});
    EXPECT_TRUE(log.Contains("There is no item to be validated!"));
    EXPECT_TRUE(backend.TakeRequests().empty());

    // The game's own part fails.
    Context::GetInstance().PutData("ctx/crmservice", "redeemgiftimpl",
                                   RedeemGiftImplementation([](const auto&) -> bool { throw std::bad_alloc(); }), true);
    // The exception comes out of the game's function and has to end as a plain "fail" rather than
    // leave the frame loop.
    crm.RedeemGift(Hear("ok"), Hear("fail"), {});
    EXPECT_EQ(Heard(), "fail;");

    ServiceLocator::Instance().Destroy();
    // The context outlives a start, so the key stays missing when the services are loaded again.
    // The check happens on loading, and the service isn't registered then.
    Context::GetInstance().RemoveData("ctx/crmservice", "redeemcodeimpl");
    AskAt(backend.Url());
    Boot<CRMService>();
    EXPECT_FALSE(ServiceLocator::Instance().HasService<CRMService>());
    EXPECT_TRUE(log.Contains("Problem on context parameters : [ctx/crmservice]: [Missing:redeemcodeimpl],"));
}

TEST_F(DormantServicesTest, GiftsAreClaimedWhenThePlayerIsBackAndNoSourceIsBusy) {
    auto& gifts = Boot<CRMStateListenerService>();
    // Raises only the pause event, first leaving and then coming back. The claim is made on the
    // return.
    const auto leaveAndReturn = [] {
        for (const bool paused : {true, false}) AppLifeCycleManager::OnPauseStateChanged.Raise(paused);
    };
    leaveAndReturn();
    gifts.RegisterSourceType("CS_VIP", Hear("vip"));
    gifts.RegisterSourceType("WEB_STORE", Hear("store ok"));
    gifts.RegisterSourceType("CS_VIP", Hear("second"));
    gifts.Enable("CS_VIP");
    gifts.Enable("MR_PROMO");
    // Nothing may be asked yet: WEB_STORE is registered but not enabled, and one such source holds
    // the others back too. MR_PROMO was enabled without being registered and doesn't appear in the
    // later request either. The second callback for CS_VIP isn't taken; only "vip" is heard below.
    leaveAndReturn();
    EXPECT_TRUE(backend.TakeRequests().empty());

    gifts.Enable("WEB_STORE");
    leaveAndReturn();
    EXPECT_EQ(Heard(), "vip;store ok;");
    EXPECT_TRUE(LastRequest().body.ends_with(R"("sourceType":["CS_VIP","WEB_STORE"]})"));
    // A claim that fails calls the same callbacks as one that succeeds, so a source isn't left
    // waiting when the server is down.
    backend.Answer("/crm/v1/redeem/gift", {.status = 500});
    leaveAndReturn();
    EXPECT_EQ(Heard(), "vip;store ok;");

    // On a desktop most go on in another window, and a minimised one comes back with the focus.
    using enum LifeCycleNotice;
    // Pause, focus lost, resume and focus gained make one return together, and the callbacks are
    // heard once. The next loop shows that losing and gaining the focus is enough without a pause.
    for (const LifeCycleNotice notice : {Pause, LooseFocus, Resume, GainFocus}) AppLifeCycleManager::Broadcast(notice);
    EXPECT_EQ(Heard(), "vip;store ok;");
    for (const LifeCycleNotice notice : {LooseFocus, GainFocus}) AppLifeCycleManager::Broadcast(notice);
    EXPECT_EQ(Heard(), "vip;store ok;");

    // Empties the list, so that the count below covers these two returns only. The second comes
    // while the first claim is still under way and sends nothing.
    backend.TakeRequests();
    for (int i = 0; i < 2; ++i) leaveAndReturn();  // twice before the answer comes
    EXPECT_EQ(Heard(), "vip;store ok;");
    EXPECT_EQ(backend.TakeRequests().size(), 1u);

    // Without the CRM service nothing can be claimed, and nobody is left waiting.
    Context::GetInstance().RemoveData("ctx/crmservice", "redeemcodeimpl");
    AskAt(backend.Url());
    auto& alone = Boot<CRMStateListenerService>();
    alone.RegisterSourceType("CS_VIP", Hear("alone ok"));
    alone.Enable("CS_VIP");
    leaveAndReturn();
    // The second return must be answered like the first, so the listener may not think that a
    // claim is still running.
    leaveAndReturn();
    EXPECT_EQ(Heard(), "alone ok;alone ok;");
}

TEST_F(DormantServicesTest, AGiftThatComesAgainIsNotGivenAgain) {
    // Signs a reply the way the client expects it, from the secret set by AskAt, the time of the
    // fixed clock and the number of gifts. The count has to agree with the list: 1 for the hat, 2
    // with the gems, 101 for the long list.
    const auto reply = [](const std::string& gifts, int count) {
        const auto header = RestUtils::CreateHeaderHash("TESTSECRET", {"1700000000", std::to_string(count)});
        return FakeBackend::Reply{R"({"responseTimestamp":1700000000,"status":"ok","header":")" + header.value_or("") +
                                  R"(","gifts":[)" + gifts + "]}"};
    };
    const std::string hat = R"({"id":"g1","product":"hats","amount":1,"status":"WAITING"})";
    const std::string gems = R"({"id":"g2","product":"gems","amount":5,"status":"WAITING"})";
    const auto claim = [this] {
        Boot<CRMService>().RedeemGift(Hear("ok"), Hear("fail"), {"CS_VIP"});
        return Heard();
    };
    const auto claimAfterRestart = [&] {
        // All services are new after this. What keeps the hat from being given again can only come
        // from the files in the folder.
        AskAt(backend.Url());
        return claim();
    };
    backend.Answer("/crm/v1/redeem/gift", reply(hat, 1));
    EXPECT_EQ(claim(), "given 1 hats;ok;");
    // The server has not heard yet that it arrived.
    backend.Answer("/crm/v1/redeem/gift", reply(hat + "," + gems, 2));
    backend.TakeRequests();
    // The reply names g1 and g2, but g1 was given before the restart, so only the gems arrive. One
    // more restart with the same reply gives nothing.
    EXPECT_EQ(claimAfterRestart(), "given 5 gems;ok;");
    EXPECT_EQ(claimAfterRestart(), "ok;");
    std::string told;
    RunFramesUntil([&] {
        // Taking the requests empties the list, so the bodies are gathered over the frames. Cut
        // from "ids" on, they have to be first g1 alone and then g1 with g2, in this order.
        for (const auto& request : backend.TakeRequests()) {
            if (request.target.ends_with("/status")) told += request.body.substr(request.body.find("\"ids\""));
        }
        return told == R"("ids":["g1"]}"ids":["g1","g2"]})";
    });

    // Of so many that waited together not one either.
    std::string many = hat;
    // The ids m0 to m99 come on top of g1. The memory of what was given has to hold all of them,
    // or the restart below would hand some out once more.
    for (int i = 0; i < 100; ++i) many += "," + Engine::Text::Replace(gems, "g2", "m" + std::to_string(i));
    backend.Answer("/crm/v1/redeem/gift", reply(many, 101));
    EXPECT_TRUE(claimAfterRestart().ends_with("given 5 gems;ok;"));
    EXPECT_EQ(claimAfterRestart(), "ok;");
}

TEST_F(DormantServicesTest, AProfileIsSentStepByStep) {
    KnowThePlayer();
    auto& vip = Boot<QVipService>();
    // The phone number is checked before anything is sent, so the caller gets an exception and the
    // server no request.
    QVipProfile incomplete = kProfile;
    incomplete.phoneNumber = "";
    EXPECT_THROW(vip.SendData(incomplete, Hear("ok"), Hear("fail")), Engine::InvalidArgument);
    EXPECT_TRUE(backend.TakeRequests().empty());

    const std::string channel = "/api/messaging/v1/app/1234567/channel/email/id/987";
    // An answer stays in place for the rows that follow, so each row gets one step further: the
    // events, then the encrypted number, then the channel. In the third row the run stops at the
    // number after 2 requests, since only "true" counts as success there. With 3 requests the
    // channel was reached, whose status_code of 1 means failure.
    const struct {
        std::string path;
        FakeBackend::Reply reply;
        const char* heard;
        size_t requests;
    } cases[] = {
        {"/api/track/events", {.status = 500}, "fail;", 4},
        {"/api/track/events", {.body = R"({"batches":1})"}, "ok;", 3},
        {"/api/track/logEncryptAssociate", {.body = "ok"}, "fail;", 2},
        {"/api/track/logEncryptAssociate", {.body = "true"}, "ok;", 3},
        {channel, {.body = R"({"status_code":1})"}, "fail;", 3},
    };
    std::vector<FakeBackend::Request> requests;
    for (const auto& each : cases) {
        backend.Answer(each.path, each.reply);
        vip.SendData(kProfile, Hear("ok"), Hear("fail"));
        EXPECT_EQ(Heard(), each.heard) << each.path;
        requests = backend.TakeRequests();
        EXPECT_EQ(requests.size(), each.requests) << each.path;
    }
    // The id is new in each run, so it is read from the body and replaced by a fixed word before
    // the comparison. The requests are those of the last row, which got through to the third step.
    const std::string uuid = Engine::FromJson<QLogEventsRequestData>(requests[0].body).batches.at(0).batchUuid;
    EXPECT_EQ(uuid.size(), 36u);
    EXPECT_EQ(Engine::Text::Replace(requests[0].body, uuid, "ID"),
              R"({"batches":[{"batchUuid":"ID","records":[{"qtrackEvent":"demographic.player_demographics.1.0.0",)"
              R"("index":1,"firstName":"Ada","lastName":"L","country":"GB","email":"a@b.c","locale":"pt_BR",)"
              R"("channel":"1234567_menu_internal","clientDeviceTs":1700000000}]}],"playerId":"987","clientId":"3"})");
    EXPECT_EQ(requests[1].body, R"({"encryptFields":["value"],"key":"encrypted_phone_number","clientId":"3",)"
                                R"("clientDeviceTs":1700000000,"value":"+44 1","kingdom":"anytime"})");
    EXPECT_EQ(requests[2].body, R"({"email":"a@b.c","locale":"pt_BR"})");

    auto sent = Awaitable([&](auto onSuccess, auto onFail) { vip.SendData(kProfile, onSuccess, onFail); });
    // The answer arrives through frames on this same thread. Calling get() at once would block
    // them and wait for ever, so the future is only looked at between frames. It gives false,
    // because the channel still answers with failure.
    RunFramesUntil([&] { return sent.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    EXPECT_FALSE(sent.get());
}

TEST_F(DormantServicesTest, OffersAreAskedForWithProofAndToldOneByOne) {
    KnowThePlayer();
    auto& crm = Boot<CRMService>();
    auto& offers = Boot<TarvoCRMOfferService>();
    const auto failed = offers.OfferRequestFail.Subscribe(
        nullptr, [this](const OfferRequestFailEventArgs& e) { heard += "fail " + e.requestId + e.errorCode + ";"; });
    const auto offered = offers.OfferRequestSuccess.Subscribe(nullptr, [this](const OfferRequestSuccessEventArgs& e) {
        heard += "ok";
        for (const CRMOffer& offer : e.offers) heard += " " + offer.experimentId + offer.id;
        heard += ";";
    });
    const std::string path = "/api/optimize/v3/assignments";
    // Five experiments for one request: a1 carries an error, a2 lacks a variant, a3 has a variant
    // but no variables, and a4 and b1 are complete. That gives three failures, the first with its
    // code E7, and two offers, each told by an event of its own.
    backend.Answer(path, {.body = R"({"data":[{"experiment":"a1","error":{"code":"E7"}},{"experiment":"a2"},)"
                                  R"({"experiment":"a3","variant":"v"},)"
                                  R"({"experiment":"a4","variant":"v","variables":{"id":"o","price":3}},)"
                                  R"({"experiment":"b1","variant":"v","variables":{"id":"o"}}]})"});
    // The values are pieces of JSON, so "3" goes out as a number, and the name needs its own
    // quotation marks to go out as a text.
    offers.RequestOffer("r", {{"age", {"3"}}}, {{{"name", {"\"x\""}}}});
    EXPECT_EQ(Heard(), "fail rE7;fail r;fail r;ok a4o;ok b1o;");
    const auto request = LastRequest();
    EXPECT_EQ(request.headers.at("Authorization"),
              "token MjJkYmE3ZWExMTA3OWU1ZTcyMGJmODc5YTZkMDUyNDRjODhlOGFmMDdmYTk3MmE3NjZhYjU2NjI2ZGRlODgyOXxrZXN0fDk4N3"
              "w3NjU0MzIxfDE3MDAwODY0MDA=");
    // The id 7654321 is the one from the section of the CRM service, not the 1234567 of the other
    // sections.
    EXPECT_EQ(request.headers.at("app-id") + request.headers.at("auth-type"), "7654321user");
    EXPECT_EQ(request.body, R"({"appId":"7654321","environment":"production","clientId":"3","playerId":"987",)"
                            R"("qid":"987","attributes":{"age":3},"assignments":[{"name":"x"}],)"
                            R"("includeGamewideExperiments":false})");

    // The name is matched from its beginning, so "a" covers a1 to a4 and leaves out b1. Of these
    // only the complete a4 is told, without the failures before it. With "a1" nothing but the
    // failed one remains, and its error is told.
    offers.RequestGameWideOffer("g", "a", {}, {});
    EXPECT_EQ(Heard(), "ok a4o;");
    offers.RequestGameWideOffer("g", "a1", {}, {});
    EXPECT_EQ(Heard(), "fail gE7;");
    backend.Answer(path, {.body = "<html>"});
    // From here on the attributes of the player go along with those of the call, under a prefix.
    // The broken answer doesn't matter for that, as only the request is looked at.
    crm.SetUserAttributesEnabled(true);
    offers.RequestOffer("r", {{"age", {"3"}}}, {});
    EXPECT_EQ(Heard(), "fail r;");
    EXPECT_NE(LastRequest().body.find(R"("attributes":{"age":3,"request.custom.country":"BR"})"), std::string::npos);
}

TEST_F(DormantServicesTest, ALinkLeadsToTheWebStoreAndNobodySeesTheToken) {
    // The lowest level, so that the search for secrets below also covers the lines that are
    // usually left out.
    Logger::Global().SetLevel(LogLevel::Trace);
    KnowThePlayer();
    const auto store = std::make_shared<QWebStoreService>([] {
        return QWebStoreService::PlayerData{"Ada", {{"gems", -3, "Gems"}}, ""};
    });
    std::shared_ptr<QWebStoreDeepLinkToken> token;
    const auto received = store->OnDeepLinkReceived.Subscribe(
        nullptr, [&](const QWebStoreDeepLinkReceivedEventArgs& link) { token = link.processToken; });
    const auto failed =
        store->OnDeepLinkProcessFailed.Subscribe(nullptr, [&](const QWebStoreDeepLinkProcessFailedEventArgs& link) {
            token = link.retryToken;
            heard += "fail;";
        });
    // The link with which the program was started. It is handed out during Boot, so it and the
    // subscriptions have to be there first; the token is expected right afterwards, without a
    // frame.
    Engine::AppLinks::launched = kLink;
    Boot(store);
    ASSERT_TRUE(token);
    token->Process();
    // A second call while the first is still running does nothing, and one page is opened. Once
    // the token is completed, the same call throws.
    token->Process();
    RunFramesUntil([&] { return token->IsCompleted(); });
    EXPECT_THROW(token->Process(), Engine::InvalidOperation);

    ASSERT_EQ(opened, Texts{folder / "web-store.html"});
    const std::string page = Engine::ReadFile(opened[0]).value();
    // The address stands in an HTML page, where & is written as &amp;. The closing quotation mark
    // belongs to the search, so nothing may follow the last parameter. Brazil and its currency
    // come from the locale of the device.
    EXPECT_NE(Engine::Text::Replace(page, "&amp;", "&")
                  .find("url=https://shop.example/connect/gateway?player_id=987&locale=pt_BR&currency=BRL"
                        "&country_of_purchase=BRA&qt=5&duuid=d&token=JWT.ab%2fc%3d&utm_source=a+b&campaign=x\">"),
              page.npos)
        << page;
    for (const char* secret : {"ab/c", "ab%2f", "t0k3n"}) EXPECT_FALSE(log.Contains(secret)) << secret;
    for (const auto& request : backend.TakeRequests()) {
        if (request.target != "/proxy/users") continue;
        EXPECT_EQ(request.body,
                  R"({"user_data":{"qid":"987","huid":"u1","wallet":[{"key":"gems","amount":"-3",)"
                  R"("currency_name":"Gems"}],"player_name":"Ada"},"client_data":{"app_id":"app",)"
                  R"("app_bundle_id":")" +
                      ApplicationInfo::BundleIdentifier() +
                      R"(","app_version":"1.0.0","platform":"android","iap_sdk_version":"1.0.0",)"
                      R"("crm_sdk_version":"4.6.0","session_id":"0","session_time":"0"},"target":["generic"]})");
    }

    const std::string open = "https://shop.example/store-open/1234567";
    // The first four links are not taken at all: http instead of https, a foreign host, the right
    // host only as a user name before the @, and something that is no link. The next two are taken
    // but lack a parameter, which a second attempt can't mend. The last one is complete and fails
    // at the server, so it may be tried again.
    const struct {
        std::string link;
        bool isAccepted;
        const char* heard;
        bool canRetry;
    } cases[] = {
        {"http" + std::string(kLink).substr(5), false, "", false},
        {"https://evil.example/store-open/1234567?qt=5&duuid=d", false, "", false},
        {"https://shop.example@evil.example/store-open/1234567", false, "", false},
        {"--help", false, "", false},
        {open + "?duuid=d", true, "fail;", false},
        {open + "?qt=5", true, "fail;", false},
        {"https://shop.example/store-return/7654321", true, "", true},
        {open + "?qt=5&duuid=d", true, "fail;", true},
    };
    backend.Answer("/proxy/users", {.status = 500});
    for (const auto& each : cases) {
        token = nullptr;
        Engine::AppLinks::OnOpened.Raise(each.link);
        EXPECT_EQ(token != nullptr, each.isAccepted) << each.link;
        // Keeps the token that is being processed, because a failure overwrites the outer one with
        // the token for a retry, which may be null.
        if (const auto accepted = token) {
            accepted->Process();
            RunFramesUntil([&] { return accepted->IsCompleted(); });
        }
        EXPECT_EQ(std::exchange(heard, ""), each.heard) << each.link;
        // After a failure this is the token for a retry. The store-return link doesn't fail, so
        // here it is still the token that was received.
        EXPECT_EQ(token != nullptr, each.canRetry) << each.link;
    }
    // Uses the retry token of the last row. The server still answers 500, and this time no further
    // token is offered.
    token->Process(true);
    EXPECT_EQ(Heard(), "fail;");
    EXPECT_EQ(token, nullptr);
    EXPECT_EQ(opened.size(), 1u);
}

TEST_F(DormantServicesTest, ALinkWaitsForTheGameThatWantsItSo) {
    Context::GetInstance().PutData("ctx/qwebstoreservice", "DoNotInvokeDeepLinkReceivedEventUntilPublicServiceApiCall",
                                   true);
    auto& store = Boot(std::make_shared<QWebStoreService>([] { return QWebStoreService::PlayerData(); }));
    const auto received = store.OnDeepLinkReceived.Subscribe(nullptr, Hear("received"));
    Engine::AppLinks::OnOpened.Raise("https://shop.example/other");
    Engine::AppLinks::OnOpened.Raise(kLink);
    EXPECT_TRUE(store.HasPendingDeepLink());
    EXPECT_EQ(store.GetPendingDeepLinkUrl(), kLink);
    // Goes on with the waiting link directly: the page opens and the event stays silent. After
    // this call the service no longer holds links back, and the next one raises the event at once.
    store.ProcessPendingDeepLink();
    EXPECT_FALSE(store.HasPendingDeepLink());
    RunFramesUntil([&] { return !opened.empty(); });
    EXPECT_EQ(heard, "");
    Engine::AppLinks::OnOpened.Raise(kLink);
    EXPECT_EQ(heard, "received;");

    // A newer link takes the place of one that still waits.
    AskAt(backend.Url());
    auto& next = Boot(std::make_shared<QWebStoreService>([] { return QWebStoreService::PlayerData(); }));
    Engine::AppLinks::OnOpened.Raise(kLink);
    EXPECT_TRUE(next.HasPendingDeepLink());
    Engine::AppLinks::OnOpened.Raise(kLink);
    EXPECT_FALSE(next.HasPendingDeepLink());
}

TEST_F(DormantServicesTest, TheWebStoreKnowsWhereThePlayerPays) {
    // A country given by the store counts first, then the currency of the player in upper or lower
    // case, then the locale. The ARS row falls through to the locale, and "xx_XX" ends with the
    // United States. The euro belongs to many countries, and Germany stands for it even with a
    // French locale.
    const struct {
        const char* storeCountry;
        const char* playerCurrency;
        const char* locale;
        const char* place;
    } cases[] = {
        {"", "gbp", "pt_BR", "GBP GBR"}, {"", "USD", "pt_BR", "USD USA"},    {"", "CHF", "pt_BR", "CHF CHE"},
        {"", "", "pt_BR", "BRL BRA"},    {"", "ARS", "pt_BR", "BRL BRA"},    {"", "", "fr_FR", "EUR DEU"},
        {"", "", "xx_XX", "USD USA"},    {"jpn", "GBP", "pt_BR", "JPY JPN"}, {"", "", "ti_ER", "ERN ERI"},
    };
    // The store does not know this country; the system does.
    ASSERT_EQ(std::system(("localedef -i ti_ER -f UTF-8 " + folder / "ti_ER.UTF-8").c_str()), 0);
    setenv("LOCPATH", folder.Path().c_str(), 1);
    for (const auto& each : cases) {
        Engine::Device::Instance().locale = each.locale;
        const LocalizationInfo place = FetchLocalizationInfo(each.storeCountry, each.playerCurrency);
        EXPECT_EQ(place.iso3Currency + " " + place.iso3CountryCode, each.place) << each.playerCurrency << each.locale;
    }

    // A system that knows this country only.
    Engine::ReplaceFile(folder / "locale", "#!/bin/sh\necho C\necho ti_ER.UTF-8\n");
    std::filesystem::permissions(folder / "locale", std::filesystem::perms::owner_all);
    // Holds for the rest of the process, and localedef above couldn't be found any more, so this
    // comes last.
    setenv("PATH", folder.Path().c_str(), 1);
    EXPECT_EQ(CountryCodeProvider::FetchLocaleFromCurrencyCode("ERN"), "ti_ER");
    EXPECT_FALSE(CountryCodeProvider::FetchLocaleFromCurrencyCode("EUR"));
}

TEST(WebQuery, ReadsWhatPagesAndFormsWrite) {
    // Values of a repeated key are joined by a comma: a=1 and a=3 give "1,3". A part is split at
    // its first equals sign and decoded afterwards, so "x%3D=y=z" has the key "x=" and the value
    // "y=z". A part without the sign goes under the empty key, and the incomplete "%2" stays as it
    // is. In the last row the & of a name that isn't known, such as "&bogus;", separates like any
    // other, which leaves "bogus;".
    const std::map<std::string, WebQuery> cases = {
        {"", {}},
        {"a=1&amp;b=2&a=3", {{"a", "1,3"}, {"b", "2"}}},
        {"a=%C3%a4%u00e4+%2&x%3D=y=z&w", {{"a", "ää %2"}, {"x=", "y=z"}, {"", "w"}}},
        {"a=&eacute;&#233;&#xE9;&hearts;&diams;&quot;&bogus;&;&#0;&lt", {{"a", "ééé♥♦\""}, {"", "bogus;,;,#0;,lt"}}},
    };
    for (const auto& [query, values] : cases) EXPECT_EQ(ParseQueryString(query), values) << query;
    // A space turns into a plus, and the escapes have small letters. The two bytes of the ä are
    // escaped one by one, while ~, * and the brackets stay.
    EXPECT_EQ(GatewayEscaped("a b/ä~\x01`-_.*()"), "a+b%2f%c3%a4~%01%60-_.*()");
}
