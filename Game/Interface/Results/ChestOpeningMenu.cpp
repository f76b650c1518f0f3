#include "Game/Interface/Results/ChestOpeningMenu.h"

#include <algorithm>
#include <cmath>

#include "Engine/Clips/Animator.h"
#include "Engine/Core/Random.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Core/AnalyticsUtils.h"
#include "Game/Core/CalcUtils.h"
#include "Game/Core/ChestData.h"
#include "Game/Core/ChestService.h"
#include "Game/Core/Currency.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Core/PlayerUtils.h"
#include "Game/Core/TutorialController.h"
#include "Game/Core/UnitUtils.h"
#include "Game/Core/UnitVisualFactory.h"
#include "Game/Interface/Menus/MainMenu.h"
#include "Game/Interface/UiUtils.h"

namespace ZazaVediv::Plonko {

using Engine::Random;
using Engine::Ref;
using Engine::SceneObject;
using Engine::Tween;
using Engine::Vec2;
using Engine::Vec3;

namespace {

constexpr float kFront = -4.25f;  // pieces fly before everything else
constexpr float kLaunchSeconds = 0.75f;

constexpr float kCoinWorth = 100;
constexpr Vec2 kGoldPlace{-2.1f, 3.87f}, kDiamondPlace{2.31f, 3.87f}, kGoldAlonePlace{-1.34f, 1.8f};

// Gold and diamonds: what flies, where its counter lies in the closed chest, and how far it flies to the sides.
constexpr struct {
    const char* pool;
    Vec2 inChest;
    float minX, maxX;
    Vec3 scale;
} kPieces[] = {
    {"Coin", {-0.6f, -3.68f}, -1.5f, 1.5f, {1.37f, 1.7f, 1.7f}},
    {"Diamond", {0.7f, -3.96f}, 2, 5, {1.13f, 1.13f, 1.13f}},
};

void PutAt(SceneObject& object, Vec2 place) { object.SetPosition(Vec3(place, object.Position().z)); }

// As if it turned about its upright axis.
Tween Spin(SceneObject& piece) {
    const float width = piece.LocalScale().x;
    return Tween::Value(piece, 0, 1000, 0.8f, [&piece, width](float degrees) {
        if (!piece.IsActiveSelf()) return;  // it has arrived
        const Vec3 scale = piece.LocalScale();
        piece.SetLocalScale({width * std::cos(Engine::Radians(degrees)), scale.y, scale.z});
    });
}

}  // namespace

// The chest's content

ChestOpeningMenu::Content ChestOpeningMenu::Pay(const ChestData& chest, std::string_view type) {
    PlayerUtils::EarnCurrency(chest.hardCurrency, Currency::Hard, false);
    PlayerUtils::EarnCurrency(chest.softCurrency, Currency::Soft, false);
    AnalyticsUtils::SendEconEarnEvent("chest", chest.earnedStage, Currency::Hard, chest.hardCurrency);
    AnalyticsUtils::SendEconEarnEvent("chest", chest.earnedStage, Currency::Soft, chest.softCurrency);
    PlayerUtils::OpenChest(chest, true);

    Content content{chest.softCurrency, chest.hardCurrency, {}};
    const bool hasRoom = UnitUtils::IsUnitSlotAvailable();
    const UnitType row = hasRoom ? UnitUtils::GetAvailableSlot() : UnitType::Frontline;
    AnalyticsUtils::SendChestOpenEvent(type, chest.softCurrency, chest.hardCurrency,
                                       CalcUtils::CalculateTP(chest.earnedStage),
                                       hasRoom ? UnitUtils::GetUnitLevel(row) : 0, row);
    if (hasRoom) content.unit = UnitUtils::AddNewUnit(row);
    return content;
}

void ChestOpeningMenu::ShowContent(const ChestData& chest) {
    UiUtils::UpdateChestOpenPopupContext(chest.softCurrency, chest.hardCurrency,
                                         CalcUtils::CalculateTP(chest.earnedStage));
    UiUtils::UpdateContext();
    if (PlayerUtils::GetChestCount() > 0) GameServices::GetChestService().CheckChestState();
    else UiUtils::UpdateNoChestContainerContext(true);
}

// The show

void ChestOpeningMenu::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    GameServices::GetAudioService().PauseMusic();
    Track(Tween::Rotate(*endScreenlight, -360, 40)).Repeat(999);
    _canSkip = true;
    _isSkipped = false;
    ShowButtons(false);

    const std::optional<Content> content = OpenChest();
    GameServices::GetAudioService().PlayEffect("chestunlocked");
    if (!content) {
        _canSkip = false;
        ShowButtons(true);
        return;
    }
    _unit = content->unit;
    const float coins = static_cast<float>(content->gold) / kCoinWorth;
    _flights = {{gold, goldIcon, _hasGoldOnly ? kGoldAlonePlace : kGoldPlace, coins}};
    if (!_hasGoldOnly) {
        _flights.push_back({diamond, diamondIcon, kDiamondPlace, static_cast<float>(content->diamonds)});
    }
    Track(Tween::Call(this, 2.5f, [this] { ShowCounters(); }));
}

