/*
 * Binds widgets to paths in a data context and checks that each new value reaches them. The
 * fixture resets the loop and puts a context on a canvas; Make hangs widgets below it, so that a
 * binding finds the context among its parents. Values go in through SetValue, and the tests read
 * the widget directly afterwards, mostly without running a frame. Counters are the exception, as
 * they need frames to move.
 */
#include "Game/Interface/DataBinding/ComponentBinding.h"

#include <gtest/gtest.h>

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Localisation/TermText.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Game/Interface/AnimatedText.h"
#include "Game/Interface/DataBinding/ListBinding.h"
#include "Tests/Support/LogWatch.h"

using namespace Engine;
using namespace ZazaVediv::Plonko;
using ZazaVediv::DataBinding::Core::Context;

namespace {

class ComponentBindingTest : public testing::Test {
  protected:
    static Context& NewContext() {
        Loop::Reset();
        return SceneObject::Create("Canvas").AddComponent<Context>("ui");
    }
    template <class Widget>
    Widget& Make(const char* name, SceneObject* parent = nullptr) {
        // Without a parent the widget goes under the canvas, within reach of the context; a test
        // that wants it elsewhere must pass a parent.
        return SceneObject::Create(name, parent ? parent : &ui.Object()).AddComponent<Widget>();
    }

    // The initialiser runs for each test before its body, so every test starts with a fresh scene
    // and an empty context.
    Context& ui = NewContext();
};

}  // namespace

TEST_F(ComponentBindingTest, AWidgetShowsWhatStandsUnderItsPath) {
    auto& label = Make<Label>("price");
    ui.SetValue("price", 800);
    ComponentBinding::Bind(label.Object(), "text", "price");
    EXPECT_EQ(label.text, "800");
    ui.SetValue("price", "free");
    EXPECT_EQ(label.text, "free");

    // A switched-off widget does not follow its value. It catches up when it is switched on, and
    // then shows the latest value, 2, without having shown 1.
    label.Object().SetActive(false);
    ui.SetValue("price", 1);
    ui.SetValue("price", 2);
    EXPECT_EQ(label.text, "free");
    label.Object().SetActive(true);
    EXPECT_EQ(label.text, "2");

    auto& image = Make<Image>("icon");
    ComponentBinding::Bind(image.Object(), "icon", "hero.icon");
    ComponentBinding::Bind(image.Object(), "fill", "hero.share");
    // With no value under the path the image is fully transparent instead of showing an empty box;
    // the first sprite turns it opaque.
    EXPECT_EQ(image.style.color, (Color{0, 0, 0, 0}));
    ui.SetValue("hero.icon", Sprite::Load("Units/01"));
    ui.SetValue("hero.share", 0.25f);
    EXPECT_EQ(image.style.color, (Color{1, 1, 1, 1}));
    EXPECT_EQ(image.sprite.Path(), "Units/01");
    EXPECT_EQ(image.style.fill, 0.25f);

    // Binding a property that the object has no widget for is an error at once, not a binding that
    // silently does nothing.
    EXPECT_THROW(ComponentBinding::Bind(image.Object(), "text", "price"), InvalidArgument);
}

TEST_F(ComponentBindingTest, ANumberStandsWhereTheLanguageHasIt) {
    auto& label = Make<Label>("stage");
    label.Object().AddComponent<TermText>().SetTerm("key_Stage");
    // The number goes into the text of the term, grouped by thousands: 1040 becomes "1,040". A
    // change of language must place the same number anew without another SetValue.
    ComponentBinding::Bind(label.Object(), "number", "level");
    ui.SetValue("level", 1040);
    EXPECT_EQ(label.text, "Stage 1,040");
    Localisation::SetLanguage("Chinese (Simplified)");
    EXPECT_EQ(label.text, "第 1,040 关");
    // The language outlives the scene, so it is put back for the tests that follow.
    Localisation::SetLanguage("English");
}

TEST_F(ComponentBindingTest, AnObjectIsThereWhenItsValueSaysSo) {
    SceneObject& badge = SceneObject::Create("badge", &ui.Object());
    SceneObject& plain = SceneObject::Create("plain", &ui.Object());
    ComponentBinding::Bind(badge, "show", "new");
    // The last argument reverses the condition, so one value can switch between two objects. A
    // missing value counts as false, and a number other than zero, such as 3, as true.
    ComponentBinding::Bind(plain, "show", "new", true);
    EXPECT_FALSE(badge.IsActiveSelf());
    EXPECT_TRUE(plain.IsActiveSelf());
    ui.SetValue("new", 3);
    EXPECT_TRUE(badge.IsActiveSelf());
    EXPECT_FALSE(plain.IsActiveSelf());
    ui.SetValue("new", false);
    EXPECT_FALSE(badge.IsActiveSelf());
    EXPECT_TRUE(plain.IsActiveSelf());
}

