/*
 * Turns a link into a visit to the web store. AcceptDeepLink checks the link and either raises an
 * event with a token or keeps the link until the game asks. Processing it then fetches the KJWT
 * and the player's qid, sends the player's data, fetches the QJWT and opens the gateway page in
 * the browser. A Visit is copied along through these callbacks, and a failure in any of those
 * steps ends in FailDeepLinkProcess. Claiming of gifts is paused from the start of the visit until
 * the gateway is opened or the visit fails.
 */
#include "Framework/Services/WebStore/QWebStoreService.h"

#include <algorithm>
#include <filesystem>

#include "Engine/Core/Text.h"
#include "Engine/Files/Folders.h"
#include "Engine/Network/Url.h"
#include "Engine/Platform/AppLinks.h"
#include "Engine/Platform/Desktop.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Errors/KGExceptionHelper.h"
#include "Framework/Core/Information/DeviceInfo.h"
#include "Framework/Core/LifeCycle/SceneAttachment.h"
#include "Framework/Core/Logging/Secrets.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"
#include "Framework/Core/Network/UnifiedRest/URApiEndpoint.h"
#include "Framework/Core/SectionDef.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/Analytics/Client/KA.h"
#include "Framework/Services/GiftsAndOffers/CRMServiceConsts.h"
#include "Framework/Services/GiftsAndOffers/CRMStateListenerService.h"
#include "Framework/Services/MakersServers/JwtTokens.h"
#include "Framework/Services/WebStore/CountryCodeProvider.h"
#include "Framework/Services/WebStore/LocalizationInfo.h"
#include "Framework/Services/WebStore/WebQuery.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* kWebStoreContext = "ctx/qwebstoreservice";
constexpr const char* kHost = "Host";
constexpr const char* kWebStoreAppId = "TarvoAppId";
constexpr const char* kWaitForGame = "DoNotInvokeDeepLinkReceivedEventUntilPublicServiceApiCall";
constexpr const char* kWhiteList = "WhiteListedUrlRedirectParameters";
constexpr const char* kSourceType = CRMServiceConsts::SourceType::WebStore;
// How long the gateway page stays on the disk for the browser to load it.
constexpr float kSecondsForBrowser = 60;

using Texts = std::vector<std::string>;

// An empty list of hosts is refused as well, since no link could pass AcceptDeepLink with it.
bool NamesAny(const AnyValue& value) { return SectionDef::Is<Texts>(value) && !value.Get<Texts>().empty(); }

// Who comes to the store, and with what.
struct WalletItem {
    std::string key, amount, currency_name;

    FIELDS(WalletItem, key, amount, currency_name)
};
struct UserData {
    std::string qid, huid;
    std::vector<WalletItem> wallet;
    std::string player_name;

    FIELDS(UserData, qid, huid, wallet, player_name)
};
// The values are read when the object is made. Each request makes a new one and so carries the
// session's index and time of that moment.
struct ClientData {
    std::string app_id = ApplicationInfo::ApplicationId();
    std::string app_bundle_id = ApplicationInfo::BundleIdentifier();
    std::string app_version = ApplicationInfo::Version();
    std::string platform = Engine::Text::Lower(Engine::EnumName(DeviceInfo::Platform()));
    std::string iap_sdk_version = "1.0.0";
    std::string crm_sdk_version = CRMServiceConsts::kApi.sdkVersion;
    std::string session_id = std::to_string(SDK::KA::GetSessionIndex());
    std::string session_time = std::to_string(SDK::KA::GetSessionTime());

    FIELDS(ClientData, app_id, app_bundle_id, app_version, platform, iap_sdk_version, crm_sdk_version, session_id,
           session_time)
};
struct TemporaryUserData {
    UserData user_data;
    ClientData client_data;
    Texts target = {"generic"};

    FIELDS(TemporaryUserData, user_data, client_data, target)
};
struct KTemporaryUserResponse : URBaseResponse {
    std::string status;

