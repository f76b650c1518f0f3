/*
 * Builds screens from scene texts whose attributes name values, writes those values and checks
 * that labels, buttons, lists and positions follow. The binder is installed before a template is
 * loaded, and WriteUi supplies the values afterwards. Some changes show at once, while counting,
 * moving and hopping need frames to finish. Texts that cannot be bound have to end in an error
 * that leads to the faulty line.
 */
#include "Game/Interface/UiBinder.h"

#include <gtest/gtest.h>

#include "Engine/Graphics/Label.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Game/DataBinding/UiContext.h"

using namespace Engine;
using namespace ZazaVediv::Plonko;

// A screen as it stands in its file, with a list of cards and everything that can be bound to a button.
TEST(UiBinderTest, AScreenFileFollowsTheValues) {
    Loop::Reset();
    UiBinder::Install();
    // A name that starts with a point belongs to the entry of the list: in the card for
    // frontline.0, @.name reads frontline.0.name.
    SceneTemplate::Put("Test/Card", R"(
node card size=900,220
  node show=@.content
    text text=@.name
  text show=@.lock text=@.unlockinfo
)");
    SceneTemplate::Put("Test/Screen", R"(
node Screen context=ui
  scroll heroes list=@frontline item=Test/Card
    node content
  node plain list=@backside item=Test/Card
  button buy enable=@wall.full sprite=@wall.buyButton.image
    text price text=@wall.price
  button other enable=!@wall.full
  text gold count=@chest.goldEarned cancel=@chest.goldEarned.cancel fromzero dur=0.5
)");
    SceneObject& screen = SceneTemplate::Load("Test/Screen").Instantiate();
    // A list is one string of entry names with commas between them. Two lists may name the same
    // entry, which then gets a card in each.
    WriteUi({{"frontline.0.name", "Ninja"},
             {"frontline.0.content", true},
             {"frontline.1.lock", true},
             {"frontline.1.unlockinfo", 7},
             {"frontline", "frontline.0,frontline.1"},
             {"backside", "frontline.0"},
             {"wall.price", 800},
             {"wall.buyButton.image", Sprite::Load("UI-Button-Purple-L")},
             {"chest.goldEarned", 70}});

    const auto texts = [&](const char* name) {
        std::string all;
        for (const Label* label : screen.Find(name)->GetAllInChildren<Label>()) all += label->text + " ";
        return all;
    };
    // The first card shows no lock and the second no content; labels in hidden parts are left out,
    // or there would be more blanks here.
    EXPECT_EQ(texts("heroes"), "Ninja 7 ");
    EXPECT_EQ(texts("plain"), "Ninja ");
    EXPECT_EQ(texts("price"), "800 ");
    // wall.full has not been written yet and counts as false, so the button with the negated
    // condition is the one that works.
    EXPECT_FALSE(screen.Find("buy")->Get<Button>()->IsInteractable());
    EXPECT_TRUE(screen.Find("other")->Get<Button>()->IsInteractable());
    WriteUi({{"wall.full", true}});
    EXPECT_TRUE(screen.Find("buy")->Get<Button>()->IsInteractable());
    EXPECT_FALSE(screen.Find("other")->Get<Button>()->IsInteractable());
    // The count lasts 0.5 seconds, which is 30 frames at 60 to the second.
    for (int i = 0; i < 30; ++i) Loop::RunFrame();
    EXPECT_EQ(texts("gold"), "70 ");
}

TEST(UiBinderTest, ThePinsOfTheStagesMove) {
    Loop::Reset();
    UiBinder::Install();
    SceneTemplate::Put("Test/Strip",
                       "node Strip context=ui size=950,150 layout=h list=@stages item=Screens/Village/Pin");
    SceneObject& strip = SceneTemplate::Load("Test/Strip").Instantiate();
    WriteUi({{"stage.7.alternate", -35}, {"stage.7.moveto", Vec3(0, -35)}, {"stages", "stage.7"}});
    const SceneObject& pin = *strip.GetInChildren<Label>()->Object().Parent();
    EXPECT_EQ(pin.AnchoredPosition(), Vec2(0, -35)) << "at once";
    // The first value placed the pin without a move; a later change glides, and has arrived after
    // 40 frames.
    WriteUi({{"stage.7.moveto", Vec3(-200, -35)}});
    for (int i = 0; i < 40; ++i) Loop::RunFrame();
    EXPECT_EQ(pin.AnchoredPosition(), Vec2(-200, -35));
}

TEST(UiBinderTest, WhatCannotBeBoundIsNamedWithFileAndLine) {
    Loop::Reset();
    UiBinder::Install();
    // In both texts the faulty binding stands on the second line, which the search for :2: relies
    // on.
    const std::pair<const char*, const char*> cases[] = {
        {"node Screen context=ui\n  image box text=@wall.price", "\"box\" has nothing that \"text\" could be bound to"},
        {"node Screen context=ui\n  scroll box list=@frontline\n    node content",
         "a list needs the file of its entries"},
    };
    int number = 0;
    for (const auto& [text, message] : cases) {
        const std::string file = "Test/Wrong" + std::to_string(++number);
        SceneTemplate::Put(file, text);
        try {
            SceneTemplate::Load(file).Instantiate();
            // Reached only when nothing was thrown; without it a text that builds would pass
            // unnoticed.
            ADD_FAILURE() << "built " << text;
        } catch (const ContentError& error) {
            EXPECT_NE(std::string(error.what()).find(file), std::string::npos) << error.what();
            EXPECT_NE(std::string(error.what()).find(":2: "), std::string::npos) << error.what();
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
        }
    }
}

TEST(UiBinderTest, WhatGrowsHops) {
    Loop::Reset();
    UiBinder::Install();
    SceneTemplate::Put("Test/Gate", "node Screen context=ui\n  image gate hop=@wall.currentTier\n");
    const SceneObject& gate = *SceneTemplate::Load("Test/Gate").Instantiate().Find("gate");
    const auto scaleAfter = [&](int frames) {
        while (frames--) Loop::RunFrame();
        return gate.LocalScale().x;
    };
    WriteUi({{"wall.currentTier", 2}});
    EXPECT_NEAR(scaleAfter(40), 1, 1e-5f);
    WriteUi({{"wall.currentTier", 3}});
    // Ten frames catch the hop while the picture is larger, and 30 more bring it back to its size.
    EXPECT_GT(scaleAfter(10), 1.1f);
    EXPECT_NEAR(scaleAfter(30), 1, 1e-5f);
    // A falling value must not hop, so the scale is looked at after 10 frames, when a hop would
    // stand above 1.1.
    WriteUi({{"wall.currentTier", 1}});
    EXPECT_NEAR(scaleAfter(10), 1, 1e-5f);
}
