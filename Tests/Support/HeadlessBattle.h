#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Game/Battle/StageFlow.h"
#include "Game/Entities/Pools.h"
#include "Tests/Support/TestServices.h"

// Plays stages of the real game without a window: the same frames, tables and scene files, touches included. The end of
// a stage is only noted in `ends`. The player has done all tutorials and has the army of his stage.
class HeadlessBattle : public ZazaVediv::Plonko::StageFlow {
  public:
    HeadlessBattle();
    ~HeadlessBattle() override { Use(nullptr); }

    // Begins the player's stage; the first pass runs with the next frame.
    void Start(uint64_t seed);
    // Begins one whose waves are written down, six lanes a row: 0 nobody, 1 standard, 2 strong, 3 superstrong.
    void StartWaves(std::vector<std::vector<int>> waves, uint64_t seed = 1);
    // Takes the battle down, as whoever leaves it does.
    void Leave();
    void Run(int frames);
    // Throws when that status does not come within a minute.
    void RunUntil(ZazaVediv::Plonko::GameStatus status);

    // With one finger, as a player does: aims in that direction and lets go; swipes down.
    void Shoot(Engine::Vec2 direction);
    void CallBack();
    // Where a volley starts.
    Engine::Vec2 LaunchPlace() const;

    enum class End { GameOver, CompleteStage, FailTutorialLevel };
    std::vector<End> ends;

    ZazaVediv::Plonko::Pool& Game() const { return *ZazaVediv::Plonko::Pools::sharedInstance().game; }
    ZazaVediv::Plonko::GameStatus Status() const { return Game().gameStatus().value; }

    TestServices services;

  private:
    Engine::Vec2 FingerPlaceFor(Engine::Vec2 direction) const;

    void GameOver() override { Note(End::GameOver); }
    void CompleteStage() override { Note(End::CompleteStage); }
    void FailTutorialLevel() override { Note(End::FailTutorialLevel); }
    void Note(End end);
};
