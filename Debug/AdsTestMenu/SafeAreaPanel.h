#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Scene/Component.h"

namespace Tarvo::Ads::DebugMenu {

// Keeps its object within the part of the device's screen that no rounded corner and no camera takes away.
class SafeAreaPanel : public Engine::Component {
  protected:
    void OnCreate() override { OnFrame(); }
    void OnFrame() override;

  private:
    Engine::Rect _lastSafeArea;
};

}  // namespace Tarvo::Ads::DebugMenu
