/*
 * Starts the ads SDK and keeps the ads, one for each pair of type and slot. The constructor
 * installs the receiver of the SDK's messages, which reach listeners through OnSDKInitialized,
 * OnCreditValidated and OnAdMoment. NativeBridge::Load has to come before the constructor, because
 * the native user context and options are constructed there once and stay empty without an SDK.
 * Settings made before Start are kept, and Start tells them to the SDK again.
 */
#include "Ads/Engine/QADEManager.h"

#include <algorithm>
#include <array>

#include "Ads/Engine/Logger.h"
#include "Ads/Engine/NativeAd.h"
#include "Ads/Engine/NativeBridge.h"
#include "Ads/Engine/NativeMessages.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Ref.h"
#include "Engine/Platform/Product.h"

namespace Tarvo::Ads {
namespace {

QADEManager* instance = nullptr;

constexpr const char* kConfig = "com.tarvo.sdk.mobileads.config.";
// In the order of the options.
constexpr const char* kOptionMethods[] = {"setDevelopmentModeEnabled", "setContinueLoadingEnabled",
                                          "setNetworksTestModeEnabled", "setStandInAdLoadEnabled"};
constexpr const char* kValidationError = "Validation Error";
// Too many, forged, too late, paid already: the SDK would only ask again.
constexpr std::array kFinalErrors = {"40961", "40962", "40963", "40964"};

// How the log speaks of the ads, by type.
constexpr const char* kLogNames[] = {"Banner Ad",           "Interstitial Ad",
                                     "CreatePrestitialAd",  "QADE: method=CreateRewardedAdIfNotExists msg=Rewarded Ad",
                                     "CustomContentLoader", "DAP"};
const char* LogNameOf(AdType type) { return Engine::RowOf(kLogNames, type); }

// What is missing for a start.
std::string ValidateParameters(const SdkStart& start) {
    // Collects everything that is missing instead of stopping at the first; an empty result lets
    // the start go on. An empty product name or player ID is no error.
    std::string error;
    if (start.appId.empty()) error += "Empty appID ";
    if (start.appVersion.empty()) error += "Empty appVersion ";
    if (start.clientId <= 0) {
        error += (error.empty() ? "I" : "and i") + std::string("not valid clientId: ") + std::to_string(start.clientId);
    }
    return error;
}

}  // namespace

QADEManager::QADEManager() : _clientOptions(NativeBridge::Construct(std::string(kConfig) + "ClientConfigOptions")) {
    // Thrown before anything is registered. The destructor does not run for an object whose
    // constructor throws, so the first manager keeps its place and its receiver.
    if (instance) throw Engine::InvalidOperation("Another instance of QADEManager already exists.");
    instance = this;
    NativeBridge::SetReceiver(DeliverNativeMessage);
    const auto ready = [this](AdsRunner::SDK sdk, const std::string& message) {
        // Set before the event, so that listeners who call Pause or ask IsInitialized already find
        // it true.
        _isInitialized = true;
        OnSDKInitialized.Raise(sdk, message);
    };
    AdsRunner::MediatorSdkInitializationFinished.Subscribe(this, ready).Keep();
    // What an impression brought is kept only while somebody listens.
    AdsRunner::DidTrackImpressionData.Subscribe(this, [](const AdImpressionData&) {}).Keep();
    Credit::CreditAvailable.Subscribe(this, [this](const Credit& credit) { ValidateCredit(credit); }).Keep();
}

QADEManager::~QADEManager() {
    instance = nullptr;
    NativeBridge::SetReceiver(nullptr);
}

QADEManager* QADEManager::Instance() { return instance; }

void QADEManager::SetEnvironment(AdsRunner::QAPEnvironment environment) {
    _environment = environment;
    AdsRunner::SetEnvironment(environment);
}

void QADEManager::SetDefaultMediator(AdsRunner::Mediator mediator) {
    _defaultMediator = mediator;
    AdsRunner::SetDefaultMediator(mediator);
}

void QADEManager::SetOption(ClientOption option, bool enabled) {
    _options.at(static_cast<size_t>(option)) = enabled;
    TellOption(option);
}

void QADEManager::TellOption(ClientOption option) {
    const bool enabled = _options.at(static_cast<size_t>(option));
    NativeBridge::Call(_clientOptions, Engine::RowOf(kOptionMethods, option), {enabled});
}

OMXContext& QADEManager::Experiments() {
    // Made at first use, by a caller or by Start, and kept from then on, so the reference holds as
    // long as the manager.
    if (!_experiments) _experiments.emplace();
    return *_experiments;
}

void QADEManager::Start(const SdkStart& start) {
    if (const std::string error = ValidateParameters(start); !error.empty()) {
        Engine::Log::Error("InitializeSDKWithQadeContext error: {0}", error);
        _isInitialized = false;
        // Raised inside the call, before the SDK is told anything of this start; another Start can
        // follow.
        return OnSDKInitialized.Raise(AdsRunner::SDK::unknown, error);
    }
    const std::string engineVersion = Engine::Product::Instance().version;  // it is a part of the program
    // An empty ID would clear one that was set through User() before, as SetPlayerId turns empty
    // text into null.
    if (!start.playerId.empty()) _user.SetPlayerId(start.playerId);
    OMXContext& experiments = Experiments();
    experiments.AddAttribute("name", start.productName);
    experiments.AddAttribute("version", start.appVersion);
    experiments.AddAttribute("engine_version", engineVersion);

    for (size_t option = 0; option < _options.size(); ++option) TellOption(static_cast<ClientOption>(option));
    AdsRunner::SetEnvironment(_environment);
    AdsRunner::SetDefaultMediator(_defaultMediator);
    _user.AddCustomTargetingParameter("client.engineVersion", AdsRunner::EngineSdkVersion);
    const NativeHandle context = NativeBridge::Construct(std::string(kConfig) + "QadeContext",
                                                         {_user.Handle(), NativeHandle(), experiments.Handle()});
    const NativeValue authorisation = NativeBridge::CallStatic("getSharedInstance", {start.appId});
    // Readiness is not known on return: _isInitialized becomes true only when
    // MediatorSdkInitializationFinished is raised.
    NativeBridge::CallStatic("start", {context, authorisation, start.appId, start.clientId, _clientOptions,
                                       engineVersion, start.appVersion});
    Engine::Log::Plain("QADE SDK version: {0}", AdsRunner::Version());
}

void QADEManager::Pause() {
    // A call before the SDK is ready is dropped, not made up for later.
    if (_isInitialized) AdsRunner::Pause();
}

void QADEManager::Resume() {
    if (_isInitialized) AdsRunner::Resume();
}

NativeAd* QADEManager::Find(AdType type, const std::string& slot) const {
    const auto found = _ads.find({type, slot});
    return found == _ads.end() ? nullptr : found->second.get();
}

// Surface and size count only when the ad is made: a second call for the same type and slot
// returns the first ad and ignores them. The pointer does not own the ad; do not keep it beyond
// Destroy.
NativeAd* QADEManager::Create(AdType type, const std::string& slot, const std::string& surfaceName,
                              const AdSize& largest) {
    if (slot.empty()) {
        Logger::LogWarning(std::string(LogNameOf(type)) + ": null or empty Ad Slot.");
        return nullptr;
    }
    std::shared_ptr<NativeAd>& ad = _ads[{type, slot}];
    if (!ad) {
        ad = NativeAd::Create(type, slot, surfaceName, largest);
        // A reference to the ad is enough, since the handler lives in that ad's own event; a
        // shared pointer captured here would let the ad keep itself alive.
        const auto tell = [this, &told = *ad](AdMoment moment, const AdEventArgs& args) {
            OnAdMoment.Raise(told, moment, args);
        };
        ad->onMoment.Subscribe(this, tell).Keep();
    }
    return ad.get();
}

void QADEManager::Precache(AdType type, const std::string& slot) {
    // An ad made here has no surface name, so a dynamic placement has to be made with Create
    // first.
    if (NativeAd* ad = Create(type, slot)) ad->Precache();
}

bool QADEManager::IsAvailable(AdType type, const std::string& slot) const {
    const NativeAd* ad = Find(type, slot);
    return ad && ad->IsAvailable();
}

void QADEManager::Show(AdType type, const std::string& slot, const std::string& surfaceName) {
    // Only logs; the ad is shown all the same.
    if (surfaceName.empty() && (type == AdType::InterstitialAd || type == AdType::RewardedAd)) {
        Engine::Log::Plain(
            "QADE: method=Show{0} msg=Empty surfaceName passed. You should be passing a non-empty surfaceName.",
            Engine::EnumName(type));
    }
    if (NativeAd* ad = Create(type, slot, surfaceName)) ad->Show(surfaceName);
}

void QADEManager::SetPlace(AdType type, const std::string& slot, const BannerRectangle& place) {
    if (NativeAd* ad = Find(type, slot)) ad->SetPlace(place);
    else Engine::Log::Error("{0} for {1} not available", LogNameOf(type), slot);
}

void QADEManager::Hide(AdType type, const std::string& slot) {
    if (NativeAd* ad = Find(type, slot)) ad->Hide();
}

void QADEManager::Destroy(AdType type, const std::string& slot) {
    const auto found = _ads.find({type, slot});
    if (found == _ads.end()) return;
    // Disposed explicitly, because others may still hold the ad, as the delivery of its own
    // message does while a listener calls Destroy. The native ad goes now, the C++ object when the
    // last holder lets go.
    found->second->Dispose();
    _ads.erase(found);
}

void QADEManager::ValidateCredit(const Credit& credit) {
    // The answer may come after the manager is gone; self then reads as false. The callbacks copy
    // the credit, so they do not depend on the caller's.
    const Engine::Ref<QADEManager> self(this);
    const auto success = [self, credit](const Reward* reward) {
        if (!self) return;
        // Success without a reward counts as a failure: listeners get the error text, and the
        // credit is not reported as granted.
        if (reward) credit.NotifyGranted();
        self->OnCreditValidated.Raise(
            {credit.slotName, credit.surfaceName, reward ? *reward : Reward(), reward ? "" : kValidationError});
    };
    const auto failure = [self, credit](const std::string& errorCode, const std::string&) {
        Engine::Log::Plain("QADE: method=CreditAvailable msg=ValidationFailure impressionId={0} errorCode={1}",
                           credit.impressionId, errorCode);
        // Stands before the check of self, so a final error is settled even without a manager.
        // With "40963" the credit is reported as granted although listeners get an error; with a
        // code outside the list they get only the error.
        if (std::ranges::find(kFinalErrors, errorCode) != kFinalErrors.end()) credit.NotifyGranted();
        if (self) self->OnCreditValidated.Raise({credit.slotName, credit.surfaceName, {}, kValidationError});
    };
    credit.Validate(success, failure);
}

}  // namespace Tarvo::Ads
