/*
 * Plays the award of a badge in two parts: the badge grows, then the reward and the buttons appear
 * and the diamonds fly to the purse. What was gained is booked and saved before the first part, so
 * the animation only depicts it. The share screen can cover the popup in between, and
 * shareMenuShown keeps the show from being ended or played anew.
 */
#include "Game/Interface/Results/BadgeGainPopup.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/TournamentUtils.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

using Engine::Tween;

void BadgeViewController::Init(int badgeId) {
    auto& image = *Object().Get<Engine::Image>();
    image.sprite = TournamentUtils::GetBadgeSprite(badgeId);
    // Without a sprite the image is switched off.
    image.SetEnabled(static_cast<bool>(image.sprite));
    // Ranks 4 to 50 are written out; 3 and 51 both leave the text empty.
    Rank->text = badgeId > 3 && badgeId <= 50 ? std::to_string(badgeId) : "";
}

void BadgeGainPopup::OnStart() {
    OnTap(*this, {OkButton}, &BadgeGainPopup::OnOkButtonClicked);
    OnTap(*this, {ShareButton}, &BadgeGainPopup::OnShareButtonClicked);
}

void BadgeGainPopup::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    // Back from the share screen: going on would book the reward a second time.
    if (shareMenuShown) return;
    BeginShow(*_light);
    const int badgeId = PlayerUtils::LastBadgeGained();
    BadgeName->text = TournamentUtils::GetBadgeNameTranslated(badgeId);
    badge->Init(badgeId);
    GameServices::GetDB().SetInt("lastbadge", badgeId, true);
    PlayerUtils::GainHardCurrencyForBadge();
    // Cleared before the save, so that the gain and the cleared mark are stored together.
    PlayerUtils::GetGame().player.userGainedNewBadge = 0;
    PlayerUtils::Save();

    ShowReward(false);
    badge->Object().SetLocalScale(0);
    Track(Tween::Scale(badge->Object(), {1, 1, 1}, 0.75f)).OnComplete([this] { SecondAnimPart(); });
    GameServices::GetAudioService().PlayEffect("badgescreen");
}

void BadgeGainPopup::SecondAnimPart() {
    static constexpr Piece kDiamond{"Diamond", Currency::Hard, {1.13f, 1.13f, 1.13f}, {3.5f, 1, 1.5f, 6.5f}, 0.6f,
                                    0.6f,      0.6f,           "diamondgain"};
    constexpr int kDiamondsAPiece = 10;

    EndSkipping();
    badge->Object().SetLocalScale(1);
    ShowReward(true);
    const int diamonds = PlayerUtils::GetHardCurrencyForCurrentBadge();
    UiUtils::BadgeScreenDiamondCount(diamonds);
    // Whole pieces only: 25 diamonds make 2. The full amount is handed to Fly beside them.
    const auto pieces = static_cast<float>(diamonds / kDiamondsAPiece);
    // After a skip the purse is shown at once, with no flight.
    if (IsSkipped()) ShowPurse(Currency::Hard);
    else Fly(kDiamond, Diamond->Position().XY(), *diamondIcon, diamonds, pieces);
}

void BadgeGainPopup::ShowReward(bool shown) {
    for (const auto& button : {OkButton, ShareButton}) button->Object().SetActive(shown);
    Diamond->SetActive(shown);
}

void BadgeGainPopup::OnSkip() { UiUtils::CancelBadgePopupAnimation(); }

void BadgeGainPopup::OnMenuDidDisappear() {
    Menu::OnMenuDidDisappear();
    if (!shareMenuShown) EndShow();
}

void BadgeGainPopup::OnOkButtonClicked() {
    GameServices::GetDB().SetBool("current_badge_changed", false, true);
    // Must come before the pop: OnMenuDidDisappear ends the show only when this is false, and the
    // next badge needs its full show.
    shareMenuShown = false;
    Manager().Pop();
}

void BadgeGainPopup::OnShareButtonClicked() {
    shareMenuShown = true;
    AnalyticsUtils::SendUIEvent("share_open", "badge_gain_popup");
    PlayTap();
    GameServices::GetDB().SetString("sharescreen", "earnbadge", true);
    Manager().PresentMenu(MenuSystem::MenuType::Share);
}

}  // namespace ZazaVediv::Plonko
