#pragma once

#include "Engine/Core/Geometry.h"

// Places and times of the battle, in units of the world and in seconds.
namespace ZazaVediv::Plonko::Constants {

// Balls are in play between the side walls.
inline constexpr float ACTIVATE_UNIT_THRESHOLD_X = 5.7f;
// Coming up, a ball turns solid at the first height and is seen from the second one on; going down, it is back at the
// third.
inline constexpr float UNIT_TRIGGER_Y = -10;
inline constexpr float ACTIVATE_UNIT_THRESHOLD_Y = -8.8f;
inline constexpr float DEACTIVATE_UNIT_THRESHOLD_Y = -8;
// Heroes that pass through enemies turn back at the side walls above this height only.
inline constexpr float HERO_UNIT_THRESHOLD_Y = -9;

inline constexpr float UNIT_START_FORCE = 75;
inline constexpr float MIN_BOUNCE_ANGLE = 4.5f;  // degrees from the horizontal
inline constexpr float AUTOMATIC_FASTFORWARD_VELOCITY_MULTIPLIER = 1.7f;
// So long without a hit, and the player may end the attack.
inline constexpr float LAST_HIT_TIME = 4;

// Depths of what is drawn on the board; the interface has 0.
inline constexpr float EFFECT_Z = 1;
inline constexpr float ATTACK_LINE_Z = 12;
inline constexpr float UNIT_Z = 13;
inline constexpr float ENEMY_Z = 15;

// Where the commander's figure stands in a battle and in the menu.
inline constexpr Engine::Vec3 MAGE_DEFAULT_POSITION{0, -11.38f, 10};
inline constexpr Engine::Vec3 MAGE_MAIN_MENU_POSITION{0, -6.66f, 10};
// From the figure to the beginning of the aiming line.
inline constexpr Engine::Vec3 ATTACK_LINE_DIFF{0, 2.5f, 0};

// How much of the screen's height a swipe may begin in that ends the attack.
inline constexpr float SAFE_SPACE_SCREEN_TOP = 0.875f;

inline constexpr int NUMBER_OF_FIXED_STAGES = 10;
inline constexpr int REVIEW_REQUEST_LEVEL = 50;

// Testers may change these two: the finger's places that are averaged, and the pieces of the aiming line.
inline int INPUT_SMOOTHING = 5;
inline int ATTACK_LINE_COUNT = 1;

}  // namespace ZazaVediv::Plonko::Constants
