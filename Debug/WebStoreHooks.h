#pragma once

namespace ZazaVediv::Plonko::Debug {

// What the web store does, without a web store. The service for it has to be switched on (QWebStoreService).
struct WebStoreHooks {
    // A link that leads into the game and on into the store.
    static void SimulateBounce();
    // Back from there, with gifts that the game has to give.
    static void SimulatePurchaseCompleted();
};

}  // namespace ZazaVediv::Plonko::Debug
