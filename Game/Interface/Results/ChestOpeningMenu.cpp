/*
 * Runs the show of an opening chest in stages: it pays through OpenChest at once, waits, lets the
 * counters rise, then settles them and sends coins and diamonds to the purses. The stages follow
 * from tracked tweens, so a tap, which completes these, takes the same path with IsSkipped set and
 * the flights left out. The list of counters is filled as the screen appears, read by the later
 * stages, and emptied as it disappears, when the orb goes back to its pool.
 */
#include "Game/Interface/Results/ChestOpeningMenu.h"

#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Animator.h"
#include "Game/Content/UnitVisualFactory.h"
#include "Game/Core/CalcUtils.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/Currency.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/UnitUtils.h"
#include "Game/Services/ChestService.h"
#include "Game/Stage/ChestData.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

using Engine::SceneObject;
using Engine::Tween;
using Engine::Vec2;
using Engine::Vec3;

namespace {

// Gold per flying coin: 250 gold gives 2.5 pieces, for which Fly launches 3 coins.
constexpr float kCoinWorth = 100;
constexpr Vec2 kGoldPlace{-2.1f, 3.87f}, kDiamondPlace{2.31f, 3.87f}, kGoldAlonePlace{-1.34f, 1.8f};
constexpr Vec2 kInChest[] = {{-0.6f, -3.68f}, {0.7f, -3.96f}};  // the counters of gold and of diamonds

void PutAt(SceneObject& object, Vec2 place) { object.SetPosition(Vec3(place, object.Position().z)); }

}  // namespace

// The chest's content

ChestOpeningMenu::Content ChestOpeningMenu::Pay(const ChestData& chest, std::string_view type) {
    PlayerUtils::EarnCurrency(chest.hardCurrency, Currency::Hard, false);
    PlayerUtils::EarnCurrency(chest.softCurrency, Currency::Soft, false);
    AnalyticsUtils::SendEconEarnEvent("chest", chest.earnedStage, Currency::Hard, chest.hardCurrency);
    AnalyticsUtils::SendEconEarnEvent("chest", chest.earnedStage, Currency::Soft, chest.softCurrency);
    PlayerUtils::OpenChest(chest, false);

    Content content{chest.softCurrency, chest.hardCurrency, {}};
    // Room, row and level are read before the unit is added, so the event reports the army as it
    // was. With a full army it reports level 0 and the Frontline row.
    const bool hasRoom = UnitUtils::IsUnitSlotAvailable();
    const UnitType row = hasRoom ? UnitUtils::GetAvailableSlot() : UnitType::Frontline;
    AnalyticsUtils::SendChestOpenEvent(type, chest.softCurrency, chest.hardCurrency,
                                       CalcUtils::CalculateTP(chest.earnedStage),
                                       hasRoom ? UnitUtils::GetUnitLevel(row) : 0, row);
    if (hasRoom) content.unit = UnitUtils::AddNewUnit(row);
    PlayerUtils::Save();  // all of it at once, with the price where there was one
    return content;
}

void ChestOpeningMenu::ShowContent(const ChestData& chest) {
    UiUtils::UpdateChestOpenPopupContext(chest.softCurrency, chest.hardCurrency,
                                         CalcUtils::CalculateTP(chest.earnedStage));
    UiUtils::UpdateContext();
    ChestService::Instance().CheckChestState();
}

// The show

void ChestOpeningMenu::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    BeginShow(*endScreenlight);
    ShowButtons(false);

    const std::optional<Content> content = OpenChest();
    GameServices::GetAudioService().PlayEffect("chestunlocked");
    // The buttons otherwise come from SettleCounters, which this path does not reach, so they are
    // shown here.
    if (!content) {
        EndSkipping();
        ShowButtons(true);
        return;
    }
    _unit = content->unit;
    const float coins = static_cast<float>(content->gold) / kCoinWorth;
    // Gold must stay first: SettleCounters and OnMenuWillDisappear match these entries to their
    // tables by index.
    _counters = {{gold, goldIcon, _hasGoldOnly ? kGoldAlonePlace : kGoldPlace, content->gold, coins}};
    if (!_hasGoldOnly) {
        const auto pieces = static_cast<float>(content->diamonds);
        _counters.push_back({diamond, diamondIcon, kDiamondPlace, content->diamonds, pieces});
    }
    Track(Tween::Call(this, 2.5f, [this] { ShowCounters(); }));
}

