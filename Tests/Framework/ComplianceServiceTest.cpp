/*
 * Plays whole visits of a player to the privacy dialogs: a record of earlier answers is stored,
 * the program starts, fingers and keys use the real dialogs, and the test reads what was shown,
 * stored, sent and told to the game. Install sets the stored state, Start builds the services over
 * it, and Tap, Press and FollowLink act on whichever dialog is up. Requests to the local server
 * pass through Answer, which notes them and can make some fail. Events and dialogs are written
 * into one text, outcome, so their order can be compared. State, legal version and failing paths
 * must be set before the Start that they are meant for, since Start keeps them.
 */
#include "Framework/Services/Compliance/ComplianceService.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <set>

#include "Engine/Core/Application.h"
#include "Engine/Core/Clock.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Localisation/Terms.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Network/LocalServers.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Platform/Reachability.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/UnifiedRest/URApiAdapter.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Framework/Services/Compliance/Dialogs/ShowMyDataDialog.h"
#include "Framework/Services/Compliance/IPolicyChangeNotificationViewController.h"
#include "Framework/Services/Compliance/Translator.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Framework/Services/Privacy/HBRLCoreComplianceService.h"
#include "Framework/Services/PublicApi/QApiService.h"
#include "Framework/Services/User/UserService.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestScreens.h"
#include "Tests/Support/TestServices.h"

using namespace ZazaVediv::Framework;
using Words = std::vector<std::string>;

namespace {

// The tests begin on 14 November 2023 at 22:13:20 UTC. Versions of the terms are Unix times as
// well, so 1690000000 lies before the first start and 1706400000 after it.
constexpr int64_t kStart = 1'700'000'000;

// What is stored of everybody who has played before, besides his answers. The advertisers are those of the game, in
// another order.
const std::string kReturningPlayer =
    "data_policy_original_locale=en_US terms_of_services_status_synced consent_status_synced ccpa_status_synced "
    "ccpa_status_adjust_synced "
    "legal_version_synced_with_server_once "
    R"(consent_last_read_ad_network_list={"localNetworkList":["applovin","admob"]} )";

// The key under which an answer is stored; whatever else is stored goes by its own.
std::string KeyOf(const std::string& name) {
    static const std::map<std::string, std::string> kAnswers = {{"terms", "data_policy_terms_of_services_status"},
                                                                {"versions", "accepted_legal_versions"},
                                                                {"age", "ukaadc_age"},
                                                                {"consent", "data_policy_consent_status"},
                                                                {"sale", "ccpa_status"}};
    const auto answer = kAnswers.find(name);
    // "consent" becomes data_policy_consent_status, while a name such as consent_status_synced is
    // already a key and passes unchanged.
    return answer == kAnswers.end() ? name : answer->second;
}

// Knows in which state the player is.
struct Place : AbstractService, IInstrumentsService {
    std::string country, state;

    // Calls neither callback, so a caller would wait for good. The same holds for
    // GetServerTimestamp.
    void GetPublicIp(Engine::Callback<void(const std::string&)>, Engine::Callback<void()>) override {}
    void GetPublicIpAndLocation(
        Engine::Callback<void(const std::string&, const std::string&, const std::string&)> onSuccess,
        Engine::Callback<void()> onError) override {
        // Answers in the next frame, as a server would not answer within the call. The callbacks
        // are captured by copy, because the parameters are gone by then. An empty country stands
        // for a place that cannot be found.
        Engine::NextFrame([=, this] { country.empty() ? onError() : onSuccess("127.0.0.1", country, state); });
    }
    void GetServerTimestamp(Engine::Callback<void(int64_t)>, Engine::Callback<void()>) override {}
};

// The real service with its real dialogs, which are used with finger and keys, before the local backend.
class ComplianceServiceTest : public testing::Test {
  protected:
    // Install comes after the clock and the folder, since it loads and destroys services that may
    // use both.
    ComplianceServiceTest() {
        Engine::Clock::Use(&clock);
        Engine::Folders::KeepAllIn(folder.Path());
        Install();
        // No browser opens. The last part of the address is kept, so
        // "x/English/TermsOfService.html" becomes "TermsOfService.html"; an address without a
        // slash stays whole, since rfind then gives npos and adding 1 makes it 0.
        Engine::Desktop::opener = [this](const std::string& address) {
            opened = address.substr(address.rfind('/') + 1);
            return true;
        };
    }
    // Reachability and language are global and would otherwise reach into the next test.
    ~ComplianceServiceTest() override {
        Engine::SetReachability(std::nullopt);
        Engine::Localisation::SetLanguage("English");
    }

    // A new player, or one with a record of what he answered at earlier starts, "terms consent=Deny". The server knows
    // of it.
    static void Install(const std::string& record = {}) {
        ServiceLocator::Instance().Destroy();  // which stores what it still has
        // This has to follow Destroy. The other way round, the data that Destroy still writes
        // would survive the deletion.
        Engine::PreferenceStore::Instance().DeleteAll();
        // A new player has nothing stored, and no services are loaded for him, so Db must not be
        // used before Start.
        if (record.empty()) return;
        // Persistency alone is enough to write the record. Start destroys it again and thereby
        // stores it.
        ServiceLocator::Instance().LoadServices(
            ServiceBatch().Add<IPersistencyService>(std::make_shared<PersistencyService>()));
        Db().SetBool("ukaadc_age_is_subject", false);  // unless his record says so
        // Entries are parted by blanks, so no value may hold one, and kReturningPlayer has to end
        // with one. The record comes last, and its values replace those set before, such as
        // another list of advertisers.
        for (const std::string& entry : Engine::Text::Split(kReturningPlayer + record, ' ')) {
            const std::string name = entry.substr(0, entry.find('=')), key = KeyOf(name);
            // Without "=" find returns npos, the name is the whole entry, and the entry is a flag
            // that is set to true.
            if (name == entry) {
                Db().SetBool(key, true);
                continue;
            }
            const std::string value = entry.substr(name.size() + 1);
            // "consent=Deny" is stored as the number of that status, "age=13-17" as text, because
            // 13-17 names no status.
            const auto status = Engine::EnumFromName<ConsentStatus>(value);
            if (status) Db().SetInt(key, static_cast<int>(*status));
            else Db().SetString(key, value);
        }
    }
    // The record as it is now.
    static std::string Remembered() {
        // Writes the same words that Install reads, so a row of the table can state the record
        // before and after in one form. Answers that were not given are left out.
        std::string record = Db().GetBool(KeyOf("terms")) ? "terms " : "";
        for (const std::string text : {"versions", "age"}) {
            if (Db().HasKey(KeyOf(text))) record += text + "=" + Db().GetString(KeyOf(text)) + " ";
        }
        for (const std::string choice : {"consent", "sale"}) {
            const auto status = static_cast<ConsentStatus>(Db().GetInt(KeyOf(choice)));
            if (status != ConsentStatus::NoResponse) record += choice + "=" + Engine::EnumName(status) + " ";
        }
        return record;
    }