    FIELDS(KTemporaryUserResponse, status)
};

constexpr URApiEndpoint<KTemporaryUserResponse> kUsers{&Servers::tokenProxy, HttpMethod::Post, "/users"};

// Leads to the store; holds a token.
std::string GatewayPage() { return Engine::Folders::Data() + "/web-store.html"; }

Engine::Routine RemoveGatewayPageSoon() {
    co_await Engine::Wait::RealSeconds(kSecondsForBrowser);
    std::filesystem::remove(GatewayPage());
}

}  // namespace

// One way to the store.
struct QWebStoreService::Visit {
    std::string url;
    Engine::Callback<void()> done;
    // Stays false until the link's parameters are checked, so a link that lacks one is reported
    // without a retry token.
    bool canRetry = false;
    Engine::UrlParts link = {};
    WebQuery query = {};
    PlayerData player = {};
};

QWebStoreService::QWebStoreService(std::function<PlayerData()> playerDataProvider)
    : AbstractService(SectionDef::Of(kWebStoreContext, {{kWebStoreAppId, SectionDef::Is<std::string>, true},
                                                        {kHost, NamesAny, true},
                                                        {kWaitForGame, SectionDef::Is<bool>}})),
      _playerDataProvider(std::move(playerDataProvider)) {
    if (!_playerDataProvider) throw Engine::InvalidArgument("playerDataProvider is missing");
}

// The links come last, because AcceptDeepLink reads the hosts and _isGameReady, and whoever gets
// the event may start a visit, which needs _gifts.
void QWebStoreService::Start() {
    const Context& context = Context::GetInstance();
    // Trimmed first, so an id of nothing but spaces counts as missing.
    _tarvoAppId = Engine::Text::Trim(*context.Read<std::string>(kWebStoreContext, kWebStoreAppId));
    if (_tarvoAppId.empty()) {
        throw KGExceptionHelper::CreateException(KGCoreErrors::SdkNotConfiguredProperlyToRun,
                                                 "Tarvo App Id is not configured via Context.");
    }
    _hosts = *context.Read<Texts>(kWebStoreContext, kHost);
    _isGameReady = !context.Read<bool>(kWebStoreContext, kWaitForGame).value_or(false);
    _gifts = &ServiceUtils::LoadDependency<CRMStateListenerService, CRMStateListenerService>();
    _gifts->RegisterSourceType(kSourceType, [this] { SetLeaving(false); });
    _gifts->Enable(kSourceType, _isGameReady);
    std::filesystem::remove(GatewayPage());  // the program may have ended before its time was up
    _links = Engine::AppLinks::OnOpened.Subscribe(this, [this](const std::string& url) { AcceptDeepLink(url); });
    // The link that started the program was opened before the subscription above, so it is handed
    // over here.
    if (!Engine::AppLinks::launched.empty()) AcceptDeepLink(Engine::AppLinks::launched);
}

// A link passes if it can be parsed, uses https and names one of the hosts exactly. Before the
// game is ready it is kept without an event, and a newer link replaces it.
void QWebStoreService::AcceptDeepLink(const std::string& url) {
    const auto link = Engine::ParseUrl(url);
    if (!link || link->scheme != "https" || !std::ranges::count(_hosts, link->host)) {
        return Log().Warn("DeepLink cannot be added to be process due to empty string for WebStore.");
    }
    _pendingDeepLink = _isGameReady ? "" : url;  // an older link is out of date either way
    if (_isGameReady) OnDeepLinkReceived.Raise({url, std::make_shared<QWebStoreDeepLinkToken>(*this, url)});
}

// Asking is what makes the game ready, and HasPendingDeepLink asks too. The first call on a
// waiting service enables the gifts, and links that come later raise the event at once. The kept
// link is not cleared here.
const std::string& QWebStoreService::GetPendingDeepLinkUrl() {
    if (!std::exchange(_isGameReady, true)) _gifts->Enable(kSourceType);
    return _pendingDeepLink;
}

