#pragma once

#include <string_view>
#include <vector>

#include "Ads/Engine/AdTypes.h"
#include "Debug/AdsTestMenu/Commons.h"

namespace Tarvo::Ads::DebugMenu {

// What testers can do with one type of advertisement, and what they are told of it. Buttons go by their first letters:
// create, precache, show, hide, dispose.
struct PanelKind {
    // What is said when something happens: {0} is the surface, {1} the stage that failed, {2} "with" or "without".
    struct Message {
        AdMoment moment;
        std::string_view name;  // in the log
        std::string_view text;
        Commons::DebugUIType (*display)();
        bool isBehindIcon = false;
        // Where it changes what can be done: the buttons that can be used then, and what one of them says about it.
        std::string_view usable = {};
        std::string_view caption = {};
    };

    // Those that there are; and which of them can be used at first and after the ad is gone, and after each of the
    // others.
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
