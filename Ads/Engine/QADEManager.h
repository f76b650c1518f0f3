#pragma once

#include <map>
#include <memory>
#include <string>

#include "Ads/Engine/AdTypes.h"
#include "Ads/Engine/Credit.h"
#include "Engine/Core/Trackable.h"

namespace Tarvo::Ads::Engine {

class NativeAd;
struct BannerRectangle;

// What the SDK has to know before it starts.
struct SdkStart {
    int clientId = 0;
    std::string appId;
    std::string appVersion;
    std::string productName;
    std::string playerId;  // empty when nobody knows it
    bool continueLoadingInterstitials = false;
};

// What became of the claim to a reward, as the SDK's servers see it.
struct CreditEventArgs {
    std::string slotName, surfaceName;
    Reward reward;
    std::string errorMessage;  // empty when it is good
};

// Drives the ads SDK: starts it, keeps one ad a type and slot, and tells what happens to them.
class QADEManager : public ::Engine::Trackable {
  public:
    QADEManager();
    ~QADEManager() override;

    // Returns at once. OnSDKInitialized follows when the SDK is ready, or inside the call when something is missing.
    void Start(const SdkStart& start);
    // The SDK has said that it is ready.
    bool IsInitialized() const { return _isInitialized; }
    ::Engine::Event<const std::string& /*message*/> OnSDKInitialized;

    // Ads are made when they are first precached or shown.
    bool Exists(AdType type, const std::string& slot) const { return Find(type, slot) != nullptr; }
    void Precache(AdType type, const std::string& slot);
    bool IsAvailable(AdType type, const std::string& slot) const;
    void Show(AdType type, const std::string& slot, const std::string& surfaceName);
    void ShowBanner(const std::string& slot, const BannerRectangle& place);
    void Destroy(AdType type, const std::string& slot);
    NativeAd* Find(AdType type, const std::string& slot) const;

    ::Engine::Event<const NativeAd&, AdMoment, const AdEventArgs&> OnAdMoment;
    ::Engine::Event<const CreditEventArgs&> OnCreditValidated;

  private:
    NativeAd& GetOrCreate(AdType type, const std::string& slot);
    void HandleMessage(const std::string& method, const std::string& text);
    void ValidateCredit(const Credit& credit);

    bool _isInitialized = false;
    std::map<std::pair<AdType, std::string>, std::shared_ptr<NativeAd>> _ads;
};

}  // namespace Tarvo::Ads::Engine
