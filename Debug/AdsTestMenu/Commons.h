#pragma once

#include <string>

// A menu in which testers try every kind of advertisement by hand, on any slot.
namespace Tarvo::Ads::DebugMenu {

// What all panels of the menu share. The settings give the values.
struct Commons {
    enum class DebugUIType { Toast, Dialog };

    // News that automated tests wait for stay until somebody has read them.
    static inline bool ShowAutomationDialog = true;
    static inline bool UseSafeAreaForBanners = true;

    static DebugUIType GetAutomationUIType() { return ShowAutomationDialog ? DebugUIType::Dialog : DebugUIType::Toast; }
    static void ShowDebugUI(DebugUIType type, const std::string& message);
};

}  // namespace Tarvo::Ads::DebugMenu
