#pragma once

#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Scene/Tween.h"
#include "Game/Interface/Menu.h"
#include "Game/Player/Currency.h"

namespace ZazaVediv::Plonko {

// A screen on which coins and diamonds fly to the player's purse. What they stand for is paid before anything moves, so
// nobody loses by leaving early, and a tap skips to the end.
class RewardMenu : public MenuSystem::Menu {
  protected:
    // What flies, and how.
    struct Piece {
        const char* pool;
        Currency currency;
        Engine::Vec3 scale;
        Engine::Rect top;  // somewhere in there it turns towards the purse
        float upSeconds, homeSeconds;
        float launchSeconds;  // in which all are launched, however many there are
        const char* sound;    // of its arrival
    };

    // Before anything is paid: the purse goes on showing what the player owned.
    void BeginShow(Engine::SceneObject& light);
    void EndShow();

    // Tweens that a tap completes, with all that follows from them.
    Engine::Tween& Track(Engine::Tween tween);
    // There is nothing left to skip, and music plays again.
    void EndSkipping();
    bool IsSkipped() const { return _isSkipped; }
    virtual void OnSkip() = 0;

    // One of that pool, switched on, in front of all that the screen shows and behind whatever comes over it.
    Engine::SceneObject& Bring(const char* pool, Engine::Vec2 place, Engine::Vec3 scale = {1, 1, 1});
    // At least one flies, and a part of one counts as a whole one. With each the purse grows by its part of their
    // worth.
    void Fly(const Piece& piece, Engine::Vec2 from, Engine::SceneObject& purse, int worth, float count,
             Engine::Callback<void()> onTurn = nullptr);
    // All that the player owns, but for what is still on its way.
    static void ShowPurse(Currency currency, int awaited = 0);

    void OnFrame() override;

  private:
    struct Flight {
        const Piece& piece;
        Engine::Vec2 from;
        Engine::Ref<Engine::SceneObject> purse;
        int worth;
        float count, left;
        float interval;
        Engine::Callback<void()> onTurn;
    };
    void Launch(Flight flight);
    void Arrive(const Flight& flight, Engine::SceneObject& flying);

    std::vector<Engine::Tween> _tweens;
    std::vector<Engine::Ref<Engine::SceneObject>> _flying;
    std::vector<Engine::Ref<Engine::SceneObject>> _purses;
    bool _canSkip = false;
    bool _isSkipped = false;
};

}  // namespace ZazaVediv::Plonko
