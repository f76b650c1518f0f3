/*
 * Turns the game's record into the named values that the screens bind to. Each update reads the
 * commander, the stage or the army, works out sums, shares of a bar and button states from it, and
 * hands the result to WriteUi. What concerns both army rows loops over kArmyRows, so frontline and
 * backside get the same set of names. Nothing here watches the record: after a change, the
 * matching update or UpdateContext has to be called.
 */
#include "Game/Player/PlayerUtilsValues.h"

#include "Engine/Core/Text.h"
#include "Engine/Localisation/Localisation.h"
#include "Game/Content/UnitVisualFactory.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/Util.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/UnitUtils.h"

namespace ZazaVediv::Plonko::PlayerUtils {
namespace {

using Engine::Sprite;
using Engine::Text::Format;

constexpr int kWavesOfTheBar = 21;  // the wave bar of the battle screen

// Ties a row's unit type to its hero type and to its word in the value names, so that one function
// can serve either row.
struct ArmyRow {
    UnitType type;
    HeroUnitType heroes;
    std::string_view name;
};
constexpr ArmyRow kFrontline{UnitType::Frontline, HeroUnitType::Frontline, "frontline"};
constexpr ArmyRow kBackside{UnitType::Backside, HeroUnitType::Backside, "backside"};
constexpr ArmyRow kArmyRows[] = {kFrontline, kBackside};

std::string Gain(int amount) { return "+" + std::to_string(amount); }

// The row needs at least one unit: at(0) throws on an empty one before anything is written. The
// first unit's gain stands for all of them, so 3 damage per level and 8 units show "+24".
void UpdateArmyRow(const ArmyRow& row) {
    const auto units = UnitUtils::GetUnits(row.type);
    const UnitData& first = units.at(0);
    const int count = static_cast<int>(units.size());
    const UpgradeInfo upgrade = CanUpgradeUnits(row.type);
    // The upgrade button and the low level button exclude each other. Only missing gold turns the
    // price grey, so a TICKET_PASS keeps it green.
    WriteUi({{"damage", GetUnitsDamage(row.type)},
             {"upgradeButtonStatus", upgrade != UpgradeInfo::INSUFFICIENT_LEVEL},
             {"lowLevelButtonStatus", upgrade == UpgradeInfo::INSUFFICIENT_LEVEL},
             {"buyButton.image", PriceButton(upgrade != UpgradeInfo::INSUFFICIENT_CURRENCY)},
             {"nextUnlockCommanderLevel", Commander().level + 1},
             {"upgradeCost", std::to_string(GetUnitsUpgradeCost(row.type))},
             {"upgradeGain", Gain(first.damageGainPerLevel * count)}},
            Format("barracks.{0}.", row.name));
}

// One card of the magic well's list; the widgets of the card bind these names below its key.
void UpdateHero(const std::string& key, const std::shared_ptr<HeroUnitData>& hero) {
    const UpgradeInfo upgrade = HeroUnitUtils::CanUpgradeHeroUnit(*hero);
    const bool locked = upgrade == UpgradeInfo::NOT_YET_UNLOCKED;
    const bool levelLocked = upgrade == UpgradeInfo::INSUFFICIENT_LEVEL;
    // Here the button is green for AVAILABLE alone, unlike the army rows, where only
    // INSUFFICIENT_CURRENCY makes it grey. The two buttons at the end are given the hero itself,
    // not a flag or a text.
    WriteUi({{"name", Engine::Localisation::Get("key_SpecialSpell" + hero->name + "Title")},
             {"level", hero->level},
             {"damage", hero->Damage()},
             {"damageupgrade", Gain(hero->DamageUpgrade())},
             {"icon", Sprite::Load(hero->icon)},
             {"price", hero->UpgradeCost()},
             {"upgradeimage", PriceButton(upgrade == UpgradeInfo::AVAILABLE)},
             {"content", !locked},
             {"lock", locked},
             {"levellock", levelLocked},
             {"unlocklevel", Commander().magicWell.currentTier + 1},
             {"pricecontainer", !levelLocked},
             {"unlockinfo", hero->unlockLevel},
             {"infobutton", hero},
             {"upgradebutton", hero}},
            key + ".");
}

// The cards are written before their list, so every key in the list already has its values. Two
// frontline heroes give "frontline.0" and "frontline.1", and the list "frontline.0,frontline.1"
// under "frontline".
void UpdateHeroes(const ArmyRow& row) {
    std::vector<std::string> keys;
    for (const auto& hero : HeroUnitUtils::GetHeroUnitsOfType(row.heroes)) {
        keys.push_back(Format("{0}.{1}", row.name, keys.size()));
        UpdateHero(keys.back(), hero);
    }
    WriteUi({{row.name, Engine::Text::Join(keys, ",")}});
}

Sprite Look(const UnitData& unit) { return UnitVisualFactory::Instance().GetUnitVisual(unit.powerLevel); }

// Runs once for each unit of the row, so the sound plays again with every slot.
void LightUp(const ArmyRow& row, int slot, const Sprite& look) {
    const std::string animation = Format("{0}.unit.icon.animation.{1}", row.name, slot);
    WriteUi({{animation, "start"},
             {animation, "end"},
             {Format("{0}.unit.{1}", row.name, slot), true},
             {Format("{0}.unit.icon.{1}", row.name, slot), look}});
    GameServices::GetAudioService().PlayEffect("spellupgrade");
}

}  // namespace

Sprite PriceButton(bool isAffordable) { return Sprite::Load(isAffordable ? "UI-Button-Green-M" : "UI-Button-Grey-M"); }
Sprite LargeButton(bool isUsable) { return Sprite::Load(isUsable ? "UI-Button-Purple-L" : "UI-Button-Grey-L"); }

// Health is left out because its current value has to come from the caller. Both army rows must
// have units: UpdateBarracksContext throws on an empty one, and the updates after it would not
// run.
void UpdateContext() {
    UpdateUnitsContext();
    UpdateWallContext();
    UpdateForgeContext();
    UpdateStageContext();
    UpdateLevelContext();
    UpdateBarracksContext();
    UpdateMagicWellContext();
    UpdateCurrencyContext();
}

void UpdateLevelContext() {
    const CommanderData& commander = Commander();
    // Both numbers become floats first, as whole numbers would give 0 until the level is full: 30
    // of 120 points give 0.25.
    WriteUi({{"level", commander.level},
             {"xp", static_cast<float>(commander.experience) / static_cast<float>(GetXpRequiredForNextLevel())}},
            "commander.");
}

void UpdateCurrencyContext() {
    WriteUi({{"softCurrency", GetCurrency(Currency::Soft)}, {"hardCurrency", GetCurrency(Currency::Hard)}}, "player.");
}

void UpdateStageContext() {
    const GameData& game = GetGame();
    // A stage that is won keeps its number for as long as it is seen.
    const int level = game.world ? game.world->stage.level : game.player.stageLevel;
    WriteUi({{"completedLevel", game.player.stageLevel - 1}, {"level", level}}, "stage.");
    if (!game.world) return;
    const StageData& stage = game.world->stage;
    // The mark of the chest lies on the bar, in layout units from its middle.
    const float chestMark = static_cast<float>(stage.chestWave - 1) * 20.55f - 199.93f;
    // A chest in wave 1 is marked at -199.93, one in wave 11 at 10 * 20.55 - 199.93 = 5.57, close
    // to the middle. Wave index 7 of 21 fills a third of the bar.
    WriteUi({{"goldEarned", stage.goldEarned},
             {"diamondEarned", stage.diamondEarned},
             {"wave", stage.currentWaveIndex},
             {"waveFill", static_cast<float>(stage.currentWaveIndex) / kWavesOfTheBar},
             {"chestWavePosition", chestMark}},
            "stage.");
}

void UpdateHealthContext(int currentHealth) {
    const float fullHealth = static_cast<float>(Commander().wall.health);
    WriteUi({{"health", currentHealth}, {"healthPercentage", static_cast<float>(currentHealth) / fullHealth}},
            "commander.");
}

void UpdateBarracksContext() {
    WriteUi({{"barracks.totalDamage", std::to_string(GetTotalArmyDamage())}});
    for (const ArmyRow& row : kArmyRows) UpdateArmyRow(row);
}

void UpdateMagicWellContext() {
    const CommanderData& commander = Commander();
    const MagicWellData& well = commander.magicWell;
    const UpgradeInfo upgrade = CanUpgradeMagicWell();
    // If the well opens at commander level 5, level 7 gives an unlocked level of 7 - 5 + 1 = 3. At
    // tier 3 the next tier waits for commander level 3 + 5 = 8. Below the opening level the first
    // sum is 0 or less.
    WriteUi({{"currentTier", well.currentTier},
             {"nextTier", well.currentTier + 1},
             {"unlockedLevel", commander.level - well.unlockOnCommanderLevel + 1},
             {"nextUnlockCommanderLevel", well.currentTier + well.unlockOnCommanderLevel},
             {"levelUpInfo", well.currentTier > 0},
             {"price", well.price},
             {"upgradeButtonStatus", upgrade != UpgradeInfo::INSUFFICIENT_LEVEL},
             {"lowLevelButtonStatus", upgrade == UpgradeInfo::INSUFFICIENT_LEVEL},
             {"buyButton.image", LargeButton(upgrade != UpgradeInfo::INSUFFICIENT_CURRENCY)}},
            "magicWell.");
    for (const ArmyRow& row : kArmyRows) UpdateHeroes(row);
}

void UpdateForgeContext() {
    const CommanderData& commander = Commander();
    const ForgeData& forge = commander.forge;
    WriteUi({{"currentTier", forge.currentTier},
             {"nextTier", forge.currentTier + 1},
             {"currentUnit", forge.unitPower},
             {"nextUnit", forge.unitPower + 1},
             {"price", forge.price},
             {"reward", Gain(forge.unitPowerGainPerLevel)},
             {"buyButton.image", LargeButton(forge.currentTier < commander.level)}},
            "forge.");
}

void UpdateWallContext() {
    const WallData& wall = Commander().wall;
    // One answer decides all three buttons, so exactly one is on: max level, low level, or upgrade
    // for everything else. Missing gold keeps the upgrade button on and only greys its image.
    const UpgradeInfo upgrade = CanUpgradeWall();
    const bool maxLevel = upgrade == UpgradeInfo::MAX_LEVEL, lowLevel = upgrade == UpgradeInfo::INSUFFICIENT_LEVEL;
    WriteUi({{"currentTier", wall.currentTier},
             {"nextTier", wall.currentTier + 1},
             {"currentHealth", wall.health},
             {"nextHealth", wall.HealthAfter(1)},
             {"price", wall.price},
             {"reward", Gain(wall.healthPerLevel)},
             {"nextUnlockCommanderLevel", wall.currentTier + 1},
             {"lowLevelButtonStatus", lowLevel},
             {"maxLevelButtonStatus", maxLevel},
             {"upgradeButtonStatus", !maxLevel && !lowLevel},
             {"reward.active", !maxLevel},
             {"buyButton.image", LargeButton(upgrade != UpgradeInfo::INSUFFICIENT_CURRENCY)}},
            "wall.");
}

void UpdateUnitsContext() {
    constexpr int kSlots = 20;
    for (const ArmyRow& row : kArmyRows) {
        int slot = 0;
        for (const UnitData& unit : UnitUtils::GetUnits(row.type)) {
            // Slots count from 1, and units past the twentieth are skipped. Slots without a unit
            // are left as they are, not switched off.
            if (++slot > kSlots) break;
            WriteUi({{Format("{0}.unit.{1}", row.name, slot), true},
                     {Format("{0}.unit.icon.{1}", row.name, slot), Look(unit)}});
        }
    }
}

void AnimateUnitBonusText(UnitType type) {
    const ArmyRow& row = type == UnitType::Frontline ? kFrontline : kBackside;
    int slot = 0;
    for (const UnitData& unit : UnitUtils::GetUnits(row.type)) {
        ++slot;
        // Slot 1 waits 0 frames, slot 2 waits 5, slot 3 waits 10. The look is taken now and kept
        // with the call, so later changes of the army don't alter it. The row can be held by
        // reference because kFrontline and kBackside live as long as the program.
        Util::FrameDelayedCall((slot - 1) * 5, [&row, slot, look = Look(unit)] { LightUp(row, slot, look); });
    }
}

}  // namespace ZazaVediv::Plonko::PlayerUtils