Tween& ChestOpeningMenu::Track(Tween tween) { return _tweens.emplace_back(std::move(tween)); }

void ChestOpeningMenu::ShowCounters() {
    for (const Flight& each : _flights) each.counter->SetActive(true);
    if (_unit) ShowOrb(*_unit);
    if (_isSkipped) return SettleCounters();
    for (const Flight& each : _flights) {
        Track(Tween::Move(*each.counter, Vec3(each.start, each.counter->Position().z), 0.5f));
    }
    _tweens.back().OnComplete([this] { SettleCounters(); });
}

void ChestOpeningMenu::ShowOrb(const UnitData& unit) {
    OrbEarned->SetActive(true);
    _orb = ObjectPool::GetInstance().GetObject("Orb");
    _orb->GetInChildren<Engine::SpriteRenderer>(true)->sprite =
        UnitVisualFactory::Instance().GetUnitVisual(unit.powerLevel);
    _orb->SetPosition({0, 0, kFront});
    _orb->SetActive(true);
    if (_isSkipped) _orb->GetInChildren<Engine::Animator>()->Play("ChestOpenUnit", 1);
}

void ChestOpeningMenu::SettleCounters() {
    _canSkip = false;
    ShowButtons(true);
    for (size_t kind = 0; kind < _flights.size(); ++kind) {
        PutAt(*_flights[kind].counter, _flights[kind].start);
        _flights[kind].counter->SetActive(!_hasGoldOnly);
        if (!_isSkipped) Launch(kind);
    }
    currencyTopContainer->SetActive(true);
    currencyMiddleContainer->SetActive(true);
}

// All of them are launched in the same time, however many there are. At least one flies.
void ChestOpeningMenu::Launch(size_t kind) {
    Flight& flight = _flights[kind];
    const auto& look = kPieces[kind];
    ++flight.launched;
    SceneObject& piece = *ObjectPool::GetInstance().GetObject(look.pool);
    _flying.emplace_back(piece);
    piece.SetPosition(Vec3(flight.start, kFront));
    piece.SetLocalScale(look.scale);
    piece.SetActive(true);

    Track(Spin(piece));
    const Vec3 top{Random::Looks().Float(look.minX, look.maxX), Random::Looks().Float(5.7f, 7.26f), kFront};
    Track(Tween::Move(piece, top, 0.325f)).OnComplete([this, kind, &piece] { FlyHome(kind, piece); });
    if (flight.pieces > static_cast<float>(flight.launched)) {
        Track(Tween::Call(this, kLaunchSeconds / flight.pieces, [this, kind] { Launch(kind); }));
    }
}

void ChestOpeningMenu::FlyHome(size_t kind, SceneObject& piece) {
    if (kind == 0) OnCoinsSeen();
    const Vec3 home(_flights[kind].icon->Position().XY(), kFront);
    Track(Tween::Move(piece, home, 0.425f)).OnComplete([this, kind, &piece] { Arrive(kind, piece); });
}

void ChestOpeningMenu::Arrive(size_t kind, SceneObject& piece) {
    std::erase(_flying, Ref<SceneObject>(piece));
    Tween::CancelAll(piece);
    ObjectPool::GetInstance().ReturnObject(&piece);
    SceneObject& icon = *_flights[kind].icon;
    GameServices::GetAudioService().PlayEffect("prizecount");
    icon.SetLocalScale(1);
    Track(Tween::Scale(icon, {1.2f, 1.2f, 1}, 0.05f)).PingPong();
}

void ChestOpeningMenu::OnFrame() {
    if (MainMenu::tutorialController) MainMenu::tutorialController->Update();
    if (_canSkip && !_isSkipped && Engine::Input::DidFingerGoDown()) Skip();
}

// Whatever is on its way is there now, and what that leads to as well.
void ChestOpeningMenu::Skip() {
    _isSkipped = true;
    for (size_t i = 0; i < _tweens.size(); ++i) Tween(_tweens[i]).CompleteAndCancel();
    _tweens.clear();
    chestAnimator->Play("Chest3D_Open", 1);
    UiUtils::CancelChestOpenPopupAnimation();
    OnCoinsSeen();
}

void ChestOpeningMenu::OnMenuWillDisappear() {
    Menu::OnMenuWillDisappear();
    _canSkip = false;
    for (Tween& tween : _tweens) tween.Cancel();
    _tweens.clear();
    for (size_t kind = 0; kind < _flights.size(); ++kind) {
        PutAt(*_flights[kind].counter, kPieces[kind].inChest);
        _flights[kind].counter->SetActive(false);
        _flights[kind].icon->SetLocalScale(1);
    }
    _flights.clear();
    OrbEarned->SetActive(false);
    currencyTopContainer->SetActive(false);
    currencyMiddleContainer->SetActive(false);
    _flying.push_back(std::exchange(_orb, nullptr));
    for (const auto& piece : std::exchange(_flying, {})) {
        if (piece) ObjectPool::GetInstance().ReturnObject(piece.Get());
    }
    GameServices::GetAudioService().UnpauseMusic();
}

}  // namespace ZazaVediv::Plonko
