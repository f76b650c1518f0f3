/*
 * Brings the ads engine up in stages and then stands between it and the game. Awake reads the
 * configuration and builds the slots and reports; Start creates the manager, asks for the player's
 * id, synchronises consent and starts the SDK, going from step to step by callbacks. CanUse and
 * FindSlot decide whether a type can be used, which needs that start to have succeeded, while
 * events from the engine come back through HandleMoment. The manager pointer is null before Start
 * and after Destroy, so steps that may run late test it.
 */
#include "Framework/Services/Advertising/AdvertisingService.h"

#include <utility>

#include "Ads/Engine/NativeAd.h"
#include "Ads/Engine/QADEManager.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Ref.h"
#include "Engine/Core/Text.h"
#include "Engine/Platform/Product.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/Information/DeviceInfo.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Advertising/AdTestContextInitializer.h"
#include "Framework/Services/Advertising/BreadcrumbRecorder.h"
#include "Framework/Services/SocialNetwork/IFacebookService.h"

namespace ZazaVediv::Framework {

using Engine::EnumName;
using Engine::Text::Format;
using Tarvo::Ads::AdsRunner;
using Tarvo::Ads::QADEManager;

namespace {

constexpr int kClientIdPhone = 3, kClientIdTablet = 13;

}  // namespace

AdvertisingService::AdvertisingService(bool isAdhoc) : _isAdhoc(isAdhoc) {}
AdvertisingService::~AdvertisingService() = default;

// Has to run before Start and before Slots() or Reports() is called, since both dereference
// optionals that are filled here. The test initializer goes first because Fetch copies the
// configuration, and later changes to it would not be seen.
void AdvertisingService::Awake() {
    if (_isAdhoc) AdTestContextInitializer().Initialize();
    _context = AdsContext::Fetch();
    _slots.emplace(_context);
    _reports.emplace(*_analyticsService);
    ReportSlots(_slots->live, false);
    if (_isAdhoc) ReportSlots(_slots->test, true);
}

void AdvertisingService::ReportSlots(const AdSlotRepository& slots, bool isTestMode) const {
    using enum AdType;
    for (const AdType type : {BannerAd, InterstitialAd, PrestitialAd, RewardedAd, CustomContent}) {
        if (slots.GetCount(type) > 0) {
            Log().Debug("'{0}' context has {1} AdSlot declared for AdType '{2}'. (TestMode={3})", AdsContext::kName,
                        slots.GetCount(type), EnumName(type), isTestMode);
        } else {
            Log().Info("'{0}' context has no AdSlots for AdType '{1}'. (TestMode={2})", AdsContext::kName,
                       EnumName(type), isTestMode);
        }
    }
}

void AdvertisingService::Start() {
    // Without the keys no manager is created, so IsInitialized stays false and CanUse refuses
    // every type.
    if (!_context.missing.empty()) {
        const std::string keys = Engine::Text::Join(_context.missing, ", ");
        Log().Error("Following fields are mandatory that should be provided via Context: {0}", keys);
        Log().Error("ATTENTION: ADVERTISING SERVICE CANNOT WORK DUE TO ERROR MESSAGE(S) ABOVE!");
        return BreadcrumbRecorder::Log("Ads config validation has failed: " + keys);
    }
    BreadcrumbRecorder::Log("Ads config validation success.");
    BreadcrumbRecorder::Log("Ads initialization begin.");
    SetUpManager();
    // The id may arrive after this service is gone, so the callbacks hold a Ref and test it
    // instead of capturing this.
    const Engine::Ref<AdvertisingService> self(this);
    const auto onSuccess = [self](const std::string& qid) {
        if (self) self->StartWith(qid);
    };
    // With no id there is nobody to synchronise consent for, so that step is skipped and the SDK
    // gets an empty player id.
    const auto onError = [self] {
        if (!self) return;
        BreadcrumbRecorder::Log("Ads initialization continues with no ID.");
        self->StartSdk({});
    };
    _qidService->Get(onSuccess, onError);
}

void AdvertisingService::Destroy() { _manager.reset(); }

// Options are set and events subscribed before StartSdk runs, so the first answer finds its
// handlers in place.
void AdvertisingService::SetUpManager() {
    _manager = std::make_unique<QADEManager>();
    if (_isAdhoc) _manager->SetOption(QADEManager::ClientOption::DevelopmentModeEnabled, true);
    _manager->SetOption(QADEManager::ClientOption::ContinueLoadingI12Enabled, _context.continueLoadingInterstitials);
    if (_context.defaultMediator) _manager->SetDefaultMediator(*_context.defaultMediator);

    // An answer names a single SDK, but listeners are told the state of the whole manager. The
    // game may therefore hear false first and true on a later answer.
    const auto answered = [this](AdsRunner::SDK sdk, const std::string& message) {
        Log().Debug("{0}: {1} ({2})", EnumName(sdk), message, IsInitialized());
        BreadcrumbRecorder::Log(Format("Ads initialization ended with status: {0}", IsInitialized()));
        if (IsInitialized()) FollowFacebookLogin();
        OnSdkInitialized.Raise(IsInitialized());
    };
    _manager->OnSDKInitialized.Subscribe(this, answered).Keep();
    const auto happened = [this](const auto& ad, AdMoment moment, const auto& told) { HandleMoment(ad, moment, told); };
    _manager->OnAdMoment.Subscribe(this, happened).Keep();
    const auto validated = [this](const Tarvo::Ads::CreditEventArgs& args) {
        BreadcrumbRecorder::Log(Format("Rewarded Credit {0}, SurfaceName={1}",
                                       args.errorMessage.empty() ? "Success" : "Failed", args.surfaceName));
        _rewardedAd.OnCreditValidated.Raise(args);
    };
    _manager->OnCreditValidated.Subscribe(this, validated).Keep();
}

// The SDK's servers look up the player's consent by his id, so it is synchronised before the SDK starts. If that fails
// the SDK starts all the same, and its servers use the last consent that they know.
void AdvertisingService::StartWith(const std::string& playerId) {
    BreadcrumbRecorder::Log("Ads initialization continues with ID.");
    const auto onSynced = [self = Engine::Ref(this), playerId](bool succeeded) {
        if (!self) return;
        BreadcrumbRecorder::Log(
            Format("Ads initialization continues with ID and Synchronization status: {0}.", succeeded));
        self->StartSdk(playerId);
    };
    _complianceService->SetQidAndSyncConsentIfNecessary(playerId, onSynced);
}

void AdvertisingService::StartSdk(const std::string& playerId) {
    if (!_manager) return;  // the service has ended meanwhile
    try {
        _manager->Start({.clientId = DeviceInfo::IsTablet() ? kClientIdTablet : kClientIdPhone,
                         .appId = _context.appId,
                         .appVersion = ApplicationInfo::Version(),
                         .productName = Engine::Product::Instance().name,
                         .playerId = playerId});
        BreadcrumbRecorder::Log("Ads initialization continues with the Context.");
    } catch (const std::exception& error) {
        // The exception ends here and nothing is raised for it, so callers in
        // CreateGuardInitializationZone go on waiting.
        Log().Error("QADE initialization has failed with an exception.", error);
        BreadcrumbRecorder::Log("Ads initialization has failed due to an exception.");
    }
}

void AdvertisingService::FollowFacebookLogin() {
    const auto follow = [self = Engine::Ref(this)](IFacebookService& facebook) {
        if (!self) return;
        // An absent id or token is sent as an empty string, the same value that a logout sends.
        const auto tell = [&facebook, user = self->Targeting()] {
            const auto token = facebook.GetCurrentToken();
            user.SetFacebookInfo(facebook.GetUserId().value_or(""), token ? token->GetTokenString() : "");
        };
        // OnLoggedIn tells of logins from now on; a player who is already logged in has to be
        // reported here.
        if (facebook.IsLoggedIn()) tell();
        self->_loggedIn = facebook.OnLoggedIn.Subscribe(*self, [tell](const auto&) { tell(); });
        self->_loggedOut =
            facebook.OnLoggedOut.Subscribe(*self, [user = self->Targeting()] { user.SetFacebookInfo("", ""); });
    };
    ServiceLocator::Instance().GetServiceAsync<IFacebookService>(follow);
}

bool AdvertisingService::IsInitialized() const { return _manager && _manager->IsInitialized(); }

Tarvo::Ads::UserContext AdvertisingService::Targeting() const {
    return _manager ? _manager->User() : Tarvo::Ads::UserContext();
}

// The order decides which reason is logged, as the first that applies wins. While ads are disabled
// on an initialized SDK, BannerAd gives false and CustomContent gives true.
bool AdvertisingService::CanUse(AdType type) const {
    if (!_context.missing.empty()) {
        Log().Debug("Cannot execute this API due to Context Validation failed.");
    } else if (!IsInitialized()) {
        Log().Warn("AdTypeApi{0} is not ready to use any API. Wait for initialization.", EnumName(type));
    } else if (_isDisabled && type != AdType::CustomContent) {
        Log().Warn("Cannot make any API calls because Ads are currently DISABLED.");
    } else {
        return true;
    }
    return false;
}

// Empty for two reasons: the type cannot be used now, which CanUse has logged, or it has no slot
// in the list in use, which is logged here as an error.
std::optional<std::string> AdvertisingService::FindSlot(AdType type) {
    if (!CanUse(type)) return std::nullopt;
    auto slot = _slots->InUse().Get(type, _context.pickBehavior);
    if (!slot) {
        Log().Error("'{0}' AdType has not slots declared in '{1}' context.", EnumName(type), AdsContext::kName);
    }
    return slot;
}

void AdvertisingService::CreateGuardInitializationZone(Engine::Callback<void(bool)> onContinue) {
    if (IsInitialized()) return onContinue(true);
    // The handler must leave its own subscription, yet the connection exists only once Subscribe
    // has returned; sharing it lets the handler reach it. The first answer ends the wait, even if
    // it is false.
    const auto waiting = std::make_shared<Engine::Connection>();
    *waiting = OnSdkInitialized.Subscribe(this, [waiting, onContinue = std::move(onContinue)](bool success) {
        // OnSdkInitialized can be raised again, and onContinue must run once at most.
        if (!waiting->IsConnected()) return;
        waiting->Leave();
        onContinue(success);
    });
}

std::array<AdTypeApi*, 4> AdvertisingService::ShownTypes() {
    return {&_bannerAd, &_interstitialAd, &_prestitialAd, &_rewardedAd};
}

void AdvertisingService::Disable() {
    if (_isDisabled) return;
    for (AdTypeApi* ads : ShownTypes()) {
        if (_slots->InUse().GetCount(ads->Type()) > 0 && ads->Exists()) ads->Destroy();
    }
    // Set after the loop, because from here on CanUse refuses these types and FindSlot gives no
    // slot for them.
    _isDisabled = true;
}

// An ad that has ended is destroyed before the event is raised, so that a listener can load a new one at once. A banner
// stays. So does the ad on the screen when another one fails to load.
void AdvertisingService::HandleMoment(const Tarvo::Ads::NativeAd& ad, AdMoment moment,
                                      const Tarvo::Ads::AdEventArgs& told) {
    const AdType type = ad.Type();
    // Others may show ads as well, as testers do. Those are not ours.
    if (!_slots->live.Exists(type, ad.SlotName()) && !_slots->test.Exists(type, ad.SlotName())) return;
    const AdEventArgs args{told, AdNews::ErrorMessage(type, moment, told.stage)};
    AdNews::LeaveBreadcrumb(type, moment, args);
    // Custom content is not among these types, so its moments reach the breadcrumb and
    // AdNews::Report but raise no OnMoment here.
    for (AdTypeApi* ads : ShownTypes()) {
        if (ads->Type() != type) continue;
        const bool stays = type == AdType::BannerAd || (moment == AdMoment::FailedToLoad && ads->IsBeingSeen());
        // The ad is named by its own slot, as the slot in use may have changed since it was
        // loaded.
        if (AdNews::IsEnd(moment) && !stays) ads->DestroyAdOf(ad.SlotName());
        ads->OnMoment.Raise(moment, args);
    }
    AdNews::Report(*_reports, type, moment);
}

}  // namespace ZazaVediv::Framework
