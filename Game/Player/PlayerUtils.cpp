/*
 * Holds the game's state and is the way through which other code reads and changes the player.
 * SetGame must come first, as nearly all functions reach the state through GetGame. A typical
 * change writes the record, refreshes the shown values, raises an event where there is one, and
 * saves. Functions with a save flag let a caller make several changes and write once at the end.
 */
#include "Game/Player/PlayerUtils.h"

#include <algorithm>
#include <array>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/CalcUtils.h"
#include "Game/Core/GameEvents.h"
#include "Game/Core/GameServices.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/PlayerFactory.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Stage/EnemyFactory.h"
#include "Game/Stage/WorldFactory.h"

namespace ZazaVediv::Plonko::PlayerUtils {
namespace {

// Ordered from badge 1 on, so the index is the badge less one.
constexpr std::array kBadgeRewards = {250, 200, 150, 100, 50};  // diamonds

// The one owner of the state, null until SetGame. Other code gets references or a plain pointer
// into it.
std::unique_ptr<GameData> root;

PlayerData& Player() { return GetGame().player; }

void SaveIf(bool save) {
    if (save) Save();
}

// Returns a reference into the record, so callers can assign to it.
int& Balance(Currency currency) { return currency == Currency::Hard ? Player().hardCurrency : Player().softCurrency; }

int64_t ExperienceOfLevel(int level) {
    return CalcUtils::CalculateExperience(Commander().experienceBase, Commander().experienceModifiers, level);
}

void ChangeStage(int level) {
    Player().stageLevel = level;
    // The attempts are counted per stage, so a change of stage starts them again.
    Player().previousStageIndex = 0;
}

template <class Counts>
int DamageOf(Counts counts) {
    int damage = 0;
    for (const UnitData& unit : Commander().units) {
        if (counts(unit)) damage += unit.damage;
    }
    return damage;
}

}  // namespace

GameData& GetGame() { return Engine::Need(root.get(), "the game's state"); }
CommanderData& Commander() { return Player().commander; }
bool HasGame() { return root != nullptr; }
void SetGame(std::unique_ptr<GameData> game) {
    root = std::move(game);
    // The context gets a plain pointer into what root owns, so it has to be registered anew
    // whenever root is replaced.
    Framework::ContextBuilder::Create().BeginContext("game_context").PutData("game_data", root.get(), true);
}

void ListenToStages() {
    // Being static, the subscription is made once however often this is called, and it lasts until
    // the program ends.
    static const Engine::Connection listening = GameEvents::OnGameInitializing.Subscribe(nullptr, [](GameData& game) {
        UpdateHealthContext(GetWallMaxHealth());
        UpdateContext();
        if (game.world && game.world->stage.level == 1) SetXPTo(0, true);
    });
}

int GetCurrency(Currency currency) { return Balance(currency); }
bool HasEnoughCurrency(int amount, Currency currency) { return Balance(currency) >= amount; }

bool SpendCurrency(int amount, Currency currency) {
    // Checked before anything changes, so the balance can't fall below zero through a price. A
    // price equal to the balance is accepted and leaves 0.
    if (!HasEnoughCurrency(amount, currency)) return false;
    Balance(currency) -= amount;
    OnCurrencyChanged.Raise(currency, Balance(currency));
    UpdateCurrencyContext();
    Save();
    return true;
}

void EarnCurrency(int amount, Currency currency, bool save) {
    SetCurrency(currency, Engine::Sum(Balance(currency), amount), save);
}

void SetCurrency(Currency currency, int amount, bool save) {
    Balance(currency) = amount;
    OnCurrencyChanged.Raise(currency, amount);
    UpdateCurrencyContext();
    UpdateContext();
    SaveIf(save);
}

int64_t GetXP() { return Commander().experience; }

void SetXPTo(int64_t experience, bool save) {
    // Reaching the next level's amount does not raise the level; that waits for AdvanceLevel.
    Commander().experience = experience;
    UpdateLevelContext();
    SaveIf(save);
}

void GainExperience(int amount, bool save) { SetXPTo(GetXP() + amount, save); }
int64_t GetXpRequiredForNextLevel() { return ExperienceOfLevel(Commander().level); }

int64_t GetTotalXP() {
    int64_t total = GetXP();
    // Adds the full requirement of each level already passed: at level 3 with 40 points, that of
    // level 1, that of level 2, and 40.
    for (int level = 1; level < Commander().level; ++level) total += ExperienceOfLevel(level);
    return total;
}

bool CanAdvanceLevel() { return GetXP() >= GetXpRequiredForNextLevel(); }

bool AdvanceLevel() {
    if (!CanAdvanceLevel()) return false;
    SetCommanderLevel(Commander().level + 1);
    return true;
}

int GetCommanderLevel() { return Commander().level; }

void SetCommanderLevel(int level) {
    Commander().level = level;
    // Experience counts within one level, so each change of level starts it at 0, whatever was
    // gathered beyond the requirement.
    Commander().experience = 0;
    UpdateLevelContext();
    UpdateBarracksContext();
    UpdateMagicWellContext();
    UpdateForgeContext();
    UpdateWallContext();
    UpdateUnitsContext();
    // Raised before the save, so what listeners change in the record is part of the same write.
    OnPlayerLevelUp.Raise();
    Save();
}

GameData& CreateWorld() {
    GameData& game = GetGame();
    game.world = WorldFactory::CreateNew(game.player.stageLevel);
    // Raised before it is read: the first world after a change of stage has index 1, a second
    // attempt index 2. This does not save.
    game.world->stage.index = ++game.player.previousStageIndex;
    return game;
}

int GetCurrentStage() { return Player().stageLevel; }
bool IsInFirstStages() { return GetCurrentStage() < 3; }

void SetCurrentStage(int level) {
    ChangeStage(level);
    UpdateStageContext();
    Save();
}

void AdvanceStage() {
    ChangeStage(Player().stageLevel + 1);
    UpdateStageContext();
    Save();
    // Raised after the save, unlike the level-up event, so a listener that changes the record has
    // to save for itself.
    OnStageLevelUp.Raise();
}

void AdvanceWave() {
    ++GetGame().Stage().currentWaveIndex;
    UpdateStageContext();
}

int GetCurrentWave() { return GetGame().Stage().currentWaveIndex; }
int GetWaveCount() { return GetGame().Stage().waveCount; }
// The index counts waves already passed: with 3 waves it is true from index 3 on.
bool AreWavesFinished() { return GetCurrentWave() >= GetWaveCount(); }
bool CanSeeEvent() { return GetCurrentStage() > 3; }
bool CanJoinEvent() { return GetCurrentStage() > 10; }

void GiveStageChest(const ChestData& chest, bool save) {
    Player().chests.push_back(chest);
    SaveIf(save);
}

const std::vector<ChestData>& GetChests() {
    // Gives callers a reference that stays valid even when there is no game yet.
    static const std::vector<ChestData> none;
    return HasGame() ? Player().chests : none;
}

int GetChestCount() { return static_cast<int>(GetChests().size()); }

std::optional<ChestData> GetFirstChest() {
    return GetChests().empty() ? std::nullopt : std::optional(GetChests().front());
}

std::optional<ChestData> GetLastChest() {
    return GetChests().empty() ? std::nullopt : std::optional(GetChests().back());
}

void OpenChest(const ChestData& chest, bool save) {
    auto& chests = Player().chests;
    // Chests are told apart by value alone, so one of several equal chests goes. If none matches,
    // the list stays as it is.
    if (const auto held = std::ranges::find(chests, chest); held != chests.end()) chests.erase(held);
    SaveIf(save);
}

void RemoveLastChest() {
    Engine::Log::Plain("Chest count: {0}", GetChestCount());
    if (const auto last = GetLastChest()) OpenChest(*last, false);
    Engine::Log::Plain("Chest count: {0}", GetChestCount());
}

bool CanSeeAds() { return Player().canSeeAds; }
bool DidIAP() { return Player().didIAP; }
bool HasRemoveAds() { return Player().hasRemoveAds; }
bool HasSkipRV() { return Player().hasSkipRV; }
bool HasStarterPack() { return Player().hasStarterPack; }

void SetCanSeeAds(bool value, bool save) {
    Player().canSeeAds = value;
    SaveIf(save);
}

void SetDidIAP(bool value, bool save) {
    Player().didIAP = value;
    SaveIf(save);
}

void AddRemoveAds() {
    Player().hasRemoveAds = true;
    Save();
}

void AddSkipRV() { SetSkipRV(true); }

void SetSkipRV(bool value) {
    Player().hasSkipRV = value;
    Save();
}

void AddStarterPack() {
    Player().hasStarterPack = true;
    // Saves as well, so one write covers both flags.
    AddRemoveAds();
}

int GetStars() { return Player().stars; }

void SetStars(int starCount, bool save) {
    Player().stars = starCount;
    SaveIf(save);
}

bool HaveEnoughStarForTournament() { return GetStars() >= 0; }
int GetHighestBadge() { return Player().highestBadge; }
int GetCurrentBadge() { return Player().currentTournamentBadge; }
int LastBadgeGained() { return Player().userGainedNewBadge; }

void SetHighestBadge(int badgeId) {
    GameServices::GetDB().SetBool("highest_badge_earned", true, true);
    Player().highestBadge = badgeId;
}

void SetCurrentBadge(int badgeId) {
    GameServices::GetDB().SetBool("current_badge_changed", true, true);
    Player().currentTournamentBadge = badgeId;
}

int CalculateHigherBadge(int firstBadgeId, int secondBadgeId) {
    // 0 means no badge and would win as the smaller number, so it is handled first: 0 and 7 give
    // 7, 0 and 0 give 0. Otherwise the smaller one is better: 3 and 7 give 3.
    if (firstBadgeId == 0 || secondBadgeId == 0) return firstBadgeId + secondBadgeId;
    return std::min(firstBadgeId, secondBadgeId);
}

int GetHardCurrencyForCurrentBadge() {
    // Badges repeat in groups of 50: badge 52 counts as 2 and earns 200. Badge 50 becomes 0 and
    // earns nothing, as do 6 to 49.
    const int badge = GetCurrentBadge() % 50;
    return badge >= 1 && badge <= static_cast<int>(kBadgeRewards.size()) ? kBadgeRewards[badge - 1] : 0;
}

void GainHardCurrencyForBadge() {
    const int diamonds = GetHardCurrencyForCurrentBadge();
    // Not saved here; the caller has to save afterwards.
    EarnCurrency(diamonds, Currency::Hard, false);
    AnalyticsUtils::SendEconEarnEvent("badge_reward", GetCurrentStage() - 1, Currency::Hard, diamonds);
}

void ResetPlayerName() {
    Player().didChangePlayerName = false;
    // Asks for a new name directly, since UpdateTournamentName would keep the present one.
    Player().tournamentPlayerName = PlayerFactory::NewGuestName();
}

int GetEnemyTypeHealth(std::string_view type) { return EnemyFactory::CreateForStage(GetCurrentStage(), type).health; }
int GetWallMaxHealth() { return Commander().wall.health; }

int GetUnitsDamage(UnitType row) {
    return DamageOf([row](const UnitData& unit) { return unit.type == row; });
}

int GetTotalArmyDamage() {
    return DamageOf([](const UnitData&) { return true; });
}

const std::vector<std::shared_ptr<TutorialData>>& GetTutorials() { return Player().tutorials; }

}  // namespace ZazaVediv::Plonko::PlayerUtils
