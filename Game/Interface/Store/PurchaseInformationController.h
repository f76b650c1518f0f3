#pragma once

#include "Engine/Core/Callback.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace MenuSystem {

class MenuManager;

// Tells the player of purchases that were completed while nobody waited for them: after somebody's approval, or while
// the game was closed. What was bought has been given by then.
class PurchaseInformationController : public Engine::Component {
  public:
    static PurchaseInformationController& Instance() { return *_instance; }

    // Runs the action, after the player has read of such a purchase if there is one.
    void CheckAndHandleDeferredPurchase(Engine::Callback<void()> postAction);
    void ShowWithPurchaseCompleted(Engine::Callback<void()> onHide);
    // The purchase waits for somebody's approval.
    void ShowWithPurchaseDeferred(Engine::Callback<void()> onHide);

    FIELDS(PurchaseInformationController, _menuManager)

  protected:
    void OnCreate() override { _instance = *this; }

  private:
    void Show(const char* term, Engine::Callback<void()> onHide);

    static inline Engine::Ref<PurchaseInformationController> _instance;

    Engine::Ref<MenuManager> _menuManager;
};

}  // namespace MenuSystem
