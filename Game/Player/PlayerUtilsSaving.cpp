#include "Game/Player/PlayerUtilsSaving.h"

#include <array>

#include "Engine/Core/Log.h"
#include "Engine/Records/Json.h"
#include "Framework/Services/Persistence/StoredRecord.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/GameServices.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerFactory.h"
#include "Game/Player/PlayerSaveData.h"
#include "Game/Player/PlayerUtils.h"

namespace ZazaVediv::Plonko {
namespace {

using Engine::Log;

const std::string kPlayerKey = "player";
// Which steps to today's form a stored record has behind it. Nothing depends on the last one.
const std::array<std::string, 4> kSteps = {"didMigrateToV2", "didMigrateToV3", "didMigrateToV4", "didMigrateToV5"};

bool HasTaken(size_t step) { return GameServices::GetDB().GetBool(kSteps[step]); }

void SetMigrated() {
    for (const std::string& step : kSteps) GameServices::GetDB().SetBool(step, true, true);
}

void Store(const PlayerData& player) {
    const std::string json = Engine::ToJson(PlayerSaveData(player));
    Log::Plain("Saving player json: {0}", json);
    GameServices::GetDB().SetString(kPlayerKey, json, true);
    SetMigrated();
}

struct ArmyProbe {
    std::optional<Engine::JsonText> units;
    FIELDS(ArmyProbe, units)
};

// Today's form has the army at its top level, the old one within the commander. The steps alone do not tell: the
// program may have ended between writing the record and noting the last step.
bool HasTodaysForm(const std::string& json) { return Engine::FromJson<ArmyProbe>(json).units.has_value(); }

std::string Migrated(const std::string& json) {
    if (HasTodaysForm(json)) {
        SetMigrated();
        return json;
    }
    auto player = Engine::FromJson<PlayerData>(json);
    if (!HasTaken(0)) {
        Log::Plain("Migrating player json to v2");
        player.tutorials.clear();
    }
    if (!HasTaken(1)) Log::Plain("Migrating player json to v3");
    Log::Plain("Migrating player json to v4");
    Store(player);
    return GameServices::GetDB().GetString(kPlayerKey);
}

PlayerData LoadStored(const std::string& json) {
    Log::Plain("Loaded player json: {0}", json);
    const bool isMigrated = HasTaken(0) && HasTaken(1) && HasTaken(2);
    return PlayerFactory::LoadFromSavedData(isMigrated ? json : Migrated(json));
}

}  // namespace

void PlayerUtils::Save() {
    const auto& world = GetGame().world;
    PlayerData player = GetGame().player;
    if (world && world->stage.chest && !IsInFirstStages()) player.chests.push_back(*world->stage.chest);
    Store(player);
}

PlayerData PlayerUtils::Load() {
    if (auto player = Framework::StoredRecord::FindOrTell(GameServices::GetDB(), kPlayerKey, LoadStored))
        return std::move(*player);
    Log::Plain("Creating default player");
    SetMigrated();
    return PlayerFactory::CreateDefault();
}

std::unique_ptr<GameData> GameFactory::Create() {
    auto game = std::make_unique<GameData>();
    game->player = PlayerUtils::Load();
    game->heroUnits = HeroUnitUtils::Load();
    return game;
}

}  // namespace ZazaVediv::Plonko
