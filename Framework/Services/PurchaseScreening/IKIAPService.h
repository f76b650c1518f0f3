#pragma once

#include "Engine/Core/Callback.h"
#include "Framework/Core/IService.h"
#include "Framework/Services/PurchaseScreening/ScreenData.h"

namespace ZazaVediv::Framework {

// Asks the maker whether this player may buy anything. Without a server that could tell, everybody may.
class IKIAPService : public IService {
  public:
    // One of the two is called, once, perhaps inside the call.
    virtual void Screen(Engine::Callback<void(const ScreenData&)> onComplete, Engine::Callback<void()> onFail) = 0;
    // Forgets the answer that was kept for when the servers give none.
    virtual void FlushPersistentData() = 0;
};

}  // namespace ZazaVediv::Framework
