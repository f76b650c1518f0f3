/*
 * Brings up the framework, then the game's services, and links the framework's A/B tests and data
 * deletion to the stored data. StartServices keeps the caller's function and starts KGApp; when
 * that is complete, InitKGAppCallback loads the services in order and calls the function. Tests
 * are handled beside this: OnABRegisterSuccess writes their variables into the stored data and
 * keeps a record of them, by which ForgetABTests later finds what to remove.
 */
#include "Game/Services/StartServices.h"

#include <algorithm>
#include <map>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Folders.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Framework/Core/ContextInitializerArray.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/Advertising/AdvertisingService.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Attribution/AttributionService.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Framework/Services/CrashReporter/CrashReporterService.h"
#include "Framework/Services/Persistence/StoredRecord.h"
#include "Framework/Services/ServerTime/ServerTime.h"
#include "Framework/Services/SocialNetwork/FacebookService.h"
#include "Framework/Services/StoreSystem/IAPStoreServiceAdapter.h"
#include "Framework/Services/StoreSystem/PurchaseHandlerService.h"
#include "Framework/Services/StoreSystem/StoreService.h"
#include "Framework/Services/User/IUserService.h"
#include "Framework/Start/KGApp.h"
#include "Framework/Start/KGAppConfig.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/Variants.h"
#include "Game/Services/AdService.h"
#include "Game/Services/AudioProvider.h"
#include "Game/Services/ChestService.h"
#include "Game/Services/ContextInitializer.h"
#include "Game/Services/NotificationProvider.h"
#include "Game/Services/OfferProvider.h"
#include "Game/Services/ReviewRequestService.h"
#include "Game/Services/StoreConfig.h"
#include "Game/Services/StoreManager.h"

