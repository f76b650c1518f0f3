#pragma once

#include "Debug/KeyboardClaim.h"
#include "Engine/Scene/Component.h"

namespace Tarvo::Ads::DebugMenu {

// The scene in which advertisements are tested, over the running game. It starts the ads SDK with the settings of the
// menu and logs the SDK's events.
class TestDemo : public Engine::Component {
  public:
    static void Open();
    void Close();

  protected:
    void OnStart() override;

  private:
    void StartSdk();

    const ZazaVediv::Plonko::Debug::KeyboardClaim _keyboard;
};

}  // namespace Tarvo::Ads::DebugMenu
