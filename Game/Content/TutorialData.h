#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// Whom on the board a tutorial may speak of.
enum class MonsterKind { none, chest, strong, shielded, ranged, attacking, attackingBoss };

// One tutorial as the table describes it, and whether the player has completed it. Places are in layout units of a
// screen of 1080 x 1920.
struct TutorialData {
    std::string id;
    std::string type;  // "game" in the battle, "meta" on the main screen
    int step = 0;
    std::vector<std::string> conditions;  // triggers that all have to be there before it starts
    bool showHighlight = false;
    std::vector<Engine::Rect> highlightRects;
    bool isAlignedToRight = false;
    bool isAlignedToLeft = false;
    std::string buttonText;
    Engine::Rect buttonRect;
    Engine::Vec2 popupPosition;
    bool showAnimation = false;
    Engine::Vec2 animationPosition;
    bool hasArrow = false;
    float arrowRotation = 0;
    Engine::Vec2 arrowPosition;
    MonsterKind monster = MonsterKind::none;  // the arrow points at it; it comes only while there is such a one
    std::string dismissWhen;                  // "tap_anywhere", "tap_highlight", "finger_down" or "button_click"
    std::string completeWhen;  // the trigger that completes it after it was dismissed; empty completes at once
    bool isCompleted = false;
    std::vector<std::string> hideUI;
    bool pauseGame = false;

    FIELDS(TutorialData, id, type, step, conditions, showHighlight, highlightRects, isAlignedToRight, isAlignedToLeft,
           buttonText, buttonRect, popupPosition, showAnimation, animationPosition, hasArrow, arrowRotation,
           arrowPosition, monster, dismissWhen, completeWhen, isCompleted, hideUI, pauseGame)
};

}  // namespace ZazaVediv::Plonko
