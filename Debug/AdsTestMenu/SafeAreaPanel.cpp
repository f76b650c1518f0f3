/*
 * Turns the device's safe area into anchors for the object, and touches the layout only when that
 * area has changed.
 */
#include "Debug/AdsTestMenu/SafeAreaPanel.h"

#include "Engine/Platform/Device.h"
#include "Engine/Scene/SceneObject.h"

namespace Tarvo::Ads::DebugMenu {

void SafeAreaPanel::OnFrame() {
    const Engine::Device& device = Engine::Device::Instance();
    const Engine::Rect area = device.SafeArea(), screen = device.Screen();
    if (area == _lastSafeArea) return;
    _lastSafeArea = area;
    Engine::Layout layout = Object().GetLayout();
    // Anchors are shares of the screen: an area.y of 100 on a height of 2000 gives 0.05.
    layout.anchorMin = {area.x / screen.width, area.y / screen.height};
    layout.anchorMax = {area.Max().x / screen.width, area.Max().y / screen.height};
    Object().SetLayout(layout);
}

}  // namespace Tarvo::Ads::DebugMenu
