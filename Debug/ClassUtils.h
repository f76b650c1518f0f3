#pragma once

#include "Framework/Services/StoreSystem/PurchaseHandlerService.h"

namespace ZazaVediv::Source::Framework::IAPStore::UnitTest {

// Reaches what services keep to themselves, so that something else can be put there.
class ClassUtils {
    using Handler = ZazaVediv::Framework::PurchaseHandlerService;
    using IStoreService = ZazaVediv::Framework::IStoreService;
    using IPersistencyService = ZazaVediv::Framework::IPersistencyService;

  public:
    struct PurchaseHandlerServiceRef {
        static const char* GetPurchaseHandlerPersistencyKey() { return Handler::PurchaseHandlerPersistencyKey; }
        // These give nullptr as long as there is nothing.
        static IStoreService* GetStoreService(const Handler& service) { return service._store.Get(); }
        static void SetStoreService(Handler& service, IStoreService* store) { service._store.Set(store); }
        static IPersistencyService* GetPersistencyService(const Handler& service) { return service._persistency.Get(); }
        static void SetPersistencyService(Handler& service, IPersistencyService* persistency) {
            service._persistency.Set(persistency);
        }
    };
};

}  // namespace ZazaVediv::Source::Framework::IAPStore::UnitTest
