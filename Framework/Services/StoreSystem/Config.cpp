/*
 * Tells a player's first purchase from later ones by a flag in the persistency service.
 */
#include "Framework/Services/StoreSystem/Config.h"

#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework {

bool Config::CheckAndFireFirstPurchase() {
    constexpr const char* IS_FIRST_PURCHASE_KEY = "purchase_is_first_purchase";  // true once it was made
    auto& persistency = ServiceLocator::Instance().GetService<IPersistencyService>();
    if (persistency.GetBool(IS_FIRST_PURCHASE_KEY)) return false;
    // Set before the answer is given, so a second call gets false however soon it comes.
    persistency.SetBool(IS_FIRST_PURCHASE_KEY, true, true);
    return true;
}

}  // namespace ZazaVediv::Framework
