#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Engine/Scene/Routine.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/PlayerId/IQidService.h"
#include "Framework/Services/TokenProxy/IQX7ProxyService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

class CRMStateListenerService;
class QWebStoreDeepLinkToken;

// Call Process on the token when the game is ready: it opens the web store, or tries that again after a failure.
struct QWebStoreDeepLinkReceivedEventArgs {
    std::string url;
    std::shared_ptr<QWebStoreDeepLinkToken> processToken;
};
struct QWebStoreDeepLinkProcessFailedEventArgs {
    std::string url;
    std::shared_ptr<QWebStoreDeepLinkToken> retryToken;  // none when it would fail again
};

// Lets players shop on the maker's pages. A link that leads into the game (Engine::AppLinks) and names the store brings
// them there: the service tells the studio's server who comes, and opens the store in the browser. What they buy waits
// for them as gifts, which the CRM service claims when they are back.
//
// Its section "ctx/qwebstoreservice" has to name the store's servers ("Host", a list of std::string) and the maker's
// number for the game ("TarvoAppId"). Values of further names in a link go along if "WhiteListedUrlRedirectParameters"
// lists them. With "DoNotInvokeDeepLinkReceivedEventUntilPublicServiceApiCall" links wait until the game first asks.
class QWebStoreService : public AbstractService, public IService {
  public:
    // One kind of the player's money. That of players whom the maker looks after is named "vip".
    struct PlayerVirtualCurrencyData {
        std::string name;
        int quantity = 0;
        std::string localizedName;
    };
    struct PlayerData {
        std::string playerName;
        std::vector<PlayerVirtualCurrencyData> virtualCurrencies;
        std::string storeIso3CurrencyCode;  // in which he sees prices, "EUR"; empty when unknown
    };

    explicit QWebStoreService(std::function<PlayerData()> playerDataProvider);
    void Start() override;

    // Subscribe before the service boots, or the link that started the program is lost.
    Engine::Event<const QWebStoreDeepLinkReceivedEventArgs&> OnDeepLinkReceived;
    Engine::Event<const QWebStoreDeepLinkProcessFailedEventArgs&> OnDeepLinkProcessFailed;

    // The link that waits for the game to ask.
    bool HasPendingDeepLink() { return !GetPendingDeepLinkUrl().empty(); }
    const std::string& GetPendingDeepLinkUrl();
    void ProcessPendingDeepLink();

  private:
    friend class QWebStoreDeepLinkToken;
    struct Visit;

    void AcceptDeepLink(const std::string& url);
    // Calls done when the store is open or has failed to. A failure can be tried again unless this was the last try.
    void ProcessDeepLink(const std::string& url, bool onlyOnce, Engine::Callback<void()> done);
    void OpenStore(const Visit& visit);
    void SendPlayer(const Visit& visit, const std::string& qid, const KJwtToken& token,
                    Engine::Callback<void()> onSent);
    void OpenGateway(const Visit& visit, const std::string& qid, const QJwtToken& token);
    void FailDeepLinkProcess(const Visit& visit, const std::string& reason);
    // While he is on his way to the store no gifts are claimed.
    void SetLeaving(bool isLeaving);

    const std::function<PlayerData()> _playerDataProvider;
    ServiceDependency<IUserService> _userService{this};
    ServiceDependency<IQidService> _qidService{this};
    ServiceDependency<IQX7ProxyService> _qx7ProxyService{this};
    CRMStateListenerService* _gifts = nullptr;
    Engine::Connection _links;
    std::string _tarvoAppId;
    std::vector<std::string> _hosts;
    std::string _pendingDeepLink;
    bool _isGameReady = false;
    Engine::RoutineHandle _removingPage;
};

// Good for one use.
class QWebStoreDeepLinkToken : public std::enable_shared_from_this<QWebStoreDeepLinkToken> {
  public:
    QWebStoreDeepLinkToken(QWebStoreService& service, std::string url) : _service(service), _url(std::move(url)) {}

    // After onlyOnce a failure is final. Does nothing while it is in progress, and throws afterwards.
    void Process(bool onlyOnce = false);
    bool IsInProgress() const { return _isInProgress; }
    bool IsCompleted() const { return _isCompleted; }

  private:
    QWebStoreService& _service;
    const std::string _url;
    bool _isInProgress = false, _isCompleted = false;
};

}  // namespace ZazaVediv::Framework
