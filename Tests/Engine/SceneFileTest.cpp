/*
 * Builds objects from small scene files written as text and compares the tree, its components and
 * the error messages with what the text asks for. The tests go through Make, which stores the text
 * under one fixed name, loads it and instantiates it, so each call replaces the text of the call
 * before. Other files that a text refers to are put in first. Scripts have to be registered before
 * a text can name them, which SetUp does after resetting the loop.
 */
#include <gtest/gtest.h>

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/Animator.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/SceneFiles/ValueBinder.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/ScrollView.h"
#include "Tests/Support/LogWatch.h"

using namespace Engine;

namespace {

enum class MenuType { Main, Store, Wall };

// Filled from a comma list in the order given to FIELDS: looks=Units/01,Units/02 puts the first
// sprite into on and the second into off.
struct Looks {
    Sprite on, off;
    FIELDS(Looks, on, off)
};

class TestMenu : public Component {
  public:
    MenuType type = MenuType::Main;
    bool isOverlay = false;

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        // The string is the word used in the file and may differ from the member's name, as
        // overlay does from isOverlay. Without kOptional a field is required, so a file that
        // leaves out type gets an error.
        visit.Field("type", &TestMenu::type);
        visit.Field("overlay", &TestMenu::isOverlay, kOptional);
    }
};

class TestWallMenu : public TestMenu {
  public:
    Ref<Button> closeButton;
    Ref<SceneObject> panel;
    std::vector<Ref<Label>> lines;
    std::vector<Ref<SceneObject>> corners;
    std::vector<int> prices;
    Looks looks;
    Ref<Label> badge;
    float speed = 3;
    const SceneTemplate* item = nullptr;
    std::string seenOnCreate;

    // Takes in the words of the base too, type and overlay. Fields in OPT keep their defaults when
    // the file has nothing for them: badge stays empty and speed stays 3.
    FIELDS_AND_BASE(TestWallMenu, TestMenu, closeButton, panel, lines, corners, prices, looks, OPT(badge), OPT(speed),
                    OPT(item))

  protected:
    // Reading through closeButton here shows that references are filled before OnCreate runs; with
    // a later filling it would still be empty.
    void OnCreate() override { seenOnCreate = closeButton->Object().name; }
};

// Shows which classes are wired: the widget may be the script itself.
class TestPagedView : public ScrollView {
  public:
    int pages = 0;
    FIELDS(TestPagedView, pages)
};

class SceneFileTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        RegisterScripts<TestWallMenu, TestMenu, TestPagedView>();
    }
    static SceneObject& Make(const char* text, SceneObject* parent = nullptr) {
        SceneTemplate::Put("Test/Made", text);
        return SceneTemplate::Load("Test/Made").Instantiate(parent);
    }
    static std::string ErrorOf(const char* text) {
        // Only ContentError becomes text; another exception passes through and fails the test.
        // "none" means that the text was built without complaint.
        try {
            Make(text);
        } catch (const ContentError& error) {
            return error.what();
        }
        return "none";
    }
    // "name(child child)"
    static std::string Names(const SceneObject& object) {
        std::string names;
        // Goes down depth first: if a holds b and c, and c holds d, the result is "a(b c(d))". A
        // nameless object shows only its brackets.
        for (const auto& child : object.Children()) names += (names.empty() ? "" : " ") + Names(*child);
        return names.empty() ? object.name : object.name + "(" + names + ")";
    }
};

}  // namespace

