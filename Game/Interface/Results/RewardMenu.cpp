/*
 * Moves pooled coins and diamonds from a place on the screen to a purse whose counter grows as
 * they land. Fly starts a chain: Launch sends one piece up and books the next launch, and when a
 * piece lands, Arrive returns it to its pool and updates the counter. The tweens are kept in one
 * list, which OnFrame completes when a tap skips and EndShow cancels. A subclass calls BeginShow
 * before it pays, EndSkipping when nothing is left to skip, and EndShow on leaving.
 */
#include "Game/Interface/Results/RewardMenu.h"

#include <cmath>
#include <utility>

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/TouchRouter.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/ObjectPool.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Interface/Village/MainMenu.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

using Engine::Random;
using Engine::Ref;
using Engine::SceneObject;
using Engine::Tween;
using Engine::Vec3;

// As if it turned about its upright axis.
static Tween Spin(SceneObject& piece) {
    // Read once, since the tween overwrites this scale: the width follows the cosine, zero at 90
    // degrees and mirrored at 180.
    const float width = piece.LocalScale().x;
    return Tween::Value(piece, 0, 1000, 0.8f, [&piece, width](float degrees) {
        if (!piece.IsActiveSelf()) return;  // it has arrived
        const Vec3 scale = piece.LocalScale();
        piece.SetLocalScale({width * std::cos(Engine::Radians(degrees)), scale.y, scale.z});
    });
}

void RewardMenu::BeginShow(SceneObject& light) {
    GameServices::GetAudioService().PauseMusic();
    for (const Currency currency : {Currency::Soft, Currency::Hard}) ShowPurse(currency);
    Track(Tween::Rotate(light, -360, 40)).Repeat(999);
    _canSkip = true;
    _isSkipped = false;
}

void RewardMenu::EndSkipping() {
    _canSkip = false;
    GameServices::GetAudioService().UnpauseMusic();
}

void RewardMenu::EndShow() {
    _canSkip = false;
    for (Tween& tween : std::exchange(_tweens, {})) tween.Cancel();
    // A purse may be caught in mid-pulse, so its scale is put back.
    for (const auto& purse : std::exchange(_purses, {})) purse->SetLocalScale(1);
    for (const auto& piece : std::exchange(_flying, {})) {
        if (piece) ObjectPool::GetInstance().ReturnObject(piece.Get());
    }
    GameServices::GetAudioService().UnpauseMusic();
}

// The reference lasts only until the next Track, which may move the list, so chain OnComplete or
// Repeat to it at once.
Tween& RewardMenu::Track(Tween tween) { return _tweens.emplace_back(std::move(tween)); }

void RewardMenu::OnFrame() {
    if (MainMenu::tutorialController) MainMenu::tutorialController->Update();
    if (!_canSkip || _isSkipped || !Engine::Input::DidFingerGoDown() || !Engine::TouchRouter::IsMeant()) return;
    // Whatever is on its way is there now, and what that leads to as well.
    _isSkipped = true;
    // Completing a tween may track new ones: the size is read anew each time, and the copy
    // survives when the list is moved.
    for (size_t i = 0; i < _tweens.size(); ++i) Tween(_tweens[i]).CompleteAndCancel();
    _tweens.clear();
    OnSkip();
}

void RewardMenu::ShowPurse(Currency currency, int awaited) {
    const char* path = currency == Currency::Soft ? "purse.gold" : "purse.diamonds";
    WriteUi({{path, PlayerUtils::GetCurrency(currency) - awaited}});
}

void RewardMenu::Fly(const Piece& piece, Engine::Vec2 from, SceneObject& purse, int worth, float count,
                     Engine::Callback<void()> onTurn) {
    _purses.emplace_back(purse);
    // With 2.5 pieces in 0.75 seconds one starts every 0.3 seconds, three in all. A count of 0
    // gets interval 0 instead of a division by zero.
    Launch({piece, from, purse, worth, count, count, count > 0 ? piece.launchSeconds / count : 0, std::move(onTurn)});
}

SceneObject& RewardMenu::Bring(const char* pool, Engine::Vec2 place, Vec3 scale) {
    SceneObject& piece = *ObjectPool::GetInstance().GetObject(pool);
    piece.SetPosition(Vec3(place, Object().Position().z));
    piece.SetLocalScale(scale);
    piece.SetParent(&Object(), SceneObject::Keep::WorldPlace);
    piece.SetActive(true);
    return piece;
}

void RewardMenu::Launch(Flight flight) {
    SceneObject& flying = Bring(flight.piece.pool, flight.from, flight.piece.scale);
    _flying.emplace_back(flying);
    Track(Spin(flying));

    const Engine::Rect& top = flight.piece.top;
    const float z = flying.Position().z;
    const Vec3 turn{Random::Looks().Float(top.x, top.Max().x), Random::Looks().Float(top.y, top.Max().y), z};
    // Copies the flight before left is lowered below, so Arrive sees the count that still includes
    // this piece.
    const auto flyHome = [this, flight, &flying, z] {
        flight.onTurn();
        const Vec3 home(flight.purse->Position().XY(), z);
        Track(Tween::Move(flying, home, flight.piece.homeSeconds)).OnComplete([=, this, &flying] {
            Arrive(flight, flying);
        });
    };
    Track(Tween::Move(flying, turn, flight.piece.upSeconds)).OnComplete(flyHome);

    flight.left -= 1;
    if (flight.left > 0) Track(Tween::Call(this, flight.interval, [this, flight] { Launch(flight); }));
}

void RewardMenu::Arrive(const Flight& flight, SceneObject& flying) {
    // Out of the list first, or EndShow would return the piece to the pool a second time.
    std::erase(_flying, Ref<SceneObject>(flying));
    Tween::CancelAll(flying);
    ObjectPool::GetInstance().ReturnObject(&flying);
    GameServices::GetAudioService().PlayEffect(flight.piece.sound);
    // For 250 gold in 2.5 coins, the three arrivals leave 1.5, 0.5 and -0.5 pieces, so 150, 50 and
    // 0 gold are still held back.
    const float left = flight.left - 1;
    ShowPurse(flight.piece.currency, left > 0 ? Engine::TruncateTo<int>(flight.worth * (left / flight.count)) : 0);
    // Ends the pulse of the previous arrival, so that the scales do not add up.
    Tween::CancelAll(*flight.purse);
    flight.purse->SetLocalScale(1);
    Track(Tween::Scale(*flight.purse, {1.2f, 1.2f, 1}, 0.05f)).PingPong();
}

}  // namespace ZazaVediv::Plonko