    // The machine's network counts for a real address only.
    void Disconnect() {
        // The local backend would still answer without a network, so the address has to be changed
        // as well as the reachability.
        Engine::ReplaceFile(folder / "settings.json", R"({"servers":{"compliance":{"address":"http://127.0.0.1:9"}}})");
        Engine::SetReachability(Engine::Reachability::None);
    }
    void Connect() {
        // Takes back both halves of Disconnect. Without this the next start would still go to the
        // address in the file.
        std::filesystem::remove(folder / "settings.json");
        Engine::SetReachability(std::nullopt);
    }

    // The program starts, with all that it kept.
    void Start(const std::string& locale) {
        // The old services go first, while the loop and the context that they worked with are
        // still there. Only then is the ground prepared for the new ones.
        ServiceLocator::Instance().Destroy();
        Engine::Loop::Reset();
        Context::Destroy();
        ContextBuilder::Create()
            .BeginContext("ctx/common")
            .PutData("appid", "app")
            .EndContext()
            .BeginContext("HBRLCoreComplianceService")
            .EndContext()
            .BeginContext("GDPRClientService")
            .PutData("RollbackTimeScaleValue", 1.0f)
            .PutData("HashSecretCode", Servers::Get().compliance.secret);
        // The adapter is shared and outlives the services. A real restart would begin with an
        // empty cache, so replies of the run before must not be found here.
        URApiAdapter::Shared().FlushInMemoryCache();
        Engine::Device::Instance().locale = locale;
        // Puts Answer before the local backend, so that requests are noted and failures can be
        // played.
        Engine::LocalServers::Add(ZazaVediv::LocalBackend::kOrigin,
                                  [this](const auto& request) { return Answer(request); });
        const auto place = std::make_shared<Place>();
        // The country is the end of the locale: "en_GB" gives GB. The locale needs at least two
        // letters, or the position would wrap around and substr would throw.
        place->country = locale.substr(locale.size() - 2);
        place->state = state;
        analytics = std::make_shared<AnalyticsLog>();
        // The service calls this to delete the local data. The result names a folder with what
        // could not be deleted; it is empty by default, which means that nothing is left.
        service = std::make_shared<ComplianceService>([this] {
            ++deletions;
            return folderWithRest;
        });
        // Subscribed before LoadServices, because the checks begin there and can be over within
        // the frames below.
        service->OnBootChecksCompleted
            .Subscribe(nullptr,
                       [this](const auto& args) { outcome += "begins:" + Engine::EnumName(args.consentStatus) + " "; })
            .Keep();
        service->OnAgeGateVerified.Subscribe(nullptr, [this] { outcome += "verified "; }).Keep();
        // Whatever the old services did while they were destroyed does not belong to this run.
        outcome.clear();
        requests.clear();
        ServiceLocator::Instance().LoadServices(
            ServiceBatch()
                .Add<IPersistencyService>(std::make_shared<PersistencyService>())
                .Add<IUserService>(std::make_shared<UserService>())
                .Add<IHBRLCoreComplianceService>(std::make_shared<HBRLCoreComplianceService>())
                .Add<IAnalyticsService>(analytics)
                .Add<IQApiService>(std::make_shared<QApiService>())
                .Add<IInstrumentsService>(place)
                .Add<IComplianceService>(service));
        // Ten frames let the first requests and their answers pass, so most tests can look at the
        // first dialog at once. Answers that take longer need RunFramesUntil.
        RunFrames(10);
    }

    static std::string LegalVersionReply(const std::string& version) {
        // The client checks a reply against its header, so one with an invented version needs a
        // header made from that version and the shared secret.
        const auto header = RestUtils::CreateHeaderHash(Servers::Get().compliance.secret, {version});
        return R"({"status":"ok","version":")" + version + R"(","header":")" + header.value_or("") + "\"}";
    }
    Engine::HttpReply Answer(const Engine::HttpRequest& request) {
        const std::string path = request.url.substr(request.url.find('/', 10));
        // "/compliance/v2" has 14 characters, so "/compliance/v2/accept" is noted as "/accept"
        // with its body behind a blank. This comes before the failures below: a request that fails
        // still counts as sent.
        if (path.starts_with("/compliance/v2")) requests.push_back(path.substr(14) + " " + request.body);
        // Compares the end of the path, so "/consent/deny" is enough to name a request.
        for (const std::string& part : failing) {
            if (path.ends_with(part)) return {.status = 500};
        }
        if (path.ends_with("/legal/amended")) return {.status = 200, .body = LegalVersionReply(legalVersion)};
        return ZazaVediv::LocalBackend::Answer(request);
    }

    static ComplianceDialogController* Dialogs() { return Engine::Scene::FindComponent<ComplianceDialogController>(); }
    // The name of the dialog on top, or an empty text when no dialog controller is found. "None"
    // is something else: the controller is there without a question, as while it waits for a
    // server.
    static std::string Shown() { return Dialogs() ? Engine::EnumName(Dialogs()->CurrentDialogType()) : ""; }
    // Returns the first object of that name that carries a component, or null. A dialog controller
    // must exist.
    static Engine::SceneObject* Find(const std::string& name) {
        for (auto* each : Dialogs()->Object().GetAllInChildren<Engine::Component>()) {
            if (each->Object().name == name) return &each->Object();
        }
        return nullptr;
    }
    // A finger taps that button, or "X" the sign in the corner.
    void Tap(const std::string& name) {
        // Gives a dialog that is just opening the time to settle, so that the tap meets the button
        // in its final place.
        RunFrames(30);
        Engine::SceneObject* button = Dialogs() ? Find(name) : nullptr;
        // A failed assertion leaves this function, which is why it returns nothing; the test
        // itself goes on after it.
        ASSERT_TRUE(button) << name << " in " << Shown();
        TapOn(*button);
        RunFrames(5);
    }
    static void Press(Engine::Key key) {
        Engine::Input::PressKey(key);
        RunFrames(2);
    }
    // Taps on the first link of that text, or comes there from so far away.
    void FollowLink(const std::string& name, Engine::Vec2 away = {}) {
        RunFrames(30);
        const Engine::SceneObject& text = *Find(name);
        const Engine::Rect link = text.Get<Engine::Label>()->Links().at(0).area;
        // The finger goes down at the middle of the link plus away and moves back by the same
        // stretch, so it is always lifted over the link. With the default nothing is added and the
        // drag is a plain tap.
        Drag(Engine::Screen::FromWorld(text.WorldPlacement().Apply(link.Center())) + away, away * -1);
        RunFrames(5);
    }
    static std::string Text(const std::string& name) { return Find(name)->Get<Engine::Label>()->text; }
    // The dialog that is shown. The notice of the terms also tells why it comes.
    static std::string ShownWithReason() {
        if (Shown() != "Notice") return Shown();
        const std::string text = Text("noticeBody");
        const size_t news = text.find("We’ve updated our Terms of Services and/or Privacy Policy.</color> <color=");
        // 15 is the length of an opening tag like <color=#RRGGBB>, so the sentence has to be the
        // very first of the text. If it is missing, npos is not 15 either.
        if (news == 15) return "NoticeOfNewTerms";
        return text.find("is now part of the Tarvo family of games") == text.npos ? "Notice" : "NoticeOfNewMaker";
    }
    // Taps on every [button] of the road, and returns what really happened in the same form: the dialogs and buttons,
    // and between them the calls to the game.
    std::string Take(const std::string& road) {
        // For "verified Notice [acceptButton] begins:NoResponse" only the step in brackets is
        // acted on; the other words are there to be compared. The events write into the same
        // outcome, so "begins" lands behind the button that caused it. An empty road taps nothing
        // and just adds the dialog that is up.
        std::string dialog;
        const auto look = [&] {
            // The old name is compared with the new one after the exchange. A dialog that stays is
            // thus written once, and an empty name is not written at all.
            if (std::exchange(dialog, ShownWithReason()) != dialog && !dialog.empty()) outcome += dialog + " ";
        };
        for (const std::string& step : Engine::Text::Split(road, ' ')) {
            if (!step.starts_with('[')) continue;
            look();
            // Noted before the tap, so that calls to the game made during it follow the button.
            outcome += step + " ";
            Tap(step.substr(1, step.size() - 2));
        }
        look();
        return outcome;
    }
    // The paths of all requests since the start.
    std::string Asked() const {
        std::string paths;
        // Each entry is path, blank and body. Cutting behind the first blank leaves "/accept "
        // with its separator.
        for (const std::string& request : requests) paths += request.substr(0, request.find(' ') + 1);
        return paths;
    }
    bool WasAsked(const std::string& path, const std::string& part) const {
        return std::ranges::any_of(requests, [&](const std::string& request) {
            // The blank behind the path makes sure that the whole path is meant and not the
            // beginning of a longer one. An empty part accepts any body.
            return request.starts_with(path + " ") && request.find(part) != request.npos;
        });
    }
    static PersistencyService& Db() {
        // The tests need the concrete class, not the interface. A cast to a reference throws if
        // another implementation is loaded, instead of giving null.
        return dynamic_cast<PersistencyService&>(ServiceLocator::Instance().GetService<IPersistencyService>());
    }

    const TemporaryFolder folder;
    // The second number is the distance of local time from UTC in seconds. It appears as +01:00 in
    // the times that are sent.
    Engine::SetClock clock{Engine::DateTime::FromUnixSeconds(kStart).Ticks(), 3600};
    std::shared_ptr<AnalyticsLog> analytics;
    std::shared_ptr<ComplianceService> service;
    // outcome and opened are written by what happens in the program; legalVersion, state and
    // folderWithRest are set by a test and keep their value through Start.
    std::string outcome, opened, legalVersion, state, folderWithRest;
    // requests is emptied by each Start, failing is not, so a failure lasts over restarts until
    // the test clears it.
    Words requests, failing;
    int deletions = 0;
    const LogWatch log;
};

}  // namespace

