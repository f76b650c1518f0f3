/*
 * Checks the commander's figure: his hat, his place, his animation, and that the total of a volley
 * does not cover him. The figure is reached through static getters and can still be asked for
 * after the battle was left. Instead of playing a turn, several tests set the status and run
 * frames until the systems have reacted.
 */
#include <gtest/gtest.h>

#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/Animator.h"
#include "Game/Battle/Commander/MageController.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Player/HatFactory.h"
#include "Tests/Support/TestBoard.h"

using namespace ZazaVediv::Plonko;
using Engine::SceneObject;

TEST(CommanderTest, WearsTheHatThatThePlayerChose) {
    HeadlessBattle battle;
    battle.Run(1);
    // The renderer is held by reference, so the choices below have to change the hat he already
    // wears.
    const auto& hat = *MageController::GetMageInstance().Find("hat")->Get<Engine::SpriteRenderer>();
    EXPECT_EQ(hat.sprite, Engine::Sprite::Load("Mage/HatWizard"));
    HatFactory::Instance().SelectHat("HatCrown");
    EXPECT_EQ(hat.sprite, Engine::Sprite::Load("Hats/HatCrown"));
    // An unknown name takes the crown off and leaves an empty sprite.
    HatFactory::Instance().SelectHat("HatNobodyHas");
    EXPECT_EQ(hat.sprite, Engine::Sprite());
}

TEST(CommanderTest, WalksToWhereTheFirstBallCameBack) {
    TestBoard board;
    board.AddEnemy({0, 1}, 1000);
    // The indicator marks the place to walk to; the change of status below sets him going.
    board.Game().ReplaceIndicatorPosition({2.5f, -11.38f, 10});
    board.Game().ReplaceGameStatus(GameStatus::ENEMIES_SPAWNING);
    board.Run(60);
    EXPECT_NEAR(MageController::GetMageInstance().Position().x, 2.5f, 0.001f);
    board.Leave();
}

TEST(CommanderTest, IsNotCoveredByTheTotalOfHisVolley) {
    TestBoard board;
    board.AddEnemy({3, 1}, 1000);
    // Both edges and the middle, so that he walks to either side, once across the whole board.
    for (const float x : {-5.7f, 5.7f, 0.0f, -5.7f}) {
        board.RunUntil(GameStatus::WAITING_INPUT);
        Turn::GoTo(board.Game(), GameStatus::PLAYER_START_ATTACK);
        Turn::GoTo(board.Game(), GameStatus::PLAYER_ATTACKING);
        board.Run(1);
        board.Game().ReplaceIndicatorPosition({x, -11.38f, 10});
        // Seven digits make the label wide, which leaves him the least room.
        StageUtils::AddDamageDealt(1'234'567);
        Turn::GoTo(board.Game(), GameStatus::PLAYER_ATTACK_OVER);
        int framesSeen = 0;
        for (int i = 0; i < 120; ++i) {
            board.Run(1);
            const SceneObject* total = Engine::Scene::Find("tempTextGC");
            if (!total) continue;
            ++framesSeen;
            const auto& label = *total->Get<Engine::Label>();
            const Engine::Rect room = total->LocalRect();
            const float width = label.MeasuredSize().x;
            // The label's rectangle may be wider than its text. With a room from -100 to 100 and a
            // text of 80, the text begins at -100 when aligned left, and otherwise at 100 - 80 =
            // 20.
            const float left = label.horizontal == Engine::HorizontalAlign::Left ? room.x : room.Max().x - width;
            // Brought into the label's own space, so that his place, the text and the margin of 40
            // share one unit.
            const float his =
                total->WorldPlacement().Inverse().Apply(MageController::GetMageInstance().Position().XY()).x;
            EXPECT_TRUE(his < left - 40 || his > left + width + 40) << x << ", frame " << i;
        }
        // Frames without a label are skipped above, so this makes sure that enough were really
        // checked.
        EXPECT_GT(framesSeen, 60);
    }
}

TEST(CommanderTest, StaysWhereHeIsUntilTheBattleIsGone) {
    TestBoard board;
    board.Run(1);
    const Engine::Vec3 place = MageController::GetMageInstance().Position();
    Turn::GoTo(board.Game(), GameStatus::STAGE_ENDED);
    board.Run(5);
    Turn::GoTo(board.Game(), GameStatus::GAME_OVER);
    board.Run(5);
    // Neither the end of the stage nor the lost game may send him back; leaving the battle does.
    EXPECT_EQ(MageController::GetMageInstance().Position(), place);
    board.Leave();
    EXPECT_EQ(MageController::GetMageInstance().Position(), Constants::MAGE_MAIN_MENU_POSITION);
}

TEST(CommanderTest, CastsWithEveryVolley) {
    TestBoard board;
    board.AddEnemy({3, 1}, 1000);
    const Engine::Animator& animator = MageController::GetMageAnimator();
    EXPECT_EQ(animator.Playing(), "idle");
    board.Launch(HeroType::Hotshot, 1, 3);
    EXPECT_EQ(animator.Playing(), "attack");
    board.RunUntil(GameStatus::ENEMIES_SPAWNING);
    EXPECT_EQ(animator.Playing(), "idle");
}