void QWebStoreService::ProcessPendingDeepLink() {
    // The link is taken out before it is processed, so a second call does not open the store
    // again.
    if (HasPendingDeepLink()) ProcessDeepLink(std::exchange(_pendingDeepLink, {}), false, [] {});
}

void QWebStoreService::ProcessDeepLink(const std::string& url, bool onlyOnce, Engine::Callback<void()> done) {
    Visit visit{url, std::move(done)};
    // AcceptDeepLink has already parsed this text before it kept it or made a token of it, so
    // value() finds a result.
    visit.link = Engine::ParseUrl(url).value();
    if (visit.link.path.starts_with("/store-return/" + _tarvoAppId)) {  // what was bought comes as gifts
        SetLeaving(false);
        return visit.done();
    }
    if (!visit.link.path.starts_with("/store-open/" + _tarvoAppId)) {
        Log().Warn("Ignoring unrecognized URL: {0}", visit.link.path);
        // A link of another kind is finished without a failure event, and its token counts as
        // completed.
        return visit.done();
    }
    visit.query = ParseQueryString(visit.link.query);
    // Each pair holds the name in the link and the name for the message: a link without "qt" is
    // reported as missing "trackID". OpenGateway reads both with at(), so they have to be there
    // before the visit goes on.
    for (const auto& [name, title] : {std::pair("qt", "trackID"), std::pair("duuid", "duuid")}) {
        if (!visit.query[name].empty()) continue;
        return FailDeepLinkProcess(visit, std::string("Unrecoverable error. Missing parameter: ") + title);
    }
    // From here on a failure may pass, so another try is offered unless the caller wanted just
    // one.
    visit.canRetry = !onlyOnce;
    try {
        // Asked anew at each try, so a retry sends the player's current money.
        visit.player = _playerDataProvider();
    } catch (const std::exception& exception) {
        return FailDeepLinkProcess(visit, std::string("Error processing deep link: ") + exception.what());
    }
    SetLeaving(true);
    OpenStore(visit);
}

// Read this from the bottom up, as each step is built before the one that calls it: KJWT, qid,
// SendPlayer, QJWT, OpenGateway. The QJWT is fetched after the player's data has arrived, and any
// failure before that ends the visit.
void QWebStoreService::OpenStore(const Visit& visit) {
    const auto failWith = [this, visit](const char* reason) {
        return [this, visit, reason] { FailDeepLinkProcess(visit, reason); };
    };
    const auto open = [=, this](const std::string& qid) {
        _qx7ProxyService->GetQJwtToken([=, this](const QJwtToken& token) { OpenGateway(visit, qid, token); },
                                       failWith("QJwtToken retrieval has failed."));
    };
    const auto identify = [=, this](const KJwtToken& token) {
        _qidService->Get(
            [=, this](const std::string& qid) { SendPlayer(visit, qid, token, [open, qid] { open(qid); }); },
            failWith("Qid retrieval has failed."));
    };
    _qx7ProxyService->GetKJwtToken(identify, failWith("KJwtToken retrieval has failed."));
}

void QWebStoreService::SendPlayer(const Visit& visit, const std::string& qid, const KJwtToken& token,
                                  Engine::Callback<void()> onSent) {
    // The values follow the order of UserData's fields. The wallet starts empty and is filled
    // below.
    TemporaryUserData data{{qid, _userService->GetUserId(), {}, visit.player.playerName}};
    for (const PlayerVirtualCurrencyData& currency : visit.player.virtualCurrencies) {
        // The quantity goes out as text: 120 pieces of "gems" become the key "gems" with the
        // amount "120".
        data.user_data.wallet.push_back({currency.name, std::to_string(currency.quantity), currency.localizedName});
    }
    kUsers.Send(
        {Engine::ToJson(data), std::make_shared<KJwtToken>(token)},
        [onSent](const KTemporaryUserResponse&) { onSent(); },
        [this, visit](const URApiError& error) {
            FailDeepLinkProcess(visit, "Data couldn't send to Temporary Storage. Error Info: " + error.errorMessage);
        });
}