// Every way through the first questions. A road is made of the dialogs that come, the [buttons] that the player taps,
// and what the game is told: that his age is no obstacle ("verified"), and that it begins, with his consent. The next
// start has a connection, and nobody taps: it shows what is asked again, and the reports that were kept for it.
TEST_F(ComplianceServiceTest, AsksEveryPlayerWhatTheLawOfHisCountryWants) {
    struct Machine {
        const char* locale;
        const char* state = "";
        const char* legalVersion = "";  // the server's: when the terms changed
        bool isOffline = false;
    };
    // The two versions lie on either side of kStart. A new player accepts at kStart, so the old
    // terms are those he has read, and the new ones are asked again at the next start.
    const Machine oldTerms{.locale = "en_US", .legalVersion = "1690000000"};  // before the player's first start
    const Machine newTerms{.locale = "en_US", .legalVersion = "1706400000"};
    // clang-format off
    const struct {
        // player names the row in a failure. reports holds the paths sent during the road, and
        // nextStart joins the events, dialogs and paths of the start after it.
        std::string player;
        Machine machine;
        std::string record, road;
        std::string remembered;  // the record afterwards
        std::string reports, nextStart;
    } roads[] = {
        // New players
        {"American", {"en_US"}, "",
         "verified Notice [acceptButton] begins:NoResponse",
         "terms", "/accept /legal/amended", "begins:NoResponse verified /legal/amended"},
        {"Californian, who may forbid the sale of his data later", {"en_US", "CA"}, "",
         "verified Notice [acceptButton] begins:NoResponse",
         "terms", "/accept /legal/amended", "begins:NoResponse verified /legal/amended"},
        {"German who agrees", {"de_DE"}, "",
         "verified Notice [acceptButton] GDPRConsent [acceptButton] begins:Accept",
         "terms consent=Accept", "/accept /consent/accept /legal/amended", "begins:Accept verified /legal/amended"},
        {"German who refuses", {"de_DE"}, "",
         "verified Notice [acceptButton] GDPRConsent [denyButton] begins:Deny",
         "terms consent=Deny", "/accept /consent/deny /legal/amended", "begins:Deny verified /legal/amended"},
        {"British adult", {"en_GB"}, "",
         "Notice [acceptButton] AgeGateAgeCollection [18-34] [ageCollectionButtonContinue] verified "
         "GDPRConsent [denyButton] begins:Deny",
         "terms age=18-34 consent=Deny", "/accept /age-gate-data /consent/deny /legal/amended",
         "begins:Deny verified /legal/amended"},
        {"British minor", {"en_GB"}, "",
         "Notice [acceptButton] AgeGateAgeCollection [13-17] [ageCollectionButtonContinue] AgeGateHardAge",
         "terms age=13-17", "/accept /age-gate-data", "AgeGateHardAge"},

        // Without a connection the game begins all the same, and the next start reports and asks what is left
        {"German offline", {.locale = "de_DE", .isOffline = true}, "",
         "verified Notice [acceptButton] GDPRConsent [denyButton] begins:Deny",
         "terms consent=Deny", "", "verified begins:Deny /accept /consent/deny /legal/amended"},
        {"Briton offline", {.locale = "en_GB", .isOffline = true}, "",
         "verified Notice [acceptButton] GDPRConsent [denyButton] begins:Deny",
         "terms consent=Deny", "", "AgeGateAgeCollection"},
        {"British minor who comes back offline", {.locale = "en_GB", .isOffline = true},
         "terms age=13-17 ukaadc_age_is_subject",
         "AgeGateHardAge",
         "terms age=13-17", "", "AgeGateHardAge /legal/amended"},

        // Players who return
        {"American who has accepted", {"en_US"}, "terms",
         "begins:NoResponse verified",
         "terms", "/legal/amended", "begins:NoResponse verified /legal/amended"},
        {"Californian who has forbidden the sale of his data", {"en_US", "CA"}, "terms sale=Deny",
         "begins:NoResponse verified",
         "terms sale=Deny", "/legal/amended", "begins:NoResponse verified /legal/amended"},
        {"German who has refused", {"de_DE"}, "terms consent=Deny",
         "begins:Deny verified",
         "terms consent=Deny", "/legal/amended", "begins:Deny verified /legal/amended"},
        {"German who has agreed to other advertisers", {"de_DE"},
         R"(terms consent=Accept consent_last_read_ad_network_list={"localNetworkList":["admob"]})",
         "verified GDPRConsent [denyButton] begins:Deny",
         "terms consent=Deny", "/legal/amended /consent/deny", "begins:Deny verified /legal/amended"},

        // Terms that have changed are read once, by those who accepted older ones
        {"American who accepts new terms", newTerms, "terms",
         "begins:NoResponse verified NoticeOfNewTerms [acceptButton]",
         R"(terms versions=["1706400000"])", "/legal/amended", "begins:NoResponse verified /legal/amended"},
        {"American who leaves when he sees new terms", newTerms, "terms",
         "begins:NoResponse verified NoticeOfNewTerms",
         "", "/legal/amended", "verified NoticeOfNewTerms /legal/amended"},
        {"American who comes after the terms changed", oldTerms, "",
         "verified Notice [acceptButton] begins:NoResponse",
         R"(terms versions=["1690000000"])", "/accept /legal/amended /get-user-data",
         "begins:NoResponse verified /legal/amended"},
        {"American who comes right before the terms change", newTerms, "",
         "verified Notice [acceptButton] begins:NoResponse",
         "terms", "/accept /legal/amended /get-user-data",
         "begins:NoResponse verified NoticeOfNewTerms /legal/amended"},
        {"American whose record of old terms makes no sense", newTerms, "terms versions=[1",
         "begins:NoResponse verified NoticeOfNewTerms [acceptButton]",
         R"(terms versions=["1706400000"])", "/legal/amended", "begins:NoResponse verified /legal/amended"},
        {"American from before the maker's time", newTerms,
         R"(terms versions=["1690000000"] data_policy_original_locale=)",
         "verified NoticeOfNewMaker [acceptButton] begins:NoResponse",
         R"(terms versions=["1690000000","1706400000"])", "/legal/amended /accept",
         "begins:NoResponse verified /legal/amended"},
    };
    // clang-format on
    using Engine::Text::Trim;
    // Traced for the German offline: he accepts and denies, both are stored, and nothing is sent.
    // After Connect the second start tells "verified begins:Deny" and then sends /accept,
    // /consent/deny and /legal/amended, so the kept reports go out before the usual question for
    // the version.
    for (const auto& [player, machine, record, road, remembered, reports, nextStart] : roads) {
        SCOPED_TRACE(player);
        // A fresh watch for each road, so that a message can be blamed on its row.
        const LogWatch trouble;
        Install(record);
        state = machine.state;
        legalVersion = machine.legalVersion;
        // Before Start, because the first requests go out there.
        if (machine.isOffline) Disconnect();
        Start(machine.locale);
        EXPECT_EQ(Trim(Take(road)), road);
        EXPECT_EQ(Trim(Remembered()), remembered);
        EXPECT_EQ(Trim(Asked()), reports);
        Connect();
        Start(machine.locale);
        // Nobody taps, so what comes up here is what the stored record leads to by itself.
        EXPECT_EQ(Trim(Take("") + Asked()), nextStart);
        // One row stores versions as "[1", which is no valid list, and a message about that is
        // expected.
        const auto tellsOfUnreadableRecord = [](const auto& line) {
            return line.text.starts_with("The stored \"accepted_legal_versions\" cannot be read");
        };
        // Offline roads are exempt, since failed connections may be logged. The text of the first
        // line is read only if the check fails, and then there is at least one line.
        EXPECT_TRUE(machine.isOffline || std::ranges::all_of(trouble.lines, tellsOfUnreadableRecord))
            << trouble.lines[0].text;
    }
}