void ChestOpeningMenu::ShowCounters() {
    for (const Counter& each : _counters) each.object->SetActive(true);
    if (_unit) ShowOrb(*_unit);
    if (IsSkipped()) return SettleCounters();
    for (const Counter& each : _counters) {
        Tween& rising = Track(Tween::Move(*each.object, Vec3(each.place, each.object->Position().z), 0.5f));
        // Only the last counter carries the callback, so settling happens once although two may
        // rise.
        if (&each == &_counters.back()) rising.OnComplete([this] { SettleCounters(); });
    }
}

void ChestOpeningMenu::ShowOrb(const UnitData& unit) {
    OrbEarned->SetActive(true);
    _orb = Bring("Orb", {});
    _orb->GetInChildren<Engine::SpriteRenderer>()->sprite =
        UnitVisualFactory::Instance().GetUnitVisual(unit.powerLevel);
    if (IsSkipped()) _orb->GetInChildren<Engine::Animator>()->Play("ChestOpenUnit", 1);
}

void ChestOpeningMenu::SettleCounters() {
    // Static, because a Flight keeps only a reference to its Piece, and later launches and
    // arrivals still read it after this method has returned.
    static constexpr Piece kPieces[] = {
        {"Coin", Currency::Soft, {1.37f, 1.7f, 1.7f}, {-1.5f, 5.7f, 3, 1.56f}, 0.325f, 0.425f, 0.75f, "prizecount"},
        {"Diamond", Currency::Hard, {1.13f, 1.13f, 1.13f}, {2, 5.7f, 3, 1.56f}, 0.325f, 0.425f, 0.75f, "prizecount"},
    };
    // From here a tap no longer skips, yet IsSkipped keeps its answer for the loop below.
    EndSkipping();
    ShowButtons(true);
    for (const Counter& each : _counters) {
        PutAt(*each.object, each.place);
        each.object->SetActive(!_hasGoldOnly);
    }
    currencyTopContainer->SetActive(true);
    currencyMiddleContainer->SetActive(true);
    for (size_t i = 0; i < _counters.size(); ++i) {
        const Counter& from = _counters[i];
        // Runs for every coin that turns, and OnSkip calls OnCoinsSeen as well, so an override
        // must bear repeated calls.
        const auto onTurn = [this, isCoin = i == 0] {
            if (isCoin) OnCoinsSeen();
        };
        if (IsSkipped()) ShowPurse(kPieces[i].currency);
        else Fly(kPieces[i], from.place, *from.purse, from.worth, from.pieces, onTurn);
    }
}

void ChestOpeningMenu::OnSkip() {
    chestAnimator->Play("Chest3D_Open", 1);
    UiUtils::CancelChestOpenPopupAnimation();
    OnCoinsSeen();
}

void ChestOpeningMenu::OnMenuWillDisappear() {
    Menu::OnMenuWillDisappear();
    // Comes before the counters are put back, so that no tracked tween goes on moving them.
    EndShow();
    for (size_t i = 0; i < _counters.size(); ++i) {
        PutAt(*_counters[i].object, kInChest[i]);
        _counters[i].object->SetActive(false);
    }
    _counters.clear();
    OrbEarned->SetActive(false);
    currencyTopContainer->SetActive(false);
    currencyMiddleContainer->SetActive(false);
    // The exchange empties the reference, so a later disappearance does not return the same orb
    // twice.
    if (_orb) ObjectPool::GetInstance().ReturnObject(std::exchange(_orb, nullptr).Get());
}

}  // namespace ZazaVediv::Plonko