void QWebStoreService::OpenGateway(const Visit& visit, const std::string& qid, const QJwtToken& token) {
    // Ends the pause that ProcessDeepLink began. A visit that succeeds has no later place that
    // would do it.
    SetLeaving(false);
    const LocalizationInfo place = FetchLocalizationInfo(
        CountryCodeProvider::FetchIso3CountryCodeFromStoreApi().value_or(""), visit.player.storeIso3CurrencyCode);
    // These two go along from every link that has them; the white list adds further names.
    Texts redirected = {"utm_source", "meta"};
    const auto whiteList = Context::GetInstance().GetData(kWebStoreContext, kWhiteList).As<Texts>();
    if (whiteList) redirected.insert(redirected.end(), whiteList->begin(), whiteList->end());

    // Builds the address around a given token text. It is called twice, so that the log gets
    // kHidden where the browser gets the token.
    const auto gateway = [&](const std::string& tokenText) {
        Engine::OrderedMap<std::string> values = {{"player_id", qid},
                                                  {"locale", place.locale},
                                                  {"currency", place.iso3Currency},
                                                  {"country_of_purchase", place.iso3CountryCode},
                                                  {"qt", visit.query.at("qt")},
                                                  {"duuid", visit.query.at("duuid")},
                                                  {"token", tokenText}};
        for (const std::string& name : redirected) {
            // A name that the link does not carry is left out, not sent empty.
            if (const auto value = visit.query.find(name); value != visit.query.end()) values.push_back(*value);
        }
        // Done after the link's own values have been added, so that they are escaped like the
        // fixed ones.
        for (auto& [name, value] : values) value = GatewayEscaped(value);
        return RestUtils::AppendQueryParams("https://" + visit.link.host + "/connect/gateway", values);
    };
    Log().Debug("Opening the URL: {0}", gateway(kHidden));
    if (!Engine::Desktop::OpenSecretAddress(gateway(token.GetAuthorizationHeaderValue()), GatewayPage())) {
        return FailDeepLinkProcess(visit, "The browser cannot be opened.");
    }
    // The timer of an earlier visit is stopped first. If that visit was 50 seconds ago, its timer
    // would remove the new page after 10 seconds instead of 60.
    _removingPage.Stop();
    _removingPage = SceneAttachment::AttachCoroutine(RemoveGatewayPageSoon());
    visit.done();
}

void QWebStoreService::FailDeepLinkProcess(const Visit& visit, const std::string& reason) {
    SetLeaving(false);
    Log().Error("{0}", reason);
    // The used token is completed before the event is raised. A further try needs the new token
    // made here, since Process throws on a completed one.
    visit.done();
    const auto retry = visit.canRetry ? std::make_shared<QWebStoreDeepLinkToken>(*this, visit.url) : nullptr;
    OnDeepLinkProcessFailed.Raise({visit.url, retry});
}

// The sense is turned round: leaving means that the source of gifts is disabled.
void QWebStoreService::SetLeaving(bool isLeaving) { _gifts->Enable(kSourceType, !isLeaving); }

void QWebStoreDeepLinkToken::Process(bool onlyOnce) {
    if (_isCompleted) throw Engine::InvalidOperation("a QWebStoreDeepLinkToken cannot use twice.");
    if (_isInProgress) return Logger::Of<QWebStoreDeepLinkToken>().Warn("The deep link is already in progress...");
    // Set before the call, because a link back from the store calls done at once. Set afterwards,
    // the flag would stay true on a completed token.
    _isInProgress = true;
    // The callback holds the token, so it lives until the visit ends even if the game drops it.
    // For this the token has to be owned by a shared_ptr. A failed visit completes it too.
    _service.ProcessDeepLink(_url, onlyOnce, [self = shared_from_this()] {
        self->_isInProgress = false;
        self->_isCompleted = true;
    });
}

}  // namespace ZazaVediv::Framework