TEST_F(SceneFileTest, ObjectsLieAndLookAsTheFileSays) {
    SceneObject& canvas = SceneObject::Create("canvas");
    canvas.SetSize({1080, 1920});
    // The line that starts with a colon carries on the one above, so its words belong to "line". A
    // # after a blank opens a comment, while the one in color=#ff000080 is part of the value.
    SceneObject& wall = Make(R"(
# a comment
node Wall at=ss
  image panel at=rt pos=-30,-40 size=200,100 color=#ff000080  # another

  image line at=sb size=-20,6
  : color=#00ff00 tag=Line z=2 rot=90 scale=2 off
  text title text="two \"words\"\nand @more" font=60 align=lt outline=3 auto=20,60
  image ball sprite=Units/01
)",
                             &canvas);
    EXPECT_EQ(Names(wall), "Wall(panel line title ball)");
    // The letter s stretches along an axis, so at=ss takes the whole size of the canvas.
    EXPECT_EQ(wall.Size(), (Vec2{1080, 1920}));

    const SceneObject& panel = *wall.Find("panel");
    // Counted from the middle of Wall, whose upper right corner is at 540,960. With at=rt both
    // anchor and pivot are upper right, and pos leads on to 510,920.
    EXPECT_EQ(panel.LocalPosition(), Vec3(540 - 30, 960 - 40, 0));  // of its own upper right corner
    EXPECT_EQ(panel.Size(), (Vec2{200, 100}));
    EXPECT_EQ(panel.Get<Image>()->style.color, Color::FromHex(0xff000080));

    const SceneObject& line = *wall.Find("line");
    // Along a stretched axis the size is added to the parent's, 1080 - 20 = 1060; along the other
    // it counts as it stands.
    EXPECT_EQ(line.Size(), (Vec2{1060, 6}));
    // Six digits leave out the alpha, which then becomes ff.
    EXPECT_EQ(line.Get<Image>()->style.color, Color::FromHex(0x00ff00ff));
    EXPECT_EQ(line.tag, "Line");
    EXPECT_EQ(line.Depth(), 2);
    EXPECT_EQ(line.LocalRotation(), 90);
    EXPECT_EQ(line.LocalScale(), Vec3(2, 2, 1));
    EXPECT_FALSE(line.IsActiveSelf());

    const Label& title = *wall.Find("title")->Get<Label>();
    // The raw string hands over \" and \n as two characters each, and reading the file turns them
    // into a quote and a line break. An @ in the middle of a text stays; only as the start of a
    // value does it ask for a binding.
    EXPECT_EQ(title.text, "two \"words\"\nand @more");
    EXPECT_EQ(title.fontSize, 60);
    EXPECT_EQ(title.horizontal, HorizontalAlign::Left);
    EXPECT_EQ(title.vertical, VerticalAlign::Top);
    EXPECT_EQ(title.autoSizeMax, 60);

    // An image without a size in the file takes that of its sprite.
    EXPECT_EQ(wall.Find("ball")->Size(), Sprite::Load("Units/01").Size());
}

TEST_F(SceneFileTest, FilesUseOthersAndLinesAreCopied) {
    // {kind} and {n} come from the words of the use line and {i} counts the copies. {0} is left
    // alone for the label, whereas an unknown name such as {p} is an error.
    SceneTemplate::Put("Test/Row", R"(
node row size=20,10 tag={kind}
  text count text="{kind}: {0}"
  node repeat=1..{n}
    text star{i}
)");
    const SceneObject& list = Make(R"(
node list
  use Test/Row first kind=meteor n=2 pos=5,0
  use Test/Row kind=bolt n=1 size=8,8 repeat=1..2
)");
    // The range includes its end, so n=2 makes two nameless nodes, one with star1 and one with
    // star2. A name on the use line replaces the one in the used file; without it the object stays
    // "row".
    EXPECT_EQ(Names(list), "list(first(count (star1) (star2)) row(count (star1)) row(count (star1)))");
    const SceneObject &first = *list.Children()[0], &last = *list.Children()[2];
    EXPECT_EQ(first.tag, "meteor");
    EXPECT_EQ(first.AnchoredPosition(), (Vec2{5, 0}));
    EXPECT_EQ(first.Find("count")->Get<Label>()->text, "meteor: {0}");
    EXPECT_EQ(last.tag, "bolt");
    // Words on the use line win over those of the used file: 8,8 replaces 20,10.
    EXPECT_EQ(last.Size(), (Vec2{8, 8}));
}

TEST_F(SceneFileTest, ScriptsFindTheirFields) {
    SceneTemplate::Put("Test/Item", "node item");
    // A reference is looked up by the name of its field, as closeButton is though it lies within
    // panel, unless the line names others, as corners=a,b does. The list called lines takes the
    // children of the object with that name.
    const SceneObject& wall = Make(R"(
node Wall script=TestWallMenu type=Wall overlay corners=a,b prices=10,20 looks=Units/01,Units/02 item=Test/Item
  node panel
    text a
    button closeButton
  node lines
    text one
    text two
  node b
)");
    const auto& menu = *wall.Get<TestWallMenu>();
    EXPECT_EQ(menu.type, MenuType::Wall);
    EXPECT_TRUE(menu.isOverlay);
    EXPECT_EQ(menu.closeButton, wall.Find("closeButton")->Get<Button>());
    EXPECT_EQ(menu.panel, wall.Find("panel"));
    ASSERT_EQ(menu.lines.size(), 2u);
    EXPECT_EQ(menu.lines[1]->Object().name, "two");
    ASSERT_EQ(menu.corners.size(), 2u);
    EXPECT_EQ(menu.corners[1], wall.Find("b"));
    EXPECT_EQ(menu.prices, (std::vector{10, 20}));
    EXPECT_EQ(menu.looks.off.Path(), "Units/02");
    EXPECT_EQ(menu.speed, 3);
    EXPECT_FALSE(menu.badge);
    EXPECT_EQ(menu.item, SceneTemplate::Find("Test/Item"));
    EXPECT_EQ(menu.seenOnCreate, "closeButton");
}

