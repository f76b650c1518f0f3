#include "Framework/Start/ServerChange.h"

#include <algorithm>

#include "Engine/Network/LocalServers.h"
#include "Engine/Network/Url.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Services/ABTest/ABTestService.h"
#include "Framework/Services/Analytics/Client/KA.h"
#include "Framework/Services/Analytics/KestAnalyticsAdapter.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"
#include "Framework/Services/Moderation/PictalooService.h"
#include "Framework/Services/Persistence/StoredRecord.h"
#include "Framework/Services/PlayerId/QidService.h"
#include "Framework/Services/PurchaseScreening/KIAPService.h"
#include "Framework/Services/SocialNetwork/AppleSignIn/AppleSignInService.h"
#include "Framework/Services/TokenProxy/QX7ProxyService.h"

namespace ZazaVediv::Framework {
namespace {

using namespace ComplianceServiceConsts;

constexpr const char* kKnownServers = "known_servers";

// What is stored because of each server: the keys that begin like this. A key may have to do with several.
constexpr struct {
    Server Servers::*server;
    const char* key;
} kOrigins[] = {
    // The player's id, and what others have said of whoever has that id
    {&Servers::publicApi, QidService::kPersistencyQidKey},
    {&Servers::publicApi, Persistency::Qid},
    {&Servers::publicApi, QX7ProxyService::kStoredQJwtToken},
    {&Servers::publicApi, KIAPService::kPersistencyKeyScreenData},

    {&Servers::tokenProxy, QX7ProxyService::kStoredKJwtToken},
    {&Servers::tokenProxy, QX7ProxyService::kStoredQJwtToken},
    {&Servers::tokenProxy, KIAPService::kPersistencyKeyScreenData},

    {&Servers::compliance, Persistency::TermsOfServicesStatusSynced},
    {&Servers::compliance, Persistency::ConsentStatusSynced},
    {&Servers::compliance, Persistency::CcpaStatusSynced},
    {&Servers::compliance, Persistency::CcpaStatusAdjustSynced},
    {&Servers::compliance, Persistency::AgeSynced},
    {&Servers::compliance, Persistency::LegalVersionSyncedWithServerOnce},

    {&Servers::analytics, KestAnalyticsAdapter::kAttributionSent},
    {&Servers::analytics, KestAnalyticsAdapter::kEventSent},

    {&Servers::abTests, ABTestService::kStoredConfig},
    {&Servers::abTests, ABTestService::kStoredInstance},
    {&Servers::abTests, ABTestService::kStoredHistory},

    {&Servers::accountTransfer, AppleSignInService::kStoredToken},

    {&Servers::moderation, PictalooService::kReportedUsersKey},
    {&Servers::moderation, PictalooService::kReportedGroupsKey},
    {&Servers::moderation, PictalooService::kReportedMessagesKey},
    {&Servers::moderation, PictalooService::kUserStateKey},
    {&Servers::moderation, PictalooService::kUserTagsKey},
    {&Servers::moderation, PictalooService::kUserPayloadKey},
    {&Servers::moderation, PictalooService::kGroupTagsKey},
};

constexpr const char* kInsideProgram = "inside the program";

// The same for all addresses of a server, however they are written. Those inside the program are one: they remember
// nothing, and answer everybody alike.
std::string Identity(const std::string& address) {
    if (Engine::LocalServers::Has(address)) return kInsideProgram;
    const std::string url = Engine::ComposeUrl(address).value_or(address);
    return url.substr(0, url.find_last_not_of('/') + 1);
}

}  // namespace

void ServerChange::Start() {
    Servers servers = Servers::Get();
    servers.ForEach([](Server& server) { server = {Identity(server.address), ""}; });
    const std::string json = Engine::ToJson(servers);
    if (_persistency->GetString(kKnownServers) == json) return;

    // Earlier versions remembered none. Their players have had those inside the program, unless somebody set others:
    // then these are told once more.
    Servers known;
    known.ForEach([](Server& server) { server.address = kInsideProgram; });
    known = StoredRecord::Find<Servers>(*_persistency, kKnownServers).value_or(known);
    const auto isAnother = [&](Server Servers::*server) {
        return (servers.*server).address != (known.*server).address;
    };
    for (const std::string& key : _persistency->GetKeys()) {
        const auto isForgotten = [&](const auto& origin) {
            return isAnother(origin.server) && key.starts_with(origin.key);
        };
        if (std::ranges::any_of(kOrigins, isForgotten)) _persistency->Remove(key);
    }
    if (isAnother(&Servers::analytics)) SDK::KA::ForgetInstall();
    if (isAnother(&Servers::abTests)) _onABTestsForgotten();
    _persistency->SetString(kKnownServers, json, true);
}

}  // namespace ZazaVediv::Framework