TEST_F(ComplianceServiceTest, NoWayLeadsAMinorPastTheAgeGate) {
    Start("en_GB");
    Tap("acceptButton");
    Tap("13-17");
    Tap("ageCollectionButtonContinue");
    // Held back means two things: the dialog is up, and the game was told neither "verified" nor
    // "begins".
    const auto isHeldBack = [this] { return Shown() == "AgeGateHardAge" && outcome.empty(); };
    EXPECT_TRUE(isHeldBack());
    // The count runs for a day from the moment of the answer. The clock stands still during the
    // taps, so the full 24 hours are left.
    EXPECT_EQ(Text("hardAgeCounter"), "24h 00m 00s");
    clock.Advance(3600);  // while the window is minimised, no frame runs
    RunFrames(1);
    EXPECT_EQ(Text("hardAgeCounter"), "23h 00m 00s");
    // kStart is 22:13:20 UTC, which is 23:13:20 in the local time of this clock. The time sent is
    // that of the answer, not of the hour added since.
    EXPECT_TRUE(WasAsked("/age-gate-data", R"("ageCollectedTime":"2023-11-14T23:13:20.000+01:00","ageInput":"13-17",)"
                                           R"("countryCode":"gb","qid":null)"));

    // Keys, and the question that its link leads to, refused in every way that there is.
    for (const auto key : {Engine::Key::Escape, Engine::Key::Enter}) Press(key);
    EXPECT_TRUE(isHeldBack());
    // Either way back from the question about deletion has to end at the age gate again, not at a
    // closed dialog.
    for (const char* refusal : {"cancelButton", "closeButton"}) {
        FollowLink("hardAgeDeleteAccountAndInformal");
        EXPECT_EQ(Shown(), "DeleteMyDataConfirmation");
        Tap(refusal);
        EXPECT_TRUE(isHeldBack()) << refusal;
    }
    // A deletion that fails, with and without a connection.
    failing = {"/personal-data/delete"};
    FollowLink("hardAgeDeleteAccountAndInformal");
    Tap("yesButton");
    EXPECT_EQ(Shown(), "Error");
    Tap("okButton");
    EXPECT_TRUE(isHeldBack());

    // Restarts, and other countries when nobody can tell where the player is.
    clock.Advance(3600);
    // Two hours have passed since the answer, one before the last checks and one now, so 22 of 24
    // are left. The restart does not begin the count anew.
    Start("en_GB");
    EXPECT_TRUE(isHeldBack());
    EXPECT_EQ(Text("hardAgeCounter").substr(0, 3), "22h");
    // The locale now says US, but the request for the real place fails. Without a country from the
    // server, the stored age still holds him back.
    failing = {"/location/ip"};
    Start("en_US");
    EXPECT_TRUE(isHeldBack());
    failing.clear();

    // After a day the age may be corrected.
    clock.Advance(86400);
    Start("en_GB");
    EXPECT_TRUE(isHeldBack());
    EXPECT_EQ(analytics->events.back(), "uk_aadc_funnel screen=age_gate_expired type=visible age_input=13-17");
    Tap("hardAgeUpdateAgeButton");
    EXPECT_EQ(Shown(), "AgeGateAgeCollection");
    Tap("50+");
    Tap("ageCollectionButtonContinue");
    // The corrected age lets the game know that he is verified, but as a Briton he still has his
    // consent to give, so "begins" is not yet in the outcome.
    EXPECT_EQ(outcome, "verified ");
    EXPECT_EQ(Shown(), "GDPRConsent");
}

// The version comes with the server's reply during Start, and the event for the accept button has
// to carry it.
TEST_F(ComplianceServiceTest, TheReportOfAcceptedTermsTellsTheirVersion) {
    Install("terms");
    legalVersion = "1706400000";
    Start("en_US");
    Tap("acceptButton");
    // The number found is used as a truth value, so one such event or more will do.
    EXPECT_TRUE(std::ranges::count(
        analytics->events, "gdpr_funnel type=tos_notice step=accept sdk_version=4.10.0 legal_version=1706400000"));
}

TEST_F(ComplianceServiceTest, WithoutAConnectionTheSettingsSayWhatIsMissing) {
    Disconnect();
    // Set before Start, so that all dialogs of this run come in German.
    Engine::Localisation::SetLanguage("German");
    Start("de_DE");
    Tap("acceptButton");
    Tap("denyButton");
    // The settings need the server, which is set but cannot be reached. An error comes in their
    // place, in the player's language.
    service->ShowPrivacyPolicySettings();
    EXPECT_EQ(Shown(), "Error");
    EXPECT_EQ(Text("errorTitle"), "Verbindungsfehler");
}

// A slow server's answer counts whenever it comes, even if its dialog then appears over the running game. Only a player
// who may be too young has to wait for it.
TEST_F(ComplianceServiceTest, OnlyTheAgeGateWaitsForAServer) {
    // The notice about new policies is shown from 29 January to 27 February 2024. On this day it
    // could come, which makes it a real test that it stays away from the minor further down.
    clock.SetUtcTicks(Engine::DateTime::FromIso("2024-02-01T00:00:00Z")->Ticks());
    FakeBackend server;
    const std::string url = server.Url();
    // Both servers are moved to the fake one, because its answers can be delayed and the local
    // backend's come at once.
    Engine::ReplaceFile(folder / "settings.json", R"({"servers":{"publicApi":{"address":")" + url +
                                                      R"("},"compliance":{"address":")" + url +
                                                      R"(/compliance/v2"}}})");
    // Sets where the server says the player is, and after how many seconds. It counts from the
    // next request on, so it is called before Start.
    const auto locate = [&](const char* country, float afterSeconds) {
        server.Answer("/location/ip",
                      {.body = std::string(R"({"countryCode":")") + country + "\"}", .afterSeconds = afterSeconds});
    };
    // Makes a condition for RunFramesUntil out of the name of a dialog.
    const auto isShown = [](const char* dialog) { return [dialog] { return Shown() == dialog; }; };
    constexpr float kLate = 1, kNever = 60;
    constexpr const char* kTerms = "/compliance/v2/legal/amended";
    server.Answer(kTerms, {.body = LegalVersionReply("")});

    // A new player, who turns out to be a British child.
    locate("GB", kLate);
    Start("en_US");
    Tap("acceptButton");
    EXPECT_EQ(outcome + Shown(), "None");  // but the sign that he has to wait
    RunFramesUntil(isShown("AgeGateAgeCollection"));
    Tap("13-17");
    Tap("ageCollectionButtonContinue");
    // Neither a notice about new terms nor a key may push the age gate aside.
    service->ShowPolicyChangeNotificationPopup(PolicyChange::TermsOfService);
    for (const auto key : {Engine::Key::Escape, Engine::Key::Enter}) Press(key);
    EXPECT_EQ(Shown(), "AgeGateHardAge");
    // He has to wait at the next start, too, until it is known where he is or that nobody knows.
    Start("en_US");
    // His age is stored, but whether it matters depends on the country. Until that is known, he is
    // told nothing and sees no question.
    EXPECT_EQ(outcome + Shown(), "None");
    RunFramesUntil(isShown("AgeGateHardAge"));
    // Now the server says US, where this gate does not apply, and the same player with the same
    // age may begin.
    locate("US", 0);
    Start("en_US");
    RunFramesUntil([this] { return outcome == "verified begins:NoResponse "; });

    // A player who has answered everything, before new terms.
    Install();
    Start("en_US");
    Tap("acceptButton");
    // Waits until the first version from the server is noted. Before that, a later version could
    // not be told from the one that he has just accepted.
    RunFramesUntil([this] { return Db().GetBool("legal_version_synced_with_server_once"); });
    // This player has answered everything. The place is not answered in this test's time, and the
    // game begins all the same, without "verified".
    locate("US", kNever);
    server.Answer(kTerms, {.body = LegalVersionReply("1706400000"), .afterSeconds = kLate});
    Start("en_US");
    EXPECT_EQ(outcome, "begins:NoResponse ");
    // The version arrives a second later, and the notice appears over the game that has already
    // begun.
    RunFramesUntil(isShown("Notice"));
    // Without an answer they are there again at once, and accepted once is enough.
    Start("en_US");
    EXPECT_NE(Text("noticeBody").find("We’ve updated"), std::string::npos);
    Tap("acceptButton");
    // Accepting does not tell the game a second time to begin.
    EXPECT_EQ(outcome, "begins:NoResponse ");
    // The late reply brings the version that he has just accepted. It is stored, and the notice
    // does not come back.
    RunFramesUntil([this] { return Db().GetString("accepted_legal_versions") == R"(["1706400000"])"; });
    EXPECT_EQ(Shown(), "");
}

