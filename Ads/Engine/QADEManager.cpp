#include "Ads/Engine/QADEManager.h"

#include <algorithm>
#include <array>
#include <utility>

#include "Ads/Engine/NativeAd.h"
#include "Ads/Engine/NativeBridge.h"
#include "Ads/Engine/NativeMessages.h"
#include "Engine/Core/Log.h"

namespace Tarvo::Ads::Engine {
namespace {

constexpr const char* kEngineSdkVersion = "11.2.1";
constexpr const char* kConfig = "com.tarvo.sdk.mobileads.config.";
constexpr const char* kValidationError = "Validation Error";
// Too many, forged, too late, paid already: the SDK would only ask again.
constexpr std::array kFinalErrors = {"40961", "40962", "40963", "40964"};

// What is missing for a start.
std::string ValidateParameters(const SdkStart& start) {
    std::string error;
    if (start.appId.empty()) error += "Empty appID ";
    if (start.appVersion.empty()) error += "Empty appVersion ";
    if (start.clientId <= 0) {
        error += (error.empty() ? "I" : "and i") + std::string("not valid clientId: ") + std::to_string(start.clientId);
    }
    return error;
}

}  // namespace

QADEManager::QADEManager() {
    NativeBridge::SetReceiver(
        [this](const std::string& method, const std::string& text) { HandleMessage(method, text); });
    Credit::CreditAvailable.Subscribe(this, [this](const Credit& credit) { ValidateCredit(credit); }).Keep();
}

QADEManager::~QADEManager() { NativeBridge::SetReceiver(nullptr); }

void QADEManager::Start(const SdkStart& start) {
    if (const std::string error = ValidateParameters(start); !error.empty()) {
        ::Engine::Log::Error("InitializeSDKWithQadeContext error: {0}", error);
        _isInitialized = false;
        return OnSDKInitialized.Raise(error);
    }
    const NativeHandle user = NativeBridge::Construct(std::string(kConfig) + "UserContext");
    if (!start.playerId.empty()) NativeBridge::Call(user, "setPlayerId", {start.playerId});
    const NativeHandle experiments = NativeBridge::Construct(std::string(kConfig) + "OMXContext");
    NativeBridge::Call(experiments, "addAttribute", {std::string("name"), start.productName});
    NativeBridge::Call(experiments, "addAttribute", {std::string("version"), start.appVersion});

    const NativeHandle options = NativeBridge::Construct(std::string(kConfig) + "ClientConfigOptions");
    NativeBridge::Call(options, "setDevelopmentModeEnabled", {false});
    NativeBridge::Call(options, "setContinueLoadingEnabled", {start.continueLoadingInterstitials});
    NativeBridge::Call(options, "setNetworksTestModeEnabled", {false});
    NativeBridge::CallStatic("setEnvironment", {std::string("production")});
    NativeBridge::CallStatic("setDefaultMediator", {std::string("gam")});
    NativeBridge::CallStatic("addCustomTargetingParameterToUserContext",
                             {user, std::string("client.engineVersion"), std::string(kEngineSdkVersion)});
    const NativeHandle context =
        NativeBridge::Construct(std::string(kConfig) + "QadeContext", {user, NativeHandle(), experiments});
    NativeBridge::CallStatic("start", {context, start.appId, start.clientId, options, start.appVersion});
}

void QADEManager::HandleMessage(const std::string& method, const std::string& text) {
    if (DeliverNativeMessage(method, text)) return;
    if (method != "OnMediatorSdkInitializationFinished") return;
    const size_t colon = text.find(':');  // behind the name of the mediator
    if (colon == std::string::npos) return;
    _isInitialized = true;
    OnSDKInitialized.Raise(text.substr(colon + 1));
}

NativeAd* QADEManager::Find(AdType type, const std::string& slot) const {
    const auto found = _ads.find({type, slot});
    return found == _ads.end() ? nullptr : found->second.get();
}

NativeAd& QADEManager::GetOrCreate(AdType type, const std::string& slot) {
    std::shared_ptr<NativeAd>& ad = _ads[{type, slot}];
    if (!ad) {
        ad = NativeAd::Create(type, slot);
        const auto tell = [this, &told = *ad](AdMoment moment, const AdEventArgs& args) {
            OnAdMoment.Raise(told, moment, args);
        };
        ad->onMoment.Subscribe(this, tell).Keep();
    }
    return *ad;
}

void QADEManager::Precache(AdType type, const std::string& slot) { GetOrCreate(type, slot).Precache(); }

bool QADEManager::IsAvailable(AdType type, const std::string& slot) const {
    const NativeAd* ad = Find(type, slot);
    return ad && ad->IsAvailable();
}

void QADEManager::Show(AdType type, const std::string& slot, const std::string& surfaceName) {
    GetOrCreate(type, slot).Show(surfaceName);
}

void QADEManager::ShowBanner(const std::string& slot, const BannerRectangle& place) {
    GetOrCreate(AdType::BannerAd, slot).ShowAt(place);
}

void QADEManager::Destroy(AdType type, const std::string& slot) {
    const auto found = _ads.find({type, slot});
    if (found == _ads.end()) return;
    found->second->Dispose();
    _ads.erase(found);
}

void QADEManager::ValidateCredit(const Credit& credit) {
    const auto success = [this, credit](const Reward* reward) {
        if (reward) credit.NotifyGranted();
        OnCreditValidated.Raise(
            {credit.slotName, credit.surfaceName, reward ? *reward : Reward(), reward ? "" : kValidationError});
    };
    const auto failure = [this, credit](const std::string& errorCode, const std::string&) {
        if (std::ranges::find(kFinalErrors, errorCode) != kFinalErrors.end()) credit.NotifyGranted();
        OnCreditValidated.Raise({credit.slotName, credit.surfaceName, {}, kValidationError});
    };
    credit.Validate(success, failure);
}

}  // namespace Tarvo::Ads::Engine
