#pragma once

#include <string_view>
#include <vector>

#include "Ads/Engine/AdTypes.h"
#include "Debug/AdsTestMenu/Commons.h"

namespace Tarvo::Ads::DebugMenu {

// The panel for one type of advertisement in the ads test menu: its buttons, and its messages about the ad's events.
// Buttons are given by their first letters: create, precache, show, hide, dispose.
struct PanelKind {
    // The text for an event: {0} is the surface, {1} the stage that failed, {2} "with" or "without".
    struct Message {
        AdMoment moment;
        std::string_view name;  // in the log
        std::string_view text;
        Commons::DebugUIType (*display)();
        bool isBehindIcon = false;
        // If the event changes which buttons are enabled: those, and a new caption for the first of them.
        std::string_view usable = {};
        std::string_view caption = {};
    };

    // All buttons of the panel, and which of them are enabled while there is no ad, and after each operation.
    struct Buttons {
        std::string_view all, atRest, afterCreate, afterPrecache, afterShow, afterHide;
    };

    std::string_view code;  // in the tree of slots
    std::string_view name;  // in the log
    AdType type;
    Buttons buttons;
    std::string_view surfaceEnding;  // the surface is named after the slot; none for types that have none
    bool isMadeAtOnce;               // when its slot is opened, and gone when it is left
    std::vector<Message> messages;

    static const PanelKind* Find(std::string_view code);
};

}  // namespace Tarvo::Ads::DebugMenu
