// Operations that wait for the player record and the services. They do nothing until those stand.
#include "Game/Core/AnalyticsUtils.h"
#include "Game/Interface/PlayerValues.h"
#include "Game/Interface/UiUtils.h"

namespace ZazaVediv::Plonko {

namespace UiUtils {
void UpdateContext() {}
void ListenToStages() {}
void UpdateUseablePowerUpCounts() {}
void UpdatePowerUpsDamage() {}
void EnablePowerUpButtons() { OnEnablePowerUpButtons.Raise(); }
void DisablePowerUpButtons() { OnDisablePowerUpButtons.Raise(); }
void EnemyHitWallAnimation(std::string_view, Engine::Vec3) {}
void UpdateChestCountContext() {}
void UpdateStarCount() {}
float CalculateStarRatio() { return 0; }
void UpdateLimitedTimeOfferTimeText() {}
void UpdateFlag(std::string_view) {}
Engine::Sprite GetFlag() { return {}; }
void UpdateMap() {}
void PopulateProgressionMap(int, int, int) {}
void UpdateMapProgression() {}
void AnimateMapProgression(int, int) {}
void UpdateBackgrounds(bool) {}
void UpdateGrids(bool) {}
std::vector<Engine::Sprite> LoadSprites() { return {}; }
std::vector<Engine::Sprite> LoadSagaSprites() { return {}; }
Engine::Sprite GetSpriteFromPack(const std::vector<Engine::Sprite>&, std::string_view) { return {}; }
}  // namespace UiUtils

namespace PlayerUtils {
void UpdateContext() {}
void UpdateLevelContext() {}
void UpdateCurrencyContext() {}
void UpdateStageContext() {}
void UpdateHealthContext(int) {}
void UpdateBarracksContext() {}
void UpdateMagicWellContext() {}
void UpdateForgeContext() {}
void UpdateWallContext() {}
void UpdateUnitsContext() {}
void AnimateUnitBonusText(UnitType) {}
}  // namespace PlayerUtils

namespace AnalyticsUtils {
void SendEvent(std::string_view, EventData, bool) {}
void SendUIEvent(std::string_view, std::string_view) {}
void SendStartEvent(std::string_view) {}
void SendEndEvent(std::string_view) {}
void SendTutorialEvent(int, std::string_view) {}
void SendEconEarnEvent(std::string_view, int, Currency, int, std::optional<std::string_view>, std::optional<int>) {}
void SendEconSpendEvent(std::string_view, std::string_view, int, Currency, int) {}
void SendStoreFunnelEvent(std::string_view, std::string_view, std::optional<std::string_view>) {}
void SendLevelUpEvent(int) {}
void SendChestOpenEvent(std::string_view, int, int, int, int, UnitType) {}
void SendLanguageChangeEvent(std::string_view) {}
void SendChestGiftEvent(std::string_view, std::string_view) {}
void SendOfferEvent(std::string_view, std::string_view) {}
void SendHatSelectionEvent(std::string_view) {}
void SendRewardedFunnelEvent(std::string_view, std::string_view) {}
}  // namespace AnalyticsUtils

}  // namespace ZazaVediv::Plonko
