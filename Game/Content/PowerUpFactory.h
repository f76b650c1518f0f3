/*
 * Keeps the power-up table and answers questions about its rows by number. The order of the rows
 * is therefore part of the data's meaning: moving one changes what a number stands for. A number
 * outside the list makes at() throw.
 */
#pragma once

#include <string>
#include <vector>

#include "Engine/Graphics/Sprite.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

struct PowerUpData {
    std::string id;
    std::string visual;  // its icon
    int Price = 0;       // diamonds a charge
    int unlockStage = 0;

    FIELDS(PowerUpData, id, visual, Price, unlockStage)
};

// The power-ups by number: 0 is the meteor strike, 1 the lightning strike.
class PowerUpFactory {
  public:
    static const PowerUpFactory& Instance();

    const std::vector<PowerUpData>& GetSpellVisuals() const { return PowerUp; }
    // The table holds just the name; the picture is asked for at each call.
    Engine::Sprite GetPowerUpVisual(int number) const { return Engine::Sprite::Load(PowerUp.at(number).visual); }
    const std::string& GetPowerUpId(int number) const { return PowerUp.at(number).id; }
    int GetPowerUpPrice(int number) const { return PowerUp.at(number).Price; }
    int GetPowerUpUnlockStage(int number) const { return PowerUp.at(number).unlockStage; }
    // One above the highest number: two rows give 2.
    int GetMaxPowerUpSize() const { return static_cast<int>(PowerUp.size()); }

    std::vector<PowerUpData> PowerUp;

    FIELDS(PowerUpFactory, PowerUp)
};

}  // namespace ZazaVediv::Plonko
