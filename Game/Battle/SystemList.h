#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "Engine/Entities/Systems.h"
#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Puts the steps of the battle into their order.
class SystemList {
  public:
    explicit SystemList(Pools& pools) : _pools(pools), _systems(std::make_unique<Engine::Systems>("Systems")) {}
    std::unique_ptr<Engine::Systems> Take() { return std::move(_systems); }

    // Runs in every pass.
    template <class Step>
    void Add() {
        _systems->Add(std::make_unique<Step>(_pools));
    }
    // Runs in a pass in which something was collected.
    template <class Step>
    void On(Pool& pool, const Engine::Trigger& trigger, const std::optional<Engine::Matcher>& ensure = {}) {
        _systems->Add(std::make_unique<Step>(_pools), pool, trigger, ensure);
    }
    template <class Step>
    void On(Pool& pool, const Engine::Matcher& added) {
        On<Step>(pool, added.OnAdded());
    }
    // Runs when the turn has moved on: to any status, or only when it now stands at one of these.
    template <class Step>
    void OnStatus(std::vector<GameStatus> only = {}) {
        _systems->Add(std::make_unique<AtStatus<Step>>(_pools, std::move(only)), *_pools.game,
                      GameMatcher::GameStatus.OnAdded());
    }

  private:
    template <class Step>
    struct AtStatus final : Step {
        AtStatus(Pools& pools, std::vector<GameStatus> only) : Step(pools), only(std::move(only)) {}
        void Execute(Engine::Entities turns) override {
            const GameStatus now = this->pool.gameStatus().value;
            if (only.empty() || std::ranges::find(only, now) != only.end()) Step::Execute(turns);
        }

        std::vector<GameStatus> only;
    };

    Pools& _pools;
    std::unique_ptr<Engine::Systems> _systems;
};

}  // namespace ZazaVediv::Plonko