TEST_F(SceneFileTest, AScriptMayBeTheWidgetItself) {
    const SceneObject& view = Make("scroll view script=TestPagedView pages=3 dir=h\n  node content");
    EXPECT_EQ(view.Get<ScrollView>(), view.Get<TestPagedView>());
    // A single component shows that the script stands in for the plain ScrollView and is not added
    // beside it.
    EXPECT_EQ(view.Components().size(), 1u);
    EXPECT_EQ(view.Get<ScrollView>()->axis, ScrollView::Axis::Horizontal);
}

TEST_F(SceneFileTest, MistakesAreNamedWithFileAndLine) {
    const struct {
        const char *text, *error;
    } cases[] = {
        {"node a\n   node b",
         "Assets/Test/Made.ui:2: the line must stand two blanks further in than the one it belongs to"},
        {"node a\n\tnode b", "Assets/Test/Made.ui:2: tabs are not allowed, only blanks"},
        {"text a text=\"open", "Assets/Test/Made.ui:1: the text of \"text\" has no closing quote"},
        {"node a\nnode b", "Assets/Test/Made.ui:2: the file already has its object; all others stand below that"},
        {"nod a", "Assets/Test/Made.ui:1: there is no kind of object called \"nod\""},
        {"node a size=big", "Assets/Test/Made.ui:1: size: \"big\" should be numbers with commas between them"},
        {"node a at=x", "Assets/Test/Made.ui:1: at: \"x\" should be one of l c r s and one of t c b s, such as \"lt\""},
        {"node a\n  node b colour=#fff", "Assets/Test/Made.ui:2: nothing here knows what \"colour\" is"},
        {"image off",
         "Assets/Test/Made.ui:1: the first word is the object's name; write \"off\" after a name or another word"},
        {"node a gap=4", "Assets/Test/Made.ui:1: gap: this object has no Engine.LayoutGroup"},
        {"node a tag={p}", "Assets/Test/Made.ui:1: {p} has no value here"},
        {"node a\n  use Test/None", "Assets/Test/Made.ui:2: there is no file Assets/Test/None.ui"},
        {"node a\n  use Test/Made", "Assets/Test/Made.ui:1: the file uses itself"},
        {"node a script=Missing", "Assets/Test/Made.ui:1: there is no script called \"Missing\""},
        {"node a text=@price", "Assets/Test/Made.ui:1: there are no values to bind \"text\" to"},
        {"node a anim=x", "Assets/Test/Made.ui:1: there is no \"anim x\" in this file"},
        {"node a script=TestMenu",
         "Assets/Test/Made.ui:1: TestMenu.type: nothing has this name, neither a value at the object itself nor an "
         "object "
         "below it"},
        {"node a script=TestMenu type=Moon",
         "Assets/Test/Made.ui:1: TestMenu.type: \"Moon\" is none of the names allowed here"},
        {"node a script=TestWallMenu type=Wall\n  node closeButton",
         "Assets/Test/Made.ui:1: TestWallMenu.closeButton: \"closeButton\" has no Engine.Button"},
    };
    for (const auto& [text, error] : cases) EXPECT_EQ(ErrorOf(text), error);
    EXPECT_TRUE(Scene::Root().Children().empty());  // nothing half built stays
    // The failed use must leave no entry behind, and Find answers with null instead of throwing.
    EXPECT_EQ(SceneTemplate::Find("Test/None"), nullptr);
}

TEST_F(SceneFileTest, PathsGoToWhoeverKeepsTheValues) {
    struct Binder : ValueBinder {
        std::string bound;
        void AddContext(SceneObject& object, const std::string& name) override { object.tag = "context " + name; }
        void Bind(SceneObject& object, std::string_view property, const std::string& path, bool inverted,
                  const SceneNode& node) override {
            // The node brings the other words of the line. Only the list has an item here, so the
            // pointer is null for the rest.
            const SceneWord* item = node.Find("item");
            bound += object.name + "." + std::string(property) + (inverted ? "=not " : "=") + path +
                     (item ? " of " + item->value : "") + "; ";
        }
    } binder;
    ValueBinder::Use(&binder);
    // The binder gets paths without their @, and a ! before it arrives as the inverted flag. The
    // dot that begins .name is kept.
    const SceneObject& wall = Make(R"(
node wall context=ui
  text price text=@wall.price show=!@wall.isFull
  scroll heroes list=@frontline item=Items/Hero
    text name text=@.name
)");
    // The binder is a local that was handed over by address, so it is withdrawn before it goes out
    // of scope.
    ValueBinder::Use(nullptr);
    EXPECT_EQ(wall.tag, "context ui");
    EXPECT_EQ(
        binder.bound,
        "price.text=wall.price; price.show=not wall.isFull; heroes.list=frontline of Items/Hero; name.text=.name; ");
}