TEST_F(ComplianceServiceTest, ConsentCanBeChangedInTheSettings) {
    Start("de_DE");
    // The first tap accepts the terms, the second the use of his data.
    Tap("acceptButton");
    Tap("acceptButton");
    service->ShowPrivacyPolicySettings();
    RunFrames(3);
    // The choice about the sale of data is offered in California only, so a German does not find
    // it.
    EXPECT_FALSE(Find("changeCCPAConsentButton"));
    Tap("changeGDPRConsentStatusButton");
    EXPECT_EQ(Text("consentStatusTitle"), "On");
    Tap("consentChangeStatusButton");
    EXPECT_EQ(Text("consentStatusTitle"), "Off");
    Tap("okButton");
    // The switch alone is not the end: with okButton the new status is stored and sent, and the
    // server's reply sets the synced flag.
    EXPECT_EQ(service->GetCurrentComplianceConsentStatus(), ConsentStatus::Deny);
    EXPECT_TRUE(WasAsked("/consent/deny", R"("locale":"de_DE","qid":null)"));
    EXPECT_TRUE(Db().GetBool("consent_status_synced"));
    EXPECT_EQ(Shown(), "");

    // An earlier answer that arrives late does not pass for the last one.
    service->ShowPrivacyPolicySettings();
    // Opening the settings brings the controller back. Its events are raised by hand below, so
    // that two answers are under way at once.
    ComplianceDialogController* dialogs = Dialogs();
    failing = {"/consent/deny"};
    // Accept will succeed and Deny will fail. The success belongs to the older answer, so the flag
    // must stay false, or the Deny would not be sent again at the next start.
    dialogs->OnConsentResultWithImmediateSync.Raise(true, ConsentStatus::Accept);
    dialogs->OnConsentResultWithImmediateSync.Raise(true, ConsentStatus::Deny);
    RunFrames(5);
    EXPECT_TRUE(WasAsked("/consent/accept", ""));
    EXPECT_FALSE(Db().GetBool("consent_status_synced"));
    failing.clear();
    Start("de_DE");
    EXPECT_TRUE(WasAsked("/consent/deny", ""));
}

TEST_F(ComplianceServiceTest, CaliforniansMayForbidTheSaleOfTheirData) {
    // Set before Start, where it is handed to the service that tells the place.
    state = "CA";
    Start("en_US");
    Tap("acceptButton");
    service->ShowPrivacyPolicySettings();
    RunFrames(3);
    Tap("changeCCPAConsentButton");
    // okButton leads to a question whether he is sure, and cancelButton from there back to the
    // choice. confirmButton is what counts.
    Tap("okButton");
    Tap("cancelButton");
    EXPECT_EQ(Shown(), "CCPAConsent");
    Tap("okButton");
    Tap("confirmButton");
    EXPECT_TRUE(service->IsCCPADenied());
    // A refusal makes two reports: one for the server's own record and one for the deletion at
    // Adjust.
    EXPECT_EQ(Asked(), "/accept /legal/amended /ccpa/deny /ccpa/adjust/delete ");
    EXPECT_TRUE(WasAsked("/ccpa/adjust/delete", R"("idfa":null)"));

    // What does not arrive is sent at each start until it does.
    const auto askedAtStart = [this] {
        Start("en_US");
        return Asked();
    };
    // Both reports have arrived, so nothing is repeated.
    EXPECT_EQ(askedAtStart(), "/legal/amended ");
    service->ShowPrivacyPolicySettings();
    // Both reports fail now. They stay marked as open, which the two starts below show.
    failing = {"/ccpa/deny", "/ccpa/adjust/delete"};
    Dialogs()->OnCCPAResultWithImmediateSync.Raise(true, ConsentStatus::Deny);
    RunFrames(5);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(askedAtStart(), "/ccpa/deny /ccpa/adjust/delete /legal/amended ");
    failing.clear();
    // The first start with a working server still sends both. They arrive, and the start after it
    // has nothing left to send.
    EXPECT_EQ(askedAtStart(), "/ccpa/deny /ccpa/adjust/delete /legal/amended ");
    EXPECT_EQ(askedAtStart(), "/legal/amended ");
}

TEST_F(ComplianceServiceTest, ThePlayerDecidesAboutHisDataWithoutAnyServer) {
    // Replaces the addresses of two servers, in contrast to Disconnect, which names one that
    // cannot be reached. The settings have to open here and must not end in an error.
    Engine::ReplaceFile(folder / "settings.json",
                        R"({"servers":{"compliance":{"address":""},"instruments":{"address":""}}})");
    Engine::SetReachability(Engine::Reachability::None);
    // The state says California, but the country is Germany, and the choice about the sale of data
    // stays hidden.
    state = "CA";
    Start("de_DE");
    Tap("acceptButton");
    Tap("acceptButton");
    service->ShowPrivacyPolicySettings();
    RunFrames(3);
    EXPECT_EQ(Shown(), "PrivacySettings");
    EXPECT_FALSE(Find("changeCCPAConsentButton"));
    // Showing the data needs a server to ask, so this button is missing, while consent and
    // deletion work on the machine alone.
    EXPECT_FALSE(Find("showMyDataButton"));
    Tap("changeGDPRConsentStatusButton");
    Tap("consentChangeStatusButton");
    Tap("okButton");
    EXPECT_EQ(service->GetGDPRConsentStatus(), ConsentStatus::Deny);
    service->ShowPrivacyPolicySettings();
    RunFrames(3);
    Tap("deleteMyDataButton");
    // Deletion takes two questions, both with a yesButton.
    Tap("yesButton");
    Tap("yesButton");
    EXPECT_EQ(Shown(), "DeletedData");
    EXPECT_EQ(deletions, 1);
    // The choices above were stored, and the data was deleted, without one request to the local
    // server and without a line in the watched log.
    EXPECT_EQ(Asked(), "");
    EXPECT_EQ(log.lines.size(), 0u) << log.lines[0].text;
}

TEST_F(ComplianceServiceTest, ThePlayersIdIsReportedOnceWithHisConsent) {
    std::string results;
    // Waits for the callback of each call before it returns, so the results stand in the order of
    // the calls.
    const auto set = [&](const char* qid) {
        const size_t before = results.size();
        service->SetQidAndSyncConsentIfNecessary(qid, [&](bool succeeded) { results += succeeded ? "yes " : "no "; });
        RunFramesUntil([&] { return results.size() > before; });
    };
    Start("de_DE");
    Tap("acceptButton");
    Tap("denyButton");
    set("");
    set("Q1");
    set("Q2");
    // The first call fails and the other two succeed. Q1 is sent with the consent; Q2 comes after
    // an id has been reported, so it succeeds without another report.
    EXPECT_EQ(results, "no yes yes ");
    EXPECT_TRUE(WasAsked("/consent/deny", R"("qid":"Q1")"));
    EXPECT_FALSE(WasAsked("/consent/deny", R"("qid":"Q2")"));

    Install();
    state = "CA";
    Start("en_US");
    Tap("acceptButton");
    set("Q3");
    // An American is not asked for this consent. Setting the id reports the sale as accepted, and
    // the status is stored that way.
    EXPECT_TRUE(WasAsked("/ccpa/accept", R"("qid":"Q3")"));
    EXPECT_EQ(service->GetCCPAConsentStatus(), ConsentStatus::Accept);
}

TEST_F(ComplianceServiceTest, PlayersCanAskForTheirData) {
    Start("en_US");
    Tap("acceptButton");
    service->ShowPrivacyPolicySettings();
    RunFrames(3);
    Tap("showMyDataButton");
    // The message is not there before the first attempt; submitting the empty field brings it up.
    EXPECT_FALSE(Find("errorMessage"));
    Tap("submitButton");
    EXPECT_TRUE(Find("errorMessage"));
    // The tap puts the cursor into the field, and without it the typed text would go nowhere.
    // Enter then submits.
    Tap("emailInputField");
    Engine::Input::Type("me@example.org");
    Press(Engine::Key::Enter);
    RunFrames(3);
    EXPECT_EQ(Shown(), "Confirmation");
    Tap("codeInputField");
    Engine::Input::Type("1234");
    Press(Engine::Key::Enter);
    RunFrames(3);
    EXPECT_EQ(Shown(), "Success");
    // The second request needs both the address from the first dialog and the code from the
    // second.
    EXPECT_TRUE(WasAsked("/personal-data/verify-email", R"("email":"me@example.org","emailVerificationCode":"1234")"));
    Press(Engine::Key::Enter);
    EXPECT_EQ(Shown(), "");
}

