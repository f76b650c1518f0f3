#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Sprite.h"

// Writers of the "ui" values that no other room owns, and the signals that the battle gives its screen. All may be
// called as often as the caller likes: an equal value is silent.
namespace ZazaVediv::Plonko::UiUtils {

// The map strip, the number of chests and the rewarded flags: what the main screen shows when it appears.
void UpdateContext();

// Rewarded videos and power-ups

void UpdateRewardedStatus(bool available);
void UpdateSkipRV(bool owned);
void UpdatePowerUpHighlightStatus(bool highlighted);

// The battle screen

inline Engine::Event<> OnDisablePowerUpButtons;
inline Engine::Event<> OnEnablePowerUpButtons;
inline Engine::Event<> OnClosePowerUpToolTips;
inline Engine::Event<> OnOpenAttackContainerStatus;
inline Engine::Event<> OnCloseAttackContainerStatus;
inline Engine::Event<> OnOpenFastForwardButton;
inline Engine::Event<> OnCloseFastForwardButton;
inline Engine::Event<> OnCloseMageAnimation;

// Both refresh the rewarded flags first.
void EnablePowerUpButtons();
void DisablePowerUpButtons();
void OpenAttackContainerStatus();
void CloseAttackContainerStatus();
void OpenFastForwardButton();
void CloseFastForwardButton();
void CloseMageAnimation();

void UpdateEndAttackStatus(bool possible);
void UpdateChestStatus(bool active);

// The treasury: with true, exactly this one of its states is shown.

void UpdateTimeContainerContext(bool shown);
void UpdateReadyToOpenContainerContext(bool shown);
void UpdateNoChestContainerContext(bool shown);
void UpdateConnectionErrorContext(bool shown);
void DisableChestContainer(bool noWifi);
void UpdateRemainingTimeContext(int seconds);
void UpdateChestCountContext();
void UpdateChestUnlockCostContext(int diamonds);

// The counters of opened chests and badges; Cancel shows their final numbers at once.

void UpdateChestOpenPopupContext(int gold, int diamonds, int stars);
void UpdateChestOpenPopupContext(int gold);
void CancelChestOpenPopupAnimation();
void BadgeScreenDiamondCount(int diamonds);
void CancelBadgePopupAnimation();

// Tournament and live events

void UpdateStarCount();
// How far the player's stars lead from one badge to the next, from 0 to 1.
float CalculateStarRatio();
void ToggleLiveEventBackground(bool active);
void UpdateLiveEventCountingDown(bool countingDown);
void UpdateLiveEventStarted(bool started);

// Offers, purchases and other texts

void UpdateLimitedTimeOfferTimeText(Engine::TimeSpan left);
void UpdateLimitedTimeOfferRewardText(int diamonds, int coins);
void UpdateLimitedTimeOfferPriceText(const std::string& price);
// "success", "fail", or anything else while it still loads.
void UpdateRestorePurchasesPopup(std::string_view status);
void UpdateCredits(const std::string& text);
void UpdateFacebookGiftcount(int count);
void UpdateFlag(std::string_view countryCode);
// The player's flag; the one named "_" when the stored country has none.
Engine::Sprite GetFlag();

// The strip of stage pins

// The player's stage with the two before and the two after it.
void UpdateMap();
void PopulateProgressionMap(int currentStage, int minStage, int maxStage);
// The same with the pins moving one place on.
void UpdateMapProgression();
void AnimateMapProgression(int minStage, int stageCount);

// The background

// The region's picture: that of the first stage, or of the player's own.
void UpdateBackgrounds(bool setToDefault);
// Deals bases, details and grass anew over the 54 cells.
void UpdateGrids(bool setToDefault);
std::vector<Engine::Sprite> LoadSprites();
std::vector<Engine::Sprite> LoadSagaSprites();
// The first sprite of that name; empty when there is none.
Engine::Sprite GetSpriteFromPack(const std::vector<Engine::Sprite>& sprites, std::string_view name);

}  // namespace ZazaVediv::Plonko::UiUtils
