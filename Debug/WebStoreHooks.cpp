/*
 * Plays the web store's part by opening its links and handing made-up gifts to the game. Both
 * simulations build their link through OpenLink(), from settings in the shared Context. The
 * purchase then looks up the gift handler in the Context and calls it directly, without waiting
 * for the opened page.
 */
#include "Debug/WebStoreHooks.h"

#include <string>
#include <vector>

#include "Engine/Core/Text.h"
#include "Engine/Platform/AppLinks.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/GiftsAndOffers/CRMRecords.h"
#include "Framework/Services/GiftsAndOffers/CRMServiceConsts.h"

namespace ZazaVediv::Plonko::Debug {

using namespace Framework;

// To the first of the store's servers.
static void OpenLink(const std::string& path, const std::string& query = {}) {
    constexpr const char* kContext = "ctx/qwebstoreservice";
    const Context& context = Context::GetInstance();
    // An empty host list makes at() throw, which also ends a simulated purchase before its gifts
    // are handed over.
    const std::string host = context.GetData(kContext, "Host").Get<std::vector<std::string>>().at(0);
    const std::string& appId = context.GetData(kContext, "TarvoAppId").Get<std::string>();
    // Host, path and id are joined as they are, so the path has to bring the slashes at both its
    // ends.
    Engine::AppLinks::Open("https://" + host + path + std::string(Engine::Text::Trim(appId)) + query);
}

void WebStoreHooks::SimulateBounce() {
    OpenLink("/store-open/",
             "?duuid=00000000-0000-4000-8000-000000000001&qt=-1234567890&utm_source=fb-campaign-1"
             "&meta=ios-pwa-subscribed");
}

void WebStoreHooks::SimulatePurchaseCompleted() {
    OpenLink("/store-return/");
    std::vector<RedeemGiftData> gifts;
    // The first entry spells out std::tuple, and the plain brace lists after it take their type
    // from it.
    for (const auto& [id, amount, product] :
         {std::tuple{"15102", 1, "starter_pack"}, {"15103", 3, "meteor"}, {"15104", 2, "lightning"}}) {
        gifts.push_back({.id = id,
                         .amount = amount,
                         .product = product,
                         .status = "WAITING",
                         .sourceType = CRMServiceConsts::SourceType::WebStore});
    }
    const AnyValue& give =
        Context::GetInstance().GetData(CRMServiceConsts::kContext, CRMServiceConsts::kRedeemGiftImplementation);
    // With no such handler the gifts go nowhere, yet the log line is still written.
    if (const auto* implementation = give.As<RedeemGiftImplementation>()) (*implementation)(gifts);
    Logger::Of<WebStoreHooks>().Debug("[Simulation] get purchase list from CRM Service");
}

}  // namespace ZazaVediv::Plonko::Debug