TEST_F(ComplianceServiceTest, DeletesWhatThePlayerWantsDeleted) {
    Start("en_US");
    Tap("acceptButton");
    service->ShowPrivacyPolicySettings();
    RunFrames(3);
    Tap("deleteMyDataButton");
    // Two steps with Tab mark the button that says yes, and Enter presses it. It leads to the
    // second question, so nothing is deleted yet.
    for (const auto key : {Engine::Key::Tab, Engine::Key::Tab, Engine::Key::Enter}) Press(key);
    EXPECT_EQ(Shown(), "DeleteMyDataConfirmation");
    Press(Engine::Key::Escape);
    // Enter keeps everything, whatever was marked the last time.
    service->ShowPrivacyPolicySettings();
    RunFrames(3);
    Tap("deleteMyDataButton");
    Press(Engine::Key::Enter);
    EXPECT_EQ(Shown(), "");
    // So does a finger that takes back its "Yes" where the first question could be left.
    for (const char* way : {"cancelButton", "closeButton"}) {
        service->ShowPrivacyPolicySettings();
        RunFrames(3);
        Tap("deleteMyDataButton");
        // Taken from the first question, before the tap on yesButton replaces it. The next tap
        // then goes to the place where the old button lay, without the wait that Tap would add.
        const Engine::SceneObject& button = *Find(way);
        Tap("yesButton");
        TapOn(button);
        EXPECT_EQ(Shown(), "") << way;
    }
    service->ShowPrivacyPolicySettings();
    RunFrames(3);
    Tap("deleteMyDataButton");
    Tap("yesButton");
    Tap("yesButton");
    EXPECT_EQ(Shown(), "DeletedData");
    // One deletion in all: the ways out that were tried above have deleted nothing.
    EXPECT_EQ(deletions, 1);
    // An American was never asked for consent under the European rules, so that status is null and
    // not a refusal.
    EXPECT_TRUE(WasAsked("/personal-data/delete", R"("tosStatus":true,"gdprStatus":null)"));
    // The player reads the result first, and the program ends when he closes it.
    EXPECT_FALSE(Engine::Application::IsQuitting());
    Tap("okButton");
    EXPECT_TRUE(Engine::Application::IsQuitting());
}

TEST_F(ComplianceServiceTest, WhatCouldNotBeDeletedIsLeftToThePlayer) {
    // The callback in Start returns this as the folder in which something is left.
    folderWithRest = "/home/me/games";
    Start("en_US");
    ComplianceDialogController& dialogs = *Dialogs();
    Tap("acceptButton");
    // Opens the second question directly, so a single yesButton is enough here.
    dialogs.ShowDialog({DialogType::DeleteMyDataConfirmation});
    Tap("yesButton");
    EXPECT_TRUE(Text("deletedDataBody").ends_with("folder:<br>/home/me/games</color>"));
    // After 660 frames the program is still running. It does not end by itself here, since the
    // player has to read where the rest lies.
    RunFrames(11 * 60);
    EXPECT_FALSE(Engine::Application::IsQuitting());
}

TEST_F(ComplianceServiceTest, DialogsSpeakTheLanguageThatThePlayerChose) {
    Start("de_DE");
    ComplianceDialogController& dialogs = *Dialogs();
    // Collects the texts of a dialog that a translation should change. Those made of digits and
    // hyphens alone, like "13-17", are the same in every language and are left out, as are empty
    // ones.
    const auto texts = [&](DialogType type) {
        std::set<std::string> found;
        for (const auto* label : dialogs.GetDialog(type).Object().GetAllInChildren<Engine::Label>()) {
            if (label->text.find_first_not_of("0123456789-") != std::string::npos) found.insert(label->text);
        }
        return found;
    };
    // Tells whether two languages share a text. "OK" may be the same in both.
    const auto meet = [](const std::set<std::string>& some, const std::set<std::string>& others) {
        return std::ranges::any_of(some,
                                   [&](const std::string& text) { return text != "OK" && others.contains(text); });
    };
    Engine::Localisation::SetLanguage("English");
    const auto english = texts(DialogType::Notice);
    Engine::Localisation::SetLanguage("German");
    // The dialog was open when the language changed, so its texts have to follow at once.
    EXPECT_FALSE(meet(texts(DialogType::Notice), english));
    EXPECT_EQ(Text("noticeTitle"), "Hinweis");
    Tap("acceptButton");
    Tap("acceptButton");

    // Those that were shown before, when they come again.
    const DialogOptions options{.confirmationEmail = "me@example.org",
                                .ageOptions = {"13-17"},
                                .header = "PolicyChange_X7_Header",
                                .subHeader = "PolicyChange_X7_SubHeader",
                                .linkText = "PolicyChange_X7_LinkText",
                                .body = {"PolicyChange_X7_Body"}};
    // Goes through the types by number from 1 to PolicyChange. A new type beyond that one is not
    // covered unless the end of the loop moves.
    for (int type = 1; type <= static_cast<int>(DialogType::PolicyChange); ++type) {
        const auto dialog = static_cast<DialogType>(type);
        Engine::Localisation::SetLanguage("German");
        dialogs.ShowDialog({dialog, options});
        const auto german = texts(dialog);
        // Hidden before the language changes, so that it is tested whether a dialog that was
        // already built is translated when it is shown again.
        dialogs.HideDialog(false, true);
        Engine::Localisation::SetLanguage("Chinese (Simplified)");
        dialogs.ShowDialog({dialog, options});
        EXPECT_FALSE(meet(texts(dialog), german)) << Engine::EnumName(dialog);
        dialogs.HideDialog(false, true);
    }
}

TEST_F(ComplianceServiceTest, TellsOnceOfNewTermsWhileTheyAreNew) {
    const struct {
        const char* time;
        bool isTold;
    } cases[] = {{"2024-01-28T23:59:59Z", false},
                 {"2024-01-29T00:00:00Z", true},
                 {"2024-02-27T23:59:59Z", true},
                 {"2024-02-28T00:00:00Z", false}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.time);
        Install();
        Start("en_US");
        Tap("acceptButton");
        // The clock moves after the start and the accepted terms, so the dialogs of the start do
        // not get in the way.
        clock.SetUtcTicks(Engine::DateTime::FromIso(each.time)->Ticks());
        service->ShowPolicyChangeNotificationPopup(nullptr);
        EXPECT_EQ(Shown(), each.isTold ? "PolicyChange" : "");
        // Outside of the days there is no popup to close, and the rest of the steps would not fit.
        if (!each.isTold) continue;
        service->ShowPolicyChangeNotificationPopup(PolicyChange::TermsOfService);  // changes nothing
        Press(Engine::Key::Escape);
        // Closed once, it does not come again for the terms of service. The privacy policy is
        // remembered separately, so its notice is still due.
        service->ShowPolicyChangeNotificationPopup(PolicyChange::TermsOfService);
        EXPECT_EQ(Shown(), "");
        service->ShowPolicyChangeNotificationPopup(PolicyChange::PrivacyPolicy);
        EXPECT_EQ(Shown(), "PolicyChange");
        Press(Engine::Key::Escape);
        EXPECT_TRUE(Db().GetBool("policy_change_shown"));
        service->ResetPolicyChangePopupState(PolicyChange::PrivacyPolicy);
        service->ShowPolicyChangeNotificationPopup(PolicyChange::Test);
        EXPECT_EQ(Shown(), "PolicyChangeTest");
        Press(Engine::Key::Escape);
        EXPECT_FALSE(service->CanShowPolicyChangeNotificationPopup(PolicyChange::PrivacyPolicy));
    }
}