namespace ZazaVediv::Plonko {

using namespace Framework;

namespace {

std::function<void()> callback;
bool haveStarted = false;

// The questions before the game make sounds already.
IMusicAudio& Audio() { return ServiceUtils::LoadDependency<IMusicAudio, AudioProvider>(); }

// Runs when the framework is complete. The crash reporter is loaded in the first batch, ahead of
// the services in the later one.
void InitKGAppCallback() {
    ServiceLocator& locator = ServiceLocator::Instance();
    locator.LoadServices(ServiceBatch()
                             .Add<ICrashReporterService>(std::make_shared<CrashReporterService>())
                             .Add<IFacebookService>(std::make_shared<FacebookService>()));
    locator.GetService<IFacebookService>().Initialize();
    Audio();
    // Some of these lean on each other: StoreManager subscribes to IStore when it starts, and
    // NotificationProvider asks ChestService when the player leaves.
    locator.LoadServices(ServiceBatch()
                             .Add<IAttributionService>(std::make_shared<AttributionService>())
                             .Add<INotification>(std::make_shared<NotificationProvider>())
                             .Add<IStoreService>(std::make_shared<StoreService>())
                             .Add<IPurchaseHandlerService>(std::make_shared<PurchaseHandlerService>())
                             .Add<IStore>(std::make_shared<IAPStoreServiceAdapter>(StoreConfig()))
                             .Add<StoreManager>(std::make_shared<StoreManager>())
                             .Add<ServerTime>(std::make_shared<ServerTime>())
                             .Add<ChestService>(std::make_shared<ChestService>())
                             .Add<IAdvertisingService>(std::make_shared<AdvertisingService>())
                             .Add<IAdProvider>(std::make_shared<AdService>())
                             .Add<IReviewRequestService>(std::make_shared<ReviewRequestService>())
                             .Add<OfferProvider>(std::make_shared<OfferProvider>()));
    // An exception let through here would skip the rest, and the game would never be told that its
    // services are there.
    Engine::Guarded("report of the session",
                    [] { GameServices::GetAttributionService().SendEvent(AttributionEvent::SessionCount); });
    // From here on leaving the game schedules reminders; the services they ask are loaded by now.
    GameServices::GetNotifications().Init();
    // Set before the call, so that HaveServicesStarted is true inside it. The exchange empties
    // callback first, so that it runs once even if this function is entered again.
    haveStarted = true;
    if (callback) std::exchange(callback, nullptr)();
}

constexpr const char* kVariables = "abtestvariables";  // what tests have written, by name
using Variables = std::map<std::string, std::string>;

// Stores the variables of the player's A/B test under the names where the game's features look for them. The names come
// from the server; one under which the game keeps something else is refused.
void OnABRegisterSuccess(const ABTestInstanceData& test) {
    IPersistencyService& db = GameServices::GetDB();
    auto variables = StoredRecord::Load<Variables>(db, kVariables);
    // What the game has written over since is its own by now.
    const auto isFree = [&](const std::string& name) {
        const auto written = variables.find(name);
        // Free is a name of kVariants, one not in use yet, or one that still holds what a test
        // wrote. If a test stored "b" and the game has since put "c" there, the name is refused
        // unless it is in kVariants.
        return std::ranges::count(kVariants, name) > 0 || !db.HasKey(name) ||
               (written != variables.end() && db.GetString(name) == written->second);
    };
    for (const auto& [name, value] : test.VariantDataAsDict()) {
        const bool isName = name.find_first_of("|\n") == name.npos && !name.empty();
        if (!isName || !isFree(name)) {
            Engine::Log::Error("The test {0} may not change what is stored as \"{1}\".", test.testKey, name);
            continue;
        }
        Engine::Log::Plain("Key:{0}Value:{1}", name, value);
        // Recorded beside those of earlier tests, so that ForgetABTests finds these as well.
        variables[name] = value;
        db.SetString(name, value, true);
    }
    db.SetString(kVariables, Engine::ToJson(variables), true);
    db.SetString("abtestkey", test.testKey, true);
    db.SetString("abtestvariantkey", test.variantKey, true);
}

// What the game has written over since stays here, too.
void ForgetABTests() {
    IPersistencyService& db = GameServices::GetDB();
    for (const auto& [name, value] : StoredRecord::Load<Variables>(db, kVariables)) {
        if (db.GetString(name) == value) db.Remove(name);
    }
    // The record goes last, as the loop needs it to tell a test's values from the game's.
    for (const char* key : {kVariables, "abtestkey", "abtestvariantkey"}) db.Remove(key);
}

}  // namespace

void StartServices(std::function<void()> whenStarted) {
    callback = std::move(whenStarted);
    // Subscribed before Init, so that the completion cannot be missed.
    KGApp::OnInitCompleted.Subscribe(nullptr, InitKGAppCallback).Keep();
    // Looks up the audio at each tap, so nothing is loaded at this point.
    ComplianceDialogController::playTap = [] { Audio().PlayEffect("uitap"); };
    using Initializers = std::vector<std::shared_ptr<IContextInitializer>>;
    // A failed registration and leaving a test change nothing that is stored; among the test
    // callbacks only onABTestsForgottenCallback removes variables.
    KGApp::Init({.kgAppId = ServiceKeys::Get().applicationId,
                 .onABTestRegisterSuccessCallback = OnABRegisterSuccess,
                 .onABTestRegisterFailCallback = [](const ABTestErrorArgs&) {},
                 .onABTestExitTestCallback = [](const ABTestInstanceData&) {},
                 .onABTestBootFlowCompletedCallback = [] {},
                 .onABTestsForgottenCallback = ForgetABTests,
                 .onDeleteDataFromDeviceCallback = DeleteAllDataFromDevice,
                 .contextInitializer = std::make_shared<ContextInitializerArray>(Initializers{
                     std::make_shared<HBRLAttributionContextInitializer>(), std::make_shared<ContextInitializer>()})});
}

bool HaveServicesStarted() { return haveStarted; }

std::string DeleteAllDataFromDevice() {
    // Callable before the services are loaded, so the analytics are asked only if they are there.
    if (ServiceLocator::Instance().HasService<IAnalyticsService>()) GameServices::GetAnalytics().DestroyAnalyticsData();
    CrashReporterService::RemoveReports();
    GameServices::GetDB().DeleteAll();
    // Comes before the folder is deleted; otherwise a later write could bring the stored data back
    // into it.
    Engine::PreferenceStore::Instance().StopKeeping();
    return Engine::Folders::DeleteData() ? "" : Engine::Folders::Data();
}

}  // namespace ZazaVediv::Plonko