TEST_F(ComponentBindingTest, ANamedPictureIsLoadedForEverybody) {
    const LogWatch log;
    auto& first = Make<Image>("first");
    auto& second = Make<Image>("second");
    ComponentBinding::Bind(first.Object(), "sprite", "flag");
    ComponentBinding::Bind(second.Object(), "sprite", "flag");
    // The leading "@" marks a string as a resource link. The context swaps the string for the
    // loaded sprite, so that both images and a later GetValue get the same one.
    ui.SetValue("flag", "@UI-Flags/_");
    EXPECT_EQ(first.sprite.Path(), "UI-Flags/_");
    EXPECT_EQ(second.sprite, first.sprite);
    EXPECT_EQ(ui.GetValue("flag"), ZazaVediv::DataBinding::Value(first.sprite));
    EXPECT_TRUE(log.Contains("Processing resource link string: @UI-Flags/_ in Context"));
}

TEST_F(ComponentBindingTest, CountersCountToTheirValue) {
    auto& label = Make<Label>("gold");
    label.Object().AddComponent<AnimatedText>();
    ComponentBinding::Bind(label.Object(), "count", "gold");
    ComponentBinding::Bind(label.Object(), "cancel", "gold.cancel");
    ui.SetValue("gold", 100);
    ui.SetValue("gold.cancel", false);
    for (int i = 0; i < 30; ++i) Loop::RunFrame();
    EXPECT_EQ(label.text, "50");
    // After 30 frames the count stands halfway, at 50 of 100. Cancelling does not stop it there
    // but takes it straight to the target.
    ui.SetValue("gold.cancel", true);
    EXPECT_EQ(label.text, "100");
}

TEST_F(ComponentBindingTest, AListShowsAnEntryForEveryKey) {
    SceneObject& content = SceneObject::Create("content", &ui.Object());
    content.AddComponent<ListBinding>(content, [this](SceneObject& parent) -> SceneObject& {
        // The item sleeps while its bindings are made and wakes when it is complete. A path with a
        // leading dot is relative to the key of the entry: under "k.2", ".name" reads "k.2.name".
        SceneObject& item = SceneObject::CreateAsleep("item", &parent);
        ComponentBinding::Bind(Make<Label>("name", &item).Object(), "text", ".name");
        SceneObject& lock = SceneObject::Create("lock", &item);
        ComponentBinding::Bind(lock, "show", ".lock");
        ComponentBinding::Bind(Make<Label>("level", &lock).Object(), "text", ".level");
        item.WakeUp();
        return item;
    });
    ComponentBinding::Bind(content, "list", "heroes");
    // Labels below a switched-off object are not collected, so a level appears in the text only
    // where the lock is shown. Even numbers are locked: heroes 1 to 3 give "hero1 hero2 20 hero3
    // ".
    const auto shown = [&] {
        std::string text;
        for (const Label* label : content.GetAllInChildren<Label>()) text += label->text + " ";
        return text;
    };
    for (int i = 1; i <= 6; ++i) {
        const std::string key = "k." + std::to_string(i);
        ui.SetValue(key + ".name", "hero" + std::to_string(i));
        ui.SetValue(key + ".level", i * 10);
        ui.SetValue(key + ".lock", i % 2 == 0);
    }
    EXPECT_EQ(shown(), "");
    ui.SetValue("heroes", "k.1,k.2,k.3");
    EXPECT_EQ(shown(), "hero1 hero2 20 hero3 ");
    ui.SetValue("heroes", "k.4");
    EXPECT_EQ(shown(), "hero4 40 ");
    ui.SetValue("k.4.lock", false);
    EXPECT_EQ(shown(), "hero4 ");
    ui.SetValue("heroes", "k.5,k.6");
    EXPECT_EQ(shown(), "hero5 hero6 60 ");
    // Entries are kept for reuse. The longest list so far had three keys, so three children remain
    // although two are shown.
    EXPECT_EQ(content.Children().size(), 3u);
    ui.SetValue("heroes", "");
    EXPECT_EQ(shown(), "");
}

TEST_F(ComponentBindingTest, AWidgetOutsideEveryContextStaysAsItIs) {
    const LogWatch log;
    auto& label = Make<Label>("lost", &Scene::Root());
    label.text = "as drawn";
    ComponentBinding::Bind(label.Object(), "text", "price");
    EXPECT_EQ(label.text, "as drawn");
    EXPECT_TRUE(log.Contains("Unable to find context object in item: lost"));
    // Failing to find a context is not final: once the label is under the canvas and has been
    // switched off and on, it shows the value set in between.
    label.Object().SetParent(&ui.Object(), SceneObject::Keep::LocalPlace);
    label.Object().SetActive(false);
    ui.SetValue("price", 5);
    label.Object().SetActive(true);
    EXPECT_EQ(label.text, "5");
}
