#pragma once

#include <string>

#include "Engine/Graphics/Sprite.h"

namespace ZazaVediv::Plonko {
enum class UnitType;
}

// The player's "ui" values: they show what the record says, and change nothing in it.
namespace ZazaVediv::Plonko::PlayerUtils {

// What a purchase is pressed on: grey while the player can't afford it.
Engine::Sprite PriceButton(bool isAffordable);
// What is larger is purple, and grey while it can't be used.
Engine::Sprite LargeButton(bool isUsable);

// Refreshes everything below but the health.
void UpdateContext();

void UpdateLevelContext();
void UpdateCurrencyContext();
void UpdateStageContext();
void UpdateHealthContext(int currentHealth);

void UpdateBarracksContext();
void UpdateMagicWellContext();
void UpdateForgeContext();
void UpdateWallContext();
void UpdateUnitsContext();

// Shows the new look of an army row after its upgrade: one unit after the other lights up, five frames apart.
void AnimateUnitBonusText(UnitType row);

}  // namespace ZazaVediv::Plonko::PlayerUtils
