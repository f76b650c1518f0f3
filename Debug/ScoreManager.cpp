/*
 * Holds the current and the best score, and stores the best one. Awake() must run before
 * SetScore(): until then the best is 0, and any positive score would replace the stored one.
 */
#include "Debug/ScoreManager.h"

#include <string>

#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"

namespace ZazaVediv::Plonko::Debug {

static const std::string HIGHSCORE_KEY = "highscore";

void ScoreManager::Awake() { _highscore = GameServices::GetDB().GetInt(HIGHSCORE_KEY); }

void ScoreManager::SetScore(int score) {
    _score = score;
    ControlHighScore(score);
}

void ScoreManager::ControlHighScore(int score) {
    // An equal score writes nothing.
    if (score > _highscore) SetHighScore(score);
}

void ScoreManager::SetHighScore(int score) {
    _highscore = score;
    GameServices::GetDB().SetInt(HIGHSCORE_KEY, score, true);
}

}  // namespace ZazaVediv::Plonko::Debug
