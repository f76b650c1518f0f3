#pragma once

#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Tween.h"
#include "Engine/SceneFiles/Animator.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Enemies/WallDamage.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Stage/WaveKind.h"

namespace ZazaVediv::Plonko {

// In the wave before a boss nobody comes but his shadow. Then he falls from the sky, and the ground feels it.
struct BossArrivalSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        const StageData& stage = StageUtils::Stage();
        const int wave = stage.currentWaveIndex;
        const bool isNear = KindOfWave(stage, wave + 1) == WaveKind::Boss;
        if (isNear) GameServices::GetAudioService().PlayEffect("bossnear");
        ShowShadow(isNear);
        if (KindOfWave(stage, wave) != WaveKind::Boss) return;
        // As long as he falls, also while a tutorial speaks of him.
        Engine::Tween::Call(nullptr, 0.5f, [] {
            GameServices::GetAudioService().PlayEffect("bossenter");
            ShakeField();
        }).IgnoreTimeScale();
    }
    void TearDown() override { ShowShadow(false); }

    static void ShowShadow(bool shown) {
        if (const Engine::SceneObject* shadow = Engine::Scene::FindByTag("BossShadow")) {
            shadow->Get<Engine::Animator>()->SetTrigger(shown ? "loom" : "none");
        }
    }
};

}  // namespace ZazaVediv::Plonko