TEST_F(ComplianceServiceTest, TheGameMayTellOfANewPolicyInItsOwnWay) {
    // The game's own view of the notice. It does not close itself: when its dialog is closed it
    // raises OnRequestClose, and the service answers by calling Close.
    struct Herald : IPolicyChangeNotificationViewController {
        bool IsShowing() const override { return isShowing; }
        void Show(ComplianceDialogController& dialogs) override {
            isShowing = true;
            dialogs.ShowDialog({DialogType::PolicyChange});
            closing = dialogs.OnPolicyChangeClose.Subscribe(nullptr, [this] { OnRequestClose.Raise(); });
        }
        void Close() override {
            isShowing = false;
            Dialogs()->HideDialog();
        }
        // The service stores under these keys that the notice was shown and when it was closed, so
        // the herald's turn is independent of the usual popup's.
        std::string GetShownPersistencyKey() const override { return "herald_shown"; }
        std::string GetShownTimestampPersistencyKey() const override { return "herald_closed"; }
        bool isShowing = false;
        Engine::Connection closing;
    };
    Start("en_US");
    Tap("acceptButton");
    clock.SetUtcTicks(Engine::DateTime::FromIso("2024-01-29T00:00:00Z")->Ticks());
    const auto herald = std::make_shared<Herald>();
    // Pretends that the herald is already up. The service must ask it first and then leave it
    // alone.
    herald->isShowing = true;
    service->ShowPolicyChangeNotificationPopup(herald);
    EXPECT_EQ(Shown(), "");
    EXPECT_TRUE(log.Contains("Popup is already in progress"));
    herald->isShowing = false;
    service->ShowPolicyChangeNotificationPopup(herald);
    EXPECT_TRUE(herald->isShowing);
    // While the herald is up, the usual notice may not come either.
    EXPECT_FALSE(service->CanShowPolicyChangeNotificationPopup(PolicyChange::TermsOfService));
    herald->OnRequestClickPolicyLink.Raise();
    // "PrivacyPolicy" has 13 letters; the ending of the file is left out of the comparison.
    EXPECT_EQ(opened.substr(0, 13), "PrivacyPolicy");
    // Put in line behind the notice, to show that Close lets the next dialog come up.
    Dialogs()->Add({DialogType::Success});
    Press(Engine::Key::Escape);
    EXPECT_EQ(Shown(), "Success") << "it waited behind";
    EXPECT_FALSE(herald->isShowing);
    // The service gives up both of its subscriptions when the herald closes. Otherwise a second
    // showing would be answered twice.
    EXPECT_FALSE(herald->OnRequestClose.HasListeners() || herald->OnRequestClickPolicyLink.HasListeners());
    // The clock was set to midnight UTC on 29 January 2024, which is 1706486400 in Unix seconds.
    EXPECT_EQ(Db().GetLong("herald_closed"), 1706486400);
    service->ShowPolicyChangeNotificationPopup(herald);
    EXPECT_FALSE(herald->isShowing);
}

TEST_F(ComplianceServiceTest, QuestionsCanWaitBehindOthersAndBehindCalls) {
    Start("en_US");
    ComplianceDialogController& dialogs = *Dialogs();
    std::string heard;
    const auto completed = dialogs.OnQueueCompleted.Subscribe(nullptr, [&] { heard += "completed "; });
    // The notice that is up goes to the front of the line, so hiding it brings it up again instead
    // of the entries added after it.
    dialogs.PutCurrentIntoQueue();
    // An entry with a callback is not shown by itself: when its turn comes, the callback runs and
    // the line stops there until Dequeue.
    dialogs.Add({.type = DialogType::Success, .callback = [&](auto&) { heard += "called "; }});
    dialogs.Add({DialogType::AgeGateAgeCollection, {.ageOptions = {"13-17", "18-34"}, .ageOptionSelected = "18-34"}});
    dialogs.HideDialog();
    EXPECT_EQ(Shown(), "Notice");
    EXPECT_EQ(dialogs.GetDialog(DialogType::Notice).Object().alpha, 1);  // the game doesn't flash up between them
    dialogs.HideDialog();
    // "completed" is missing, because the age question is still waiting.
    EXPECT_EQ(Shown() + heard, "called ");
    // Without age options there is nothing to choose, and the request is refused before anything
    // is shown.
    EXPECT_THROW(dialogs.ShowDialog({DialogType::AgeGateAgeCollection}), Engine::InvalidArgument);
    EXPECT_EQ(Shown(), "");
    // Now the age question comes with 18-34 already chosen, so Enter alone can answer it.
    dialogs.Dequeue();
    const auto answered = dialogs.OnAgeCollectionResult.Subscribe(nullptr, [&](auto& age) { heard += age; });
    Press(Engine::Key::Enter);
    // "called " has 7 characters and the age 5, so 12 are compared. What follows the answer is not
    // pinned here.
    EXPECT_EQ(heard.substr(0, 12), "called 18-34");
}

TEST_F(ComplianceServiceTest, LinksOpenTheTextsThatComeWithTheGame) {
    Start("en_US");
    for (const char* page : {"TermsOfService.html", "PrivacyPolicy.html"}) {
        // Tab reaches the links of the notice in their order in the text, first the terms and then
        // the privacy policy, and Enter opens the marked one.
        Press(Engine::Key::Tab);
        Press(Engine::Key::Enter);
        EXPECT_EQ(opened, page);
    }
    opened.clear();
    RunFrames(30);
    FollowLink("noticeBody", {0, -100});  // as if the text could be moved
    // The finger was lifted over the link but had come from elsewhere. That counts as an attempt
    // to scroll, not as a tap.
    EXPECT_EQ(opened, "");
    FollowLink("noticeBody");
    EXPECT_EQ(opened, "TermsOfService.html");
    EXPECT_EQ(Shown(), "Notice");

    Translator::SwitchTranslationViaSystemLanguage("Japanese");  // as the dialogs do
    // Names that are not known exactly, down to the capital letter, leave the last language in
    // force.
    for (const char* unknown : {"english", "en", ""}) Translator::SwitchTranslationViaSystemLanguage(unknown);
    EXPECT_EQ(Translator::PageFile("TermsOfService"), "Privacy/Pages/Japanese/TermsOfService.html");
    Translator::SwitchTranslationViaSystemLanguage("Portuguese");
    // Portuguese is accepted as a language but has no pages of its own, so the English ones are
    // opened.
    EXPECT_EQ(Translator::PageFile("TermsOfService"), "Privacy/Pages/English/TermsOfService.html");
}

// The hashes are those of a real server with this secret; the local one would share our mistakes.
TEST_F(ComplianceServiceTest, RequestsAndRepliesAreProved) {
    Start("en_US");
    std::string reply;
    // Takes the place of the fixture's Answer for this origin, so each request gets exactly the
    // prepared reply, and only the body is noted.
    Engine::LocalServers::Add(ZazaVediv::LocalBackend::kOrigin, [&](const Engine::HttpRequest& request) {
        requests.push_back(request.body);
        return Engine::HttpReply{.status = 200, .body = reply};
    });
    // Overwrites the secret of the context, since the expected hashes were made with this one.
    Context::GetInstance().PutData("GDPRClientService", "HashSecretCode", "0123456789abcdef0123456789abcdef", true);
    ZazaVedivComplianceRestAdapter adapter;
    // Hides the member of the same name, so that events of the program do not mix with the results
    // of these requests.
    std::string outcome;
    const auto send = [&](const auto& operation) {
        // All fields have fixed values, the time included, because the expected header is made
        // from them. A change to one of them needs a new hash.
        ComplianceRequest request;
        request.appId = "app-1";
        request.appVersion = "1.2.3";
        request.language = "English";
        request.platform = "android";
        request.requestTimestamp = kStart;
        request.sdkVersion = "4.10.0";
        request.userId = "user-1";
        adapter.Send(
            operation, request, [&](const auto&) { outcome += "ok "; },
            [&](const RestErrorResponse& error) { outcome += std::to_string(error.errorCode) + " "; });
        RunFrames(3);
    };
    reply = R"({"status":"ok","responseTimestamp":1700000005,"userdata":{"appId":"app-1","appVersion":"1.2.3",)"
            R"("language":"English","platform":"android","sdkVersion":"4.10.0","userId":"user-1"},)"
            R"("header":"MjM4YmQ4YzYzNWUxYzAzNDQ1YmI0Y2UwNjEzMzJiMWY="})";
    send(ComplianceOperations::AcceptToS);
    EXPECT_NE(requests.back().find(R"("header":"ZmU5MTE5N2I3NzgxNDg2Y2UzMjY2Zjc0MDNmYmMwNmM=")"), std::string::npos);
    EXPECT_NE(requests.back().find(R"("segments":null)"), std::string::npos);
    const std::string whole = reply;
    // Each pass takes one field out of a reply that was just accepted and leaves its header as it
    // was. Both have to fail with 10000.
    for (const char* part : {R"("status":"ok",)", R"("sdkVersion":"4.10.0",)"}) {
        reply = Engine::Text::Replace(whole, part, "");
        send(ComplianceOperations::AcceptToS);
    }
    // Another kind of reply, with a version in place of the user data, so its header is made from
    // other fields.
    reply = R"({"status":"ok","responseTimestamp":7,"version":"1706400000",)"
            R"("header":"YmQwMDZkOTkwNTJmYjc2NWRiYzQ1MjZhNTg4NTc2ZGE="})";
    send(ComplianceOperations::GetLastAmendedLegal);
    EXPECT_EQ(outcome, "ok 10000 10000 ok ");
}

