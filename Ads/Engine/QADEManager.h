#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "Ads/Engine/AdTypes.h"
#include "Ads/Engine/AdsRunner.h"
#include "Ads/Engine/Credit.h"
#include "Ads/Engine/NativeAd.h"
#include "Ads/Engine/OMXContext.h"
#include "Ads/Engine/UserContext.h"
#include "Engine/Core/EnumTable.h"
#include "Engine/Core/Trackable.h"

namespace Tarvo::Ads {

// What the SDK has to know before it starts.
struct SdkStart {
    int clientId = 0;
    std::string appId;
    std::string appVersion;
    std::string productName;
    std::string playerId;  // empty when nobody knows it
};

// What became of the claim to a reward, as the SDK's servers see it.
struct CreditEventArgs {
    std::string slotName, surfaceName;
    Reward reward;
    std::string errorMessage;  // empty when it is good
};

// Drives the ads SDK: starts it, keeps one ad for each type and slot, and raises their events. Events of the SDK as a
// whole are in AdsRunner, those of custom content in CustomContentNews.
class QADEManager : public Engine::Trackable {
  public:
    // There is one at most; another one is refused.
    QADEManager();
    ~QADEManager() override;
    // The one that lives, or nullptr.
    static QADEManager* Instance();

    // The SDK follows at once; what was said before the start it is told again then.
    void SetEnvironment(AdsRunner::QAPEnvironment environment);
    void SetDefaultMediator(AdsRunner::Mediator mediator);
    enum class ClientOption {
        DevelopmentModeEnabled,
        ContinueLoadingI12Enabled,
        NetworksTestModeEnabled,
        StandInAdLoadEnabled
    };
    void SetOption(ClientOption option, bool enabled);
    const UserContext& User() const { return _user; }
    OMXContext& Experiments();

    // Returns at once. OnSDKInitialized follows when the SDK is ready, or inside the call when something is missing.
    void Start(const SdkStart& start);
    // The SDK has said that it is ready.
    bool IsInitialized() const { return _isInitialized; }
    AdsRunner::SdkEvent OnSDKInitialized;
    // Nothing happens before it is ready.
    void Pause();
    void Resume();

    // Makes the ad, unless it is there, which precaching and showing do as well. nullptr for a slot without a name.
    NativeAd* Create(AdType type, const std::string& slot, const std::string& surfaceName = {},
                     const AdSize& largest = {});
    NativeAd* Find(AdType type, const std::string& slot) const;
    bool Exists(AdType type, const std::string& slot) const { return Find(type, slot) != nullptr; }
    // Loads custom content, too.
    void Precache(AdType type, const std::string& slot);
    bool IsAvailable(AdType type, const std::string& slot) const;
    void Show(AdType type, const std::string& slot, const std::string& surfaceName = {});
    // For what stands beside the game. The ad has to be there.
    void SetPlace(AdType type, const std::string& slot, const BannerRectangle& place);
    void Hide(AdType type, const std::string& slot);
    void Destroy(AdType type, const std::string& slot);

    Engine::Event<const NativeAd&, AdMoment, const AdEventArgs&> OnAdMoment;
    Engine::Event<const CreditEventArgs&> OnCreditValidated;

  private:
    void TellOption(ClientOption option);
    void ValidateCredit(const Credit& credit);

    AdsRunner::QAPEnvironment _environment = AdsRunner::QAPEnvironment::production;
    AdsRunner::Mediator _defaultMediator = AdsRunner::Mediator::gam;
    std::array<bool, Engine::enumSize<ClientOption>> _options{};
    const UserContext _user = UserContext::Create();
    const NativeHandle _clientOptions;
    std::optional<OMXContext> _experiments;  // once somebody has something to tell them
    bool _isInitialized = false;
    std::map<std::pair<AdType, std::string>, std::shared_ptr<NativeAd>> _ads;
};

}  // namespace Tarvo::Ads
