#pragma once

#include <concepts>
#include <initializer_list>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "Engine/Entities/Systems.h"
#include "Game/Battle/Turn.h"
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko {

// Puts the steps of the battle into their order. A step is any small class with some of Initialize(), Execute() and
// TearDown(); its Execute may take the entities that were collected for it. It is made with all pools, with its own one
// or with none, whichever it asks for.
class SystemList {
  public:
    explicit SystemList(Pools& pools) : _pools(pools), _systems(std::make_unique<Engine::Systems>("Systems")) {}
    std::unique_ptr<Engine::Systems> Take() { return std::move(_systems); }

    // Runs in every pass, if it has an Execute.
    template <class Step>
    void Add() {
        _systems->Add(std::make_unique<Always<Step>>(Make<Step>(_pools, *_pools.game)));
    }
    // Runs in a pass in which something was collected.
    template <class Step>
    void On(Pool& pool, const Engine::Trigger& trigger, std::optional<Engine::Matcher> ensure = {}) {
        _systems->Add(std::make_unique<Reactive<Step>>(Make<Step>(_pools, pool), pool, trigger, std::move(ensure)));
    }
    template <class Step>
    void On(Pool& pool, const Engine::Matcher& added) {
        On<Step>(pool, added.OnAdded());
    }
    // Runs when the turn has moved on: to any status, or only when it now stands at one of these.
    template <class Step>
    void OnStatus(std::vector<GameStatus> only = {}) {
        _systems->Add(std::make_unique<OnTurn<Step>>(Make<Step>(_pools, *_pools.game), *_pools.game, std::move(only)));
    }

  private:
    template <class Step>
    static Step Make(Pools& pools, Pool& pool) {
        if constexpr (std::constructible_from<Step, Pools&>) return Step(pools);
        else if constexpr (std::constructible_from<Step, Pool&>) return Step(pool);
        else return Step();
    }

    // What a step has of the calls is passed on to it.
    template <class Step, class Base>
    class Runner : public Base {
      public:
        template <class... Args>
        explicit Runner(Step step, Args&&... args) : Base(std::forward<Args>(args)...), step(std::move(step)) {}
        void Initialize() override {
            if constexpr (requires { step.Initialize(); }) step.Initialize();
        }
        void TearDown() override {
            if constexpr (requires { step.TearDown(); }) step.TearDown();
        }

      protected:
        Step step;
    };

    template <class Step>
    struct Always : Runner<Step, Engine::System> {
        using Runner<Step, Engine::System>::Runner;
        void Execute() override {
            if constexpr (requires { this->step.Execute(); }) this->step.Execute();
        }
    };

    template <class Step>
    struct Reactive : Runner<Step, Engine::ReactiveSystem> {
        using Runner<Step, Engine::ReactiveSystem>::Runner;
        void Execute(Engine::Entities entities) override {
            if constexpr (requires { this->step.Execute(entities); }) this->step.Execute(entities);
            else this->step.Execute();
        }
    };

    template <class Step>
    struct OnTurn : Reactive<Step> {
        OnTurn(Step step, Pool& pool, std::vector<GameStatus> only)
            : Reactive<Step>(std::move(step), pool, GameMatcher::GameStatus.OnAdded()),
              pool(pool),
              only(std::move(only)) {}
        void Execute(Engine::Entities entities) override {
            const GameStatus now = pool.gameStatus().value;
            if (only.empty() || std::ranges::find(only, now) != only.end()) Reactive<Step>::Execute(entities);
        }

        Pool& pool;
        std::vector<GameStatus> only;
    };

    Pools& _pools;
    std::unique_ptr<Engine::Systems> _systems;
};

}  // namespace ZazaVediv::Plonko