TEST_F(ComplianceServiceTest, TheDialogsLieWhereTheConfigurationWantsThem) {
    Start("en_US");
    // The default is the greatest value of a 16-bit number, so the dialogs lie above everything
    // else.
    EXPECT_EQ(Dialogs()->Object().sortingOrder, 32767);
    // The order is read when a controller is made, so each value needs a new one.
    const auto orderFor = [](AnyValue value) {
        Context::GetInstance().PutData("GDPRClientService", "UiCanvasSortingOrder", std::move(value), true);
        return ComplianceDialogController::Create().Object().sortingOrder;
    };
    EXPECT_EQ(orderFor(int16_t{100}), 100);
    // The value has to be stored as a 16-bit number. A plain int is not converted, even if it
    // would fit: the default holds, and the log tells why.
    EXPECT_EQ(orderFor(100), 32767);
    EXPECT_TRUE(log.Contains("not in data type short"));
}

TEST_F(ComplianceServiceTest, EveryButtonSounds) {
    int taps = 0;
    // Set before Start, so that the dialogs find it from their first button on. It refers to a
    // local variable and is therefore taken back at the end.
    ComplianceDialogController::playTap = [&] { ++taps; };
    Start("en_GB");
    for (const char* button : {"acceptButton", "18-34", "ageCollectionButtonContinue", "denyButton"}) Tap(button);
    EXPECT_EQ(taps, 4);
    ComplianceDialogController::playTap = nullptr;
}

// Nobody has to find out that there is more to read before he answers.
TEST_F(ComplianceServiceTest, QuestionsAreSeenWhole) {
    Start("en_US");
    ComplianceDialogController& dialogs = *Dialogs();
    Tap("acceptButton");
    // The questions whose texts vary with the request, each in the forms that a player can meet,
    // together with the name of the object that holds the text.
    const struct {
        const char* text;
        DialogRequest request;
    } questions[] = {
        {"noticeBody", {DialogType::Notice, {.isLegalAmendedSinceClientAccepts = true}}},
        {"noticeBody", {DialogType::Notice, {.existingPlayerFirstTimeAfterTarvo = true}}},
        {"consentBody", {DialogType::GDPRConsent, {.showWithAllowDeny = true}}},
        {"ccpaConsentBody", {DialogType::CCPAConsent}},
        {"ccpaConsentBody", {DialogType::CCPAConsent, {.ccpaConsentStatus = ConsentStatus::Deny}}},
    };
    for (const std::string& language : Engine::Localisation::Languages()) {
        Engine::Localisation::SetLanguage(language);
        for (const auto& question : questions) {
            dialogs.ShowDialog(question.request);
            // The text gets its size for the new language while frames run, so it is measured
            // after two of them.
            RunFrames(2);
            const Engine::SceneObject& text = *Find(question.text);
            // A text higher than its parent would have to be scrolled. The 0.1 allows for
            // rounding.
            EXPECT_LE(text.Size().y, text.Parent()->Size().y + 0.1f) << language << ": " << question.text;
            dialogs.HideDialog(false, true);
        }
    }
}

TEST_F(ComplianceServiceTest, TheServerMaySendOtherTexts) {
    Start("de_DE");
    // Built here from the loaded services, because these two requests are sent directly and not by
    // way of a dialog.
    ComplianceReports reports(Db(), ServiceLocator::Instance().GetService<IUserService>(),
                              ServiceLocator::Instance().GetService<IHBRLCoreComplianceService>());
    std::string title, all;
    // A reply with an error makes the test fail at once, instead of leaving an empty text to
    // puzzle over.
    const auto fail = [](const RestErrorResponse& error) { ADD_FAILURE() << error.errorMessage; };
    auto request = reports.Make<TextRequest>();
    request.textKey = "Notice_Title";
    reports.Send(
        ComplianceOperations::GetText, request, [&](const TextResponse& reply) { title = reply.textValue; }, fail);
    reports.Send(
        ComplianceOperations::GetLanguageContent, reports.Make<LanguageContentRequest>(),
        [&](const LanguageContentResponse& reply) { all = reply.languageText.text; }, fail);
    // Both replies come during these frames; title and all are empty before.
    RunFrames(5);
    EXPECT_EQ(title, "Hinweis");
    // The reply holds just the inner object, while the translator expects it under "languageText".
    Translator::SetTranslationsFromJson("{\"languageText\":" + all + "}");
    EXPECT_EQ(Translator::GetPhrase("Notice_Title"), "Hinweis");

    Translator::SetTranslationsFromJson(R"({"languageText":{"language":"French","Notice_Title":"Bonjour","Odd":"?"}})");
    // The sent text replaces that one phrase. The rest still comes from the French texts of the
    // game, so the second part is ACCEPTER.
    EXPECT_EQ(Translator::GetPhrase("Notice_Title") + Translator::GetPhrase("Notice_Accept"), "BonjourACCEPTER");
    EXPECT_TRUE(log.Contains("Odd"));
    // A phrase that nobody knows shows its own key in braces, with the arguments if there are
    // some, and does not throw. A key sent by the server is not added when the game does not have
    // it.
    EXPECT_EQ(Translator::GetPhrase("Odd") + Translator::GetPhrase("Odd", "a", "b"), "{Odd}{Odd with ARGS: [ a, b ]}");
    EXPECT_ANY_THROW(Translator::SetTranslationsFromJson("{}"));
}

TEST(ComplianceTest, KnowsWhoLivesInEurope) {
    // The country decides, in capitals or not, so "en_de" counts. Great Britain and Switzerland
    // are treated like the others.
    for (const char* locale : {"de_DE", "en_de", "EN_gb", "fr_CH"}) {
        EXPECT_TRUE(ComplianceService::IsEEAUser(locale)) << locale;
    }
    // These have no country, an empty one, one elsewhere, or one part too many.
    for (const char* locale : {"en", "de_", "en_US", "pt_br_x"}) {
        EXPECT_FALSE(ComplianceService::IsEEAUser(locale)) << locale;
    }
}

TEST(ComplianceTest, KnowsAnAddressWhenItSeesOne) {
    // Signs before the @, several parts behind it, long endings and letters beyond ASCII are all
    // accepted.
    for (const char* text :
         {"a@b.de", "first.last-1+game@mail.example.info", "o'hara@b.museum", "müller@grün.example.com"}) {
        EXPECT_TRUE(ShowMyDataDialog::IsEmail(text)) << text;
    }
    for (const char* text : {"", "a", "@b.de", "a@b", "a@b.d", "a@.de", "a b@c.de", "a@b@c.de"}) {
        EXPECT_FALSE(ShowMyDataDialog::IsEmail(text)) << text;
    }
}

TEST(ComplianceTest, TheFirstQuestionQuotesItsButtons) {
    // Goes through the phrase files of all languages, so a button that is renamed in one of them
    // has to be renamed in the question, too. A missing key makes at throw, which fails the test
    // as well.
    for (const std::string& file : Engine::Assets::List("Privacy/Phrases")) {
        const Engine::Terms terms = Engine::ReadTerms(file);
        for (const char* button : {"Consent_Accept", "Consent_Deny"}) {
            EXPECT_NE(terms.at("Consent_Body").find(terms.at(button)), std::string::npos) << file;
        }
    }
}
