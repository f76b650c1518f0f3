/*
 * Builds the list of what testers can change in the running game, and finds and applies an option
 * by its name. Button, Number, Choice and Switch wrap functions of the game as a read and a write
 * that deal in text, and AllCategories puts the results into groups. The list holds no values of
 * its own: a read asks the game each time. Use goes through Get, calls the option's write and then
 * tells the listeners of PropertyChanged.
 */
#include "Debug/DebugPanelOptions.h"

#include <algorithm>
#include <array>

#include "Debug/Presets.h"
#include "Engine/Core/Application.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Battle/Constants.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/GameServices.h"
#include "Game/Interface/Clouds.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Main.h"
#include "Game/Player/CommanderFactory.h"
#include "Game/Player/HeroUnitFactory.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerFactory.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Player/UnitFactory.h"
#include "Game/Player/UnitUtils.h"
#include "Game/Services/ChestService.h"
#include "Game/Services/OfferProvider.h"
#include "Game/Services/StartServices.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko::Debug {
namespace {

using namespace Engine;
using Kind = DebugOption::Kind;

CommanderData& Commander() { return PlayerUtils::GetGame().player.commander; }
Framework::IPersistencyService& DB() { return GameServices::GetDB(); }

// What options are made of

DebugOption Button(std::string name, std::function<void()> run) {
    // The action ignores the text it is given. There is no read, so whoever shows options has to
    // look at the kind before asking for a value.
    return {std::move(name), Kind::Button, nullptr, [run = std::move(run)](const std::string&) { run(); }, {}};
}

double ToNumber(const std::string& text) {
    const auto number = Text::ToNumber(text);
    // FormatError is what DebugOption promises for a text that does not fit.
    if (!number) throw FormatError("\"" + text + "\" is no number");
    return *number;
}

// Whole or not, as what is read and written is.
template <class Get, class Set>
DebugOption Number(std::string name, Get get, Set set) {
    using Value = decltype(get());
    // The type that get returns decides here: for a whole number the text goes through TruncateTo,
    // so set receives that type and not a double.
    const auto write = [set](const std::string& text) {
        if constexpr (std::is_integral_v<Value>) set(TruncateTo<Value>(ToNumber(text)));
        else set(ToNumber(text));
    };
    return {std::move(name), Kind::Number, [get] { return std::to_string(get()); }, write, {}};
}

// get and set speak of the place among the choices.
template <class Get, class Set>
DebugOption Choice(std::string name, std::vector<std::string> choices, Get get, Set set) {
    // Finds the text without regard to case and passes on its place, so "true" in {"False",
    // "True"} calls set with 1. An unknown text throws with the list of what is possible, and set
    // is not called.
    const auto write = [choices, set](const std::string& text) {
        const auto chosen = std::ranges::find_if(choices, [&](auto& each) { return Text::EqualNoCase(each, text); });
        if (chosen == choices.end()) throw FormatError("it can be " + Text::Join(choices, ", "));
        set(static_cast<int>(chosen - choices.begin()));
    };
    // at() throws if get gives a place outside the list, instead of reading past its end.
    return {std::move(name), Kind::Choice, [choices, get] { return choices.at(get()); }, write, choices};
}

// A bool serves as the place among the choices, false as 0 and true as 1, so "False" has to stay
// first.
DebugOption Switch(std::string name, bool (*get)(), void (*set)(bool)) {
    return Choice(std::move(name), {"False", "True"}, get, set);
}

// No active menu counts as being elsewhere, and so does a village that is still behind clouds.
bool IsInVillage(const Main& main) {
    const MenuSystem::Menu* screen = main.Menus().ActiveMenu();
    return screen && screen->Type() == MenuSystem::MenuType::Main && !CloudsController::IsOn();
}

// The village's button does not lead there: it begins by itself as soon as the player is in the village.
Routine BeginFirstStage(Main& main) {
    while (!IsInVillage(main)) co_await Wait::NextFrame();
    // The stage is checked again because it may have changed during the frames spent waiting.
    if (PlayerUtils::GetCurrentStage() == 1) main.PlayBehindClouds();
}

// The village follows at once.
void UpdateVillage() {
    ChestService::Instance().CheckChestState();
    UiUtils::UpdateMap();
    UiUtils::UpdateChestCountContext();
    // Raised on each call, even when the level is the same, so a listener cannot take it as proof
    // of a new level.
    PlayerUtils::OnPlayerLevelUp.Raise();
    auto* main = Scene::FindComponent<Main>();
    // Only the first stage begins by itself. Without a Main in the scene there is nothing to run
    // the routine on, and only the refresh above takes place.
    if (main && PlayerUtils::GetCurrentStage() == 1) main->StartRoutine(BeginFirstStage(*main));
}

void SetStage(int stage) {
    // Anything below 1 becomes 1. The stage is set first because UpdateVillage reads it.
    PlayerUtils::SetCurrentStage(std::max(stage, 1));
    UpdateVillage();
}

// Persistence

// The game goes on as a new player's. A battle that is on keeps its stage.
void ClearAllData() {
    // A reference, so the assignments below replace the data that the game is using.
    GameData& game = PlayerUtils::GetGame();
    // Has to come before the two saves, which write the new player and heroes into the emptied
    // store; afterwards it would delete them again.
    DB().DeleteAll();
    game.player = PlayerFactory::CreateDefault();
    game.heroUnits = HeroUnitFactory::CreateDefault();
    PlayerUtils::Save();
    HeroUnitUtils::Save(game.heroUnits);
    PlayerUtils::UpdateContext();
    UpdateVillage();
}

void ClearAllDataAndQuit() {
    DeleteAllDataFromDevice();
    Application::Quit();
}

void CompleteTutorials() {
    for (const auto& tutorial : PlayerUtils::GetTutorials()) tutorial->isCompleted = true;
    // Raises the stage to at least 3 and never lowers it: 1 becomes 3, while 7 stays 7. With that
    // UpdateVillage does not start the first stage.
    SetStage(std::max(PlayerUtils::GetCurrentStage(), 3));
}

void ResetStarterPackAndQuit() {
    OfferProvider::Instance().ResetOfferStatus(OfferProvider::OFFER_STARTER_PACK);
    Application::Quit();
}

// Barracks

void AddUnit(UnitType row) {
    // A row that has units grows through AddNewUnit. An empty one gets a base unit, which is put
    // in and saved here. The cast drops any result, so that the call can stand in the return of a
    // void function.
    if (!UnitUtils::GetUnits(row).empty()) return static_cast<void>(UnitUtils::AddNewUnit(row));
    Commander().units.push_back(UnitFactory::CreateBaseUnit(row));
    PlayerUtils::Save();
}

// The damage of a ball, which tells its level: one of the first level has 10.
DebugOption Powers(std::string name, UnitType row) {
    const auto get = [row] {
        const auto units = UnitUtils::GetUnits(row);
        // The first unit speaks for the whole row, and an empty row reads as 0.
        return units.empty() ? 0 : units.front().damage;
    };
    const auto set = [row](int power) {
        const size_t count = UnitUtils::GetUnits(row).size();
        // Turns damage into a level: 10 gives level 1 and 15 gives level 6. The row keeps its
        // count but all its units become equal, and an empty row stays empty.
        UnitUtils::ReplaceUnits(row, std::vector(count, UnitFactory::CreateUnit(row, power - 9)));
        PlayerUtils::UpdateBarracksContext();
        PlayerUtils::Save();
    };
    return Number(std::move(name), get, set);
}

// Buildings, with the price of their tier

void SetWallLevel(int tier) {
    WallData& wall = Commander().wall;
    // The assignment yields the commander's own wall, so SetTier works on that and not on a
    // temporary. Starting from a new wall leaves nothing of the old one behind.
    SetTier(wall = WallFactory::CreateNew(), tier);
    // Health follows from the tier, 10 at tier 1 and 14 at tier 5.
    wall.health = tier + 9;
    PlayerUtils::UpdateWallContext();
    PlayerUtils::Save();
}

void SetMagicWellLevel(int tier) {
    // As with the wall, the tier is set on the stored well, right after a new one has replaced the
    // old.
    SetTier(Commander().magicWell = MagicWellFactory::CreateNew(), tier);
    PlayerUtils::UpdateMagicWellContext();
    PlayerUtils::Save();
    UpdateVillage();
}

DebugOption HeroPower(std::string name, HeroType type) {
    const auto set = [type](int level) {
        HeroUnitUtils::GetHeroUnitOfType(type)->level = level;
        // Saves the whole list of heroes, not just the one whose level was set.
        HeroUnitUtils::Save(HeroUnitUtils::GetHeroUnits());
        PlayerUtils::UpdateContext();
    };
    return Number(
        std::move(name), [type] { return HeroUnitUtils::GetHeroUnitOfType(type)->level; }, set);
}

// Variants of the game, each with the text that is stored for it. Any other text counts as the one named last.

enum class ABTestDifficultyVariant { Easy, Normal, Hard, Default };
enum class ABTestSagaVariant { Control, Test };
enum class ABTestSkipRVVariant { Control, Test };
enum class ABTestAdTimingVariant { Control, FirstStage, SecondStage };

// Ties an enum to the texts stored for it by position alone: the text at place i belongs to the
// enumerator with the number i, so both have to keep the same order. For the difficulty, "control"
// is at place 1 and shows as Normal.
template <class Variant>
DebugOption Test(std::string name, std::string key, std::vector<std::string> stored, Variant otherwise) {
    std::vector<std::string> names;
    for (size_t i = 0; i < stored.size(); ++i) names.push_back(EnumName(static_cast<Variant>(i)));
    const auto get = [=] {
        const auto found = std::ranges::find(stored, DB().GetString(key));
        return found == stored.end() ? static_cast<int>(otherwise) : static_cast<int>(found - stored.begin());
    };
    // The list shows the enumerators' names but stores the text at the same place, so choosing
    // Hard writes "hard".
    return Choice(std::move(name), names, get, [=](int variant) { DB().SetString(key, stored[variant], true); });
}

std::vector<DebugCategory> AllCategories() {
    using namespace PlayerUtils;
    // Makes the option for one currency. The kind is copied into both functions, since they run
    // long after this call has returned.
    const auto currency = [](std::string name, Currency kind) {
        return Number(
            std::move(name), [kind] { return GetCurrency(kind); },
            [kind](int amount) { SetCurrency(kind, amount, true); });
    };
    std::vector<DebugOption> presets;
    // The function keeps a reference to the entry in kPresets, not a copy, so that table has to
    // outlive the options.
    for (const Preset& preset : kPresets) presets.push_back(Button(preset.Name(), [&preset] { preset.Apply(); }));

    // The names here are what Get searches for, so they have to differ by more than case, across
    // categories too. Some setters limit what they pass on: a PlayerLevel of 0 becomes 1, and an
    // AttackLine of 25 becomes 10.
    return {
        {"Persistence",
         {Button("ClearAllData", ClearAllData), Button("ClearAllData_AndQuit", ClearAllDataAndQuit),
          Button("CompleteTutorials", CompleteTutorials), Button("ResetStarterPack_AndQuit", ResetStarterPackAndQuit)}},
        {"Barracks",
         {Button("AddFrontlineUnit", [] { AddUnit(UnitType::Frontline); }),
          Button("AddBacksideUnit", [] { AddUnit(UnitType::Backside); }),
          Powers("SetFrontlinePowers", UnitType::Frontline), Powers("SetBacklinePowers", UnitType::Backside)}},
        {"Presets", presets},
        {"Ads",
         {Switch("CanSeeAds", CanSeeAds, [](bool value) { SetCanSeeAds(value, false); }),
          Switch("DidIAP", DidIAP, [](bool value) { SetDidIAP(value, false); })}},
        {"Currency", {currency("Gold", Currency::Soft), currency("Diamond", Currency::Hard)}},
        {"Game",
         {Number("PlayerLevel", GetCommanderLevel, [](int level) { SetCommanderLevel(std::max(level, 1)); }),
          Number("PlayerExperience", GetXP, [](int64_t experience) { SetXPTo(experience, true); }),
          Number("PlayerStars", GetStars, [](int stars) { SetStars(stars, true); }),
          Number("Stage", GetCurrentStage, SetStage),
          Number(
              "UpdateStage", [] { return DB().GetInt("updatestage", -1); },
              [](int stage) { DB().SetInt("updatestage", stage, true); }),
          Number("UpdateWallLevel", GetWallLevel, SetWallLevel),
          Number("UpdateAcademyLevel", GetMagicWellLevel, SetMagicWellLevel),
          Switch("SetSkipRVStatus", HasSkipRV, SetSkipRV)}},
        {"HeroUnits",
         {HeroPower("SetHotshotPower", HeroType::Hotshot), HeroPower("SetDrillPower", HeroType::Juggernaut),
          HeroPower("SetBlasterPower", HeroType::Kamikaze), HeroPower("SetBladePower", HeroType::Ninja),
          HeroPower("SetPoisonPower", HeroType::PoisonIvy), HeroPower("SetStormPower", HeroType::Stormcaller)}},
        {"AB Test",
         {Test("DifficultyVariant", "difficulty", {"easy", "control", "hard", ""}, ABTestDifficultyVariant::Default),
          Test("SagaMapVariant", "sagamap", {"control", "test"}, ABTestSagaVariant::Control),
          Test("SkipRVVariant", "rewarded_video", {"control", "rewarded_iap"}, ABTestSkipRVVariant::Control),
          Test("AdTimingVariant", "ad_timing", {"control", "first", "second"}, ABTestAdTimingVariant::Control)}},
        {"Input",
         {Number(
              "InputSmoothing", [] { return Constants::INPUT_SMOOTHING; },
              [](int places) { Constants::INPUT_SMOOTHING = std::max(places, 1); }),
          Number(
              "AttackLine", [] { return Constants::ATTACK_LINE_COUNT; },
              [](int lines) { Constants::ATTACK_LINE_COUNT = std::clamp(lines, 1, 10); })}},
    };
}

}  // namespace

// The categories are built here once, so a preset or option added to the tables shows up only in a
// new instance.
DebugPanelOptions::DebugPanelOptions() : _categories(AllCategories()) {}

DebugPanelOptions& DebugPanelOptions::Instance() {
    // Made at the first call and shared from then on, so references from Get stay valid while the
    // program runs.
    static DebugPanelOptions current;
    return current;
}

const DebugOption& DebugPanelOptions::Get(std::string_view name) const {
    for (const DebugCategory& category : _categories) {
        for (const DebugOption& option : category.options) {
            // The first match in the order of the list wins, whichever category it is in.
            if (Text::EqualNoCase(option.name, name)) return option;
        }
    }
    throw InvalidArgument("there is no option \"" + std::string(name) + "\"");
}

void DebugPanelOptions::Use(std::string_view name, const std::string& value) {
    const DebugOption& option = Get(name);
    // If the text does not fit, write throws and the event is not raised, so listeners hear only
    // of writes that came to their end. Writing the same value again does raise it.
    option.write(value);
    PropertyChanged.Raise(*this, option.name);
}

}  // namespace ZazaVediv::Plonko::Debug
