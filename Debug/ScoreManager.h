#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Plonko::Debug {

// Keeps the best score from one start to the next.
class ScoreManager : public Framework::AbstractService, public Framework::IService {
  public:
    void Awake() override;

    // The score of now, which may be the best one.
    void SetScore(int score);
    void ControlHighScore(int score);
    int GetScore() const { return _score; }
    int GetHighScore() const { return _highscore; }
    // Also a lower one.
    void SetHighScore(int score);

  private:
    int _score = 0;
    int _highscore = 0;
};

}  // namespace ZazaVediv::Plonko::Debug
