/*
 * Draws small scenes on a hidden screen and compares single pixels, touch order and sizes with
 * worked-out values. The fixture resets the loop and opens a fresh screen before each test; Box
 * builds objects under one canvas and Seen reads back a colour. Tests usually change an object and
 * look again at once, without running a frame. Touches are checked through Camera::ObjectsAt,
 * which lists the topmost object first. Pictures, their cached rasters and pixel files are also
 * tested directly.
 */
#include <gtest/gtest.h>

#include "Engine/Files/Assets.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/LineRenderer.h"
#include "Engine/Graphics/ParticleEffect.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Graphics/Raster.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/StillPicture.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Tests/Support/LogWatch.h"

using namespace Engine;

namespace {

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1}, kWhite, kBlack{0, 0, 0, 1};

// A screen of 108 x 192 pixels, so that 10 layout units are one pixel.
class GraphicsTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        Screen::OpenHidden(108, 192);
    }

    // A rectangle of the interface by its middle, in layout units from the middle of the screen.
    static SceneObject& Box(const char* name, Vec2 at, Vec2 size, Color color, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(name, parent ? parent : &Root());
        object.SetLayout({.position = at, .size = size});
        object.AddComponent<Image>().style.color = color;
        return object;
    }
    // The canvas is made on first use and found again by name afterwards, so all boxes of a test
    // share one parent and their order in the tree counts.
    static SceneObject& Root() {
        if (SceneObject* canvas = Scene::Find("Canvas")) return *canvas;
        SceneObject& canvas = SceneObject::Create("Canvas");
        canvas.AddComponent<Canvas>();
        return canvas;
    }
    // What is seen at a place in layout units from the middle of the screen.
    static Color Seen(Vec2 at) {
        // The shift by half the reference size moves the origin to the lower left corner, and 10
        // units make a pixel: {0, 0} becomes pixel 54, 96. This holds only for the screen that
        // SetUp opens.
        const Vec2 pixel = (at + Screen::kReference / 2) / 10;
        return Screen::Capture().At(static_cast<int>(pixel.x), static_cast<int>(pixel.y));
    }
    static std::string Names(const std::vector<SceneObject*>& objects) {
        std::string names;
        for (const SceneObject* object : objects) names += object->name + " ";
        return names;
    }
};

// Red to the left and blue to the right, between green borders of 10.
constexpr const char* kFramed = R"(<svg xmlns="http://www.w3.org/2000/svg" width="60" height="40" data-slice="10">
<path fill="#00ff00" d="M0 0H60V40H0Z"/><path fill="#ff0000" d="M10 10H30V30H10Z"/>
<path fill="#0000ff" d="M30 10H50V30H30Z"/></svg>)";

}  // namespace

TEST_F(GraphicsTest, DrawsFarToNearThenInTreeOrderAndTouchesInReverse) {
    SceneObject& far = Box("far", {0, 0}, {400, 400}, kRed);
    Box("near", {0, 0}, {200, 200}, kGreen);
    Box("top", {0, 0}, {100, 100}, kBlue).sortingOrder = 1;
    // Covers x from -100 to 200 and y from -50 to 50. So it hides "near" at x 80, but not at y 80,
    // and stays below "top" despite coming later, because of the sorting order.
    Box("last", {50, 0}, {300, 100}, kWhite);
    EXPECT_EQ(Seen({0, 0}), kBlue);
    EXPECT_EQ(Seen({80, 0}), kWhite);
    EXPECT_EQ(Seen({0, 80}), kGreen);
    EXPECT_EQ(Seen({0, 180}), kRed);
    EXPECT_EQ(Seen({0, 500}), kBlack);
    EXPECT_EQ(Names(Camera::ObjectsAt({0, 0})), "top last near far Canvas ");
    // Less depth brings "far" in front of its equals, though not in front of the higher sorting
    // order of "top".
    far.SetDepth(-1);
    EXPECT_EQ(Seen({80, 0}), kRed);
    EXPECT_EQ(Names(Camera::ObjectsAt({0, 0})), "top far last near Canvas ");
    far.SetActive(false);
    // ToWorld counts from the lower left corner, so this is 80 above the middle: inside "near" but
    // beyond "last" and "top", which end at 50.
    EXPECT_EQ(Names(Camera::ObjectsAt(Screen::ToWorld({540, 1040}))), "near Canvas ");
}

TEST_F(GraphicsTest, ClipsHideAndShieldWhatLiesOutside) {
    SceneObject& window = Box("window", {0, 0}, {200, 200}, kRed);
    window.clips = true;
    SceneObject& content = Box("content", {100, 0}, {200, 400}, kGreen, &window);
    // Positions are relative to the parent: the item reaches from x -100 to 300 on the screen, the
    // content from 0 to 200. The window lets both be seen only up to 100.
    Box("item", {0, 0}, {400, 20}, kBlue, &content);
    EXPECT_EQ(Seen({50, 50}), kGreen);
    EXPECT_EQ(Seen({50, 150}), kBlack);
    EXPECT_EQ(Seen({-50, 0}), kBlue);
    EXPECT_EQ(Seen({150, 0}), kBlack);
    // This is x 150, where the item would lie if it were not clipped. What cannot be seen there
    // must not take the touch either.
    EXPECT_EQ(Names(Camera::ObjectsAt(Screen::ToWorld({690, 960}))), "Canvas ");
    EXPECT_EQ(Names(Camera::ObjectsAt(Screen::ToWorld({590, 960}))), "item content window Canvas ");
}

TEST_F(GraphicsTest, WideWindowsShowMoreToTheSidesAndNarrowOnesMoreAboveAndBelow) {
    EXPECT_EQ(Root().Size(), (Vec2{1080, 1920}));
    Screen::OpenHidden(400, 200);
    // The height is the tighter side: 1920 / 200 gives 9.6 units a pixel, and 400 pixels then show
    // 3840 units.
    EXPECT_EQ(Screen::Size(), (Vec2{3840, 1920}));
    EXPECT_EQ(Root().Size(), (Vec2{3840, 1920}));
    // Window pixels count from the top and layout units from the bottom, so row 0 is at height
    // 1920.
    EXPECT_EQ(Screen::FromWindow({100, 0}), (Vec2{960, 1920}));
    Screen::OpenHidden(108, 384);
    EXPECT_EQ(Screen::Size(), (Vec2{1080, 3840}));
    EXPECT_EQ(Screen::ToWorld({540, 1920}), (Vec2{0, 0}));
    // Half the width, 540 units, times 0.014375 world units each gives 7.7625.
    EXPECT_NEAR(Screen::ToWorld({0, 0}).x, -7.7625f, 1e-4f);
    const Vec2 there{123, 456};
    EXPECT_NEAR((Screen::FromWorld(Screen::ToWorld(there)) - there).Length(), 0, 1e-3f);
    EXPECT_NEAR((Screen::FromWindow(Screen::ToWindow(there)) - there).Length(), 0, 1e-3f);
}

TEST_F(GraphicsTest, WhatIsLeftBelowIsTakenFromNothingOfTheGame) {
    for (const auto& [width, height] : {std::pair{108, 192}, {400, 200}, {108, 384}, {300, 200}}) {
        Screen::OpenHidden(width, height);
        for (const float room : {150.0f, 0.0f}) {
            // The room is added below the layout's zero line. The second turn with 0 shows that it
            // can be taken back.
            Screen::LeaveRoomBelow(room);
            EXPECT_GE(Screen::Size().x, 1079.9f);
            EXPECT_GE(Screen::Size().y, 1919.9f);
            EXPECT_EQ(Root().Size(), Screen::Size());
            // The window's lower right corner must land at the layout's right edge and at minus
            // the room in height, that is, -150 or 0.
            const Vec2 corner = Screen::FromWindow({static_cast<float>(width), static_cast<float>(height)});
            EXPECT_NEAR(corner.x, Screen::Size().x, 1e-2f);
            EXPECT_NEAR(corner.y, -room, 1e-2f);
            EXPECT_NEAR(Screen::ToWindow(corner).y, height, 1e-2f);
        }
    }
}

TEST_F(GraphicsTest, DrawingsAreSharpAtEverySizeAndKeepTheirBordersWhenSliced) {
    const Sprite sprite(Picture::FromSvg("framed", kFramed));
    EXPECT_EQ(sprite.Size(), (Vec2{60, 40}));
    SceneObject& object = Box("picture", {0, 0}, {600, 400}, kWhite);
    auto& image = *object.Get<Image>();
    image.sprite = sprite;
    // Drawn at ten times its size, the picture has borders of 100 units, so x -250 is still green.
    EXPECT_EQ(Seen({-250, 0}), kGreen);
    EXPECT_EQ(Seen({-150, 0}), kRed);
    EXPECT_EQ(Seen({-5, 0}), kRed);
    EXPECT_EQ(Seen({5, 0}), kBlue);
    // Sliced borders keep their own 10 units, from -300 to -290, and only the middle stretches.
    // That turns x -250 red.
    image.style.sliced = true;
    EXPECT_EQ(Seen({-295, 0}), kGreen);
    EXPECT_EQ(Seen({-250, 0}), kRed);
    EXPECT_EQ(Seen({0, 195}), kGreen);
    // Only green is checked, because red and blue meet at x 0.
    EXPECT_EQ(Seen({0, 150}).g, 0);
    image.SetNativeSize();
    EXPECT_EQ(object.Size(), (Vec2{60, 40}));
}

TEST_F(GraphicsTest, PicturesAreFilledTintedTurnedAndSeenThrough) {
    SceneObject& object = Box("picture", {0, 0}, {600, 400}, kWhite);
    auto& image = *object.Get<Image>();
    image.sprite = Sprite(Picture::FromSvg("framed", kFramed));
    image.style.fill = 0.75f;
    // Three quarters of 600 units from the left edge at -300 end at x 150.
    EXPECT_EQ(Seen({145, 0}), kBlue);
    EXPECT_EQ(Seen({155, 0}), kBlack);
    // A whole new style also drops the earlier fill. A quarter of 400 from the top edge at 200
    // ends at y 100.
    image.style = {.fill = 0.25f, .from = PictureStyle::From::Top};
    EXPECT_EQ(Seen({0, 105}), kGreen);
    EXPECT_EQ(Seen({0, 95}), kBlack);
    image.style = {.color = {0.5f, 1, 1, 1}};
    object.alpha = 0.5f;
    // Tint and transparency multiply over the black ground: red 1 x 0.5 x 0.5 = 0.25, while blue
    // is only halved by the alpha.
    EXPECT_NEAR(Seen({-150, 0}).r, 0.25f, 0.01f);
    EXPECT_NEAR(Seen({150, 0}).b, 0.5f, 0.01f);
    image.style = {};
    object.alpha = 1;
    object.SetLocalRotation(90);  // red is below now
    EXPECT_EQ(Seen({0, -150}), kRed);
    EXPECT_EQ(Seen({0, 150}), kBlue);
    // Turned by 90 degrees, the picture is only 400 wide and ends at x 200.
    EXPECT_EQ(Seen({250, 0}), kBlack);

    image.sprite = Sprite(Picture::FromPixels("grey", Pixels(1, 1, {0.25f, 0.25f, 0.25f, 1})));
    // The tint multiplies the grey of 0.25: red gives 0.5, green would give 2 and is held at 1,
    // blue stays.
    image.style.color = {2, 8, 1, 1};  // brighter, but never more than white
    EXPECT_NEAR(Seen({0, 0}).r, 0.5f, 0.01f);
    EXPECT_NEAR(Seen({0, 0}).g, 1, 0.02f);
    EXPECT_NEAR(Seen({0, 0}).b, 0.25f, 0.01f);
}

TEST_F(GraphicsTest, AMissingPictureIsToldOnceAndDrawsNothing) {
    const LogWatch log;
    for (int i = 0; i < 2; ++i) EXPECT_FALSE(Sprite::Load("no/such"));
    EXPECT_EQ(log.Count(Log::Channel::Warning), 1);
    EXPECT_TRUE(log.Contains("Assets/Sprites/no/such"));
    EXPECT_EQ(Assets::Missing(), std::vector<std::string>{"Sprites/no/such.svg"});
}

TEST_F(GraphicsTest, AChangingSizeIsScaledUntilItSettles) {
    const auto picture = Picture::FromSvg("framed", kFramed);
    // The returned pointer tells whether a raster was reused or drawn anew.
    const Raster* first = picture->At({60, 40}, Sharpness::WhenSettled);
    EXPECT_EQ(first->Width(), 60);
    // A size that differs in every frame never settles, so the first raster is kept and drawing
    // anew is spared.
    for (int width = 50; width < 60; ++width) {
        Picture::BeginFrame();
        EXPECT_EQ(picture->At({width, 40}, Sharpness::WhenSettled), first);
    }
    int frames = 0;
    // The same size asked for frame after frame counts as settled after eight of them, and then
    // gets its own raster.
    for (; picture->At({30, 20}, Sharpness::WhenSettled) == first; ++frames) Picture::BeginFrame();
    EXPECT_EQ(frames, 8);
    EXPECT_EQ(picture->At({30, 20}, Sharpness::WhenSettled)->Width(), 30);
    // With Always there is no waiting for the size to settle.
    EXPECT_EQ(picture->At({45, 30}, Sharpness::Always)->Width(), 45);
}

// Some sizes end a hair before the middle of a row of the screen, which then shows nothing of the picture.
TEST_F(GraphicsTest, AGrowingPictureFitsBetweenTheRows) {
    SceneObject& object = Box("picture", {0, 0}, {600, 400}, kWhite);
    object.Get<Image>()->sprite = Sprite(Picture::FromSvg("framed", kFramed));
    for (int step = 0; step < 300; ++step) {
        // The last scale is 0.1 + 0.005 x 299 = 1.595. With the offset of 5 the top edge then lies
        // at 324, so the look at y 300 below meets the green border.
        object.SetLocalScale(0.1f + 0.005f * static_cast<float>(step));
        object.SetAnchoredPosition({0, static_cast<float>(step % 7)});
        Loop::RunFrame();
    }
    EXPECT_EQ(Seen({0, 300}), kGreen);
}

TEST_F(GraphicsTest, PicturesDrawnLongAgoMakeRoom) {
    std::vector<Sprite> sprites;
    for (int i = 0; i < 40; ++i) {
        Picture::BeginFrame();
        sprites.push_back(Sprite::Of(Pixels(1000, 1000, kRed)));
        sprites.back().GetPicture()->At({1000, 1000}, Sharpness::Always);
        // At 4 bytes a pixel each raster takes 4 million bytes. Forty would need 160 million, so
        // old ones must go to stay below the limit.
        EXPECT_LT(Picture::BytesInUse(), size_t{70} << 20);
    }
    // A raster that had to go is drawn again on demand, with the same content.
    EXPECT_EQ(sprites.front().GetPicture()->At({1000, 1000}, Sharpness::Always)->Row(0)[0], 0xffff0000);
    // The sprites hold the last references to their pictures, whose rasters go with them.
    sprites.clear();
    EXPECT_EQ(Picture::BytesInUse(), 0u);
}

TEST_F(GraphicsTest, ALineRepeatsItsPictureAndScrolls) {
    // Half red, half clear, twice along a line of 4 units; a unit is about 7 pixels.
    auto& line = SceneObject::Create("line").AddComponent<LineRenderer>();
    line.points = {{-2, 0}, {2, 0}};
    line.width = 1;
    line.texture =
        Sprite(Picture::FromSvg("dash", "<svg width='20' height='10'><path fill='#f00' d='M0 0H10V10H0Z'/></svg>"));
    // Half a repeat per unit makes each repeat 2 units long: red from -2 to -1 and from 0 to 1,
    // clear in between.
    line.textureScale = 0.5f;
    // Converts world units, in which the line is given, to the layout units that Seen expects.
    const auto seen = [](float x) { return Seen(Vec2{x, 0} / Screen::kLayoutUnit).r; };
    EXPECT_GT(seen(-1.5f), 0.9f);
    EXPECT_LT(seen(-0.5f), 0.1f);
    EXPECT_GT(seen(0.5f), 0.9f);
    // Half a repeat shifts the pattern by 1 unit, so red and clear change places. At 2.5 the line
    // has already ended.
    line.textureOffset = -0.5f;
    EXPECT_LT(seen(-1.5f), 0.1f);
    EXPECT_GT(seen(-0.5f), 0.9f);
    EXPECT_GT(seen(1.5f), 0.9f);
    EXPECT_LT(seen(2.5f), 0.1f);
    line.texture = {};
    line.color = kBlue;
    EXPECT_EQ(Seen({0, 0}), kBlue);
}

TEST_F(GraphicsTest, ParticlesLiveTheirTimeAndChangeColour) {
    SceneObject& object = SceneObject::Create("burst");
    // Kept inactive while it is being set up, so that the effect starts with all its values in
    // place.
    object.SetActive(false);
    auto& effect = object.AddComponent<ParticleEffect>();
    effect.sprite = Sprite::Of(Pixels(10, 10, kWhite));
    effect.colors = {kRed, kBlue};
    // Without speed the particles stay in the middle, where the colour is read.
    effect.speed = 0;
    effect.size = 4;
    effect.life = 1;
    effect.duration = 0.5f;
    EXPECT_FALSE(effect.IsPlaying());
    object.SetActive(true);
    Loop::RunFrame();
    EXPECT_EQ(Seen({0, 0}), kRed);
    object.SetPosition({5, 5});  // they stay behind
    effect.Advance(0.5f);
    EXPECT_NEAR(Seen({0, 0}).b, 0.5f, 0.02f);
    EXPECT_TRUE(effect.IsPlaying());
    // Together with the 0.5 before, this passes the life of 1, and the duration of 0.5 is over
    // too, so nothing is left to draw.
    effect.Advance(0.55f);
    EXPECT_EQ(Seen({0, 0}), kBlack);
    EXPECT_FALSE(effect.IsPlaying());
}

TEST_F(GraphicsTest, WhatRestsIsPutTogetherOnce) {
    SceneObject& ground = Box("ground", {0, 0}, {400, 400}, kRed);
    auto& still = ground.AddComponent<StillPicture>();
    SceneObject& cell = Box("cell", {100, 100}, {200, 200}, kGreen, &ground);
    EXPECT_EQ(Seen({100, 100}), kGreen);
    EXPECT_EQ(Seen({-100, -100}), kRed);
    cell.SetActive(false);
    // The cell is inactive but still seen: changes below the still picture show only after Renew.
    EXPECT_EQ(Seen({100, 100}), kGreen);
    still.Renew();
    EXPECT_EQ(Seen({100, 100}), kRed);
    cell.SetActive(true);
    // Touches look at the objects themselves. The cell is found again although the picture has not
    // been renewed since.
    EXPECT_EQ(Names(Camera::ObjectsAt(Screen::ToWorld({640, 1060}))), "cell ground Canvas ");
}

TEST_F(GraphicsTest, ASecondCameraDrawsASubtreeIntoAPicture) {
    Box("elsewhere", {0, 0}, {1080, 1920}, kRed);
    SceneObject& card = SceneObject::Create("card");
    // Far from the main view, so the second camera has to look there. Only the card's subtree is
    // drawn, so the red box does not appear and the rest is the given white.
    card.SetPosition({-200, 0});
    card.SetSize({5, 5});
    card.AddComponent<Image>().style.color = kBlue;
    const Pixels picture = Camera{{-200, 0}, 6.9f}.Render(card, 1200, 627, kWhite);
    EXPECT_EQ(picture.Width(), 1200);
    EXPECT_EQ(picture.At(600, 313), kBlue);
    EXPECT_EQ(picture.At(0, 626), kWhite);
}

TEST(PixelsTest, KeepTheirColoursThroughAFile) {
    Pixels pixels(3, 2, kRed);
    pixels.Set(0, 0, kBlue);
    // For a fully clear pixel only the alpha is compared after the round trip.
    pixels.Set(2, 1, {0, 1, 0, 0});
    const std::optional<Pixels> read = Pixels::Decode(pixels.EncodePng());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->At(0, 0), kBlue);
    EXPECT_EQ(read->At(0, 1), kRed);
    EXPECT_EQ(read->At(2, 1).a, 0);
    EXPECT_EQ(read->Sample(0, 0), kBlue);
    // Pixel centres lie at 0.5 / 3 and 1.5 / 3 across, so a third is halfway between blue and red
    // and gives each one half.
    EXPECT_NEAR(read->Sample(1.0f / 3, 0.25f).r, 0.5f, 1e-3f);  // between the two lower left ones
    // Columns run from 0 to 2; reading beyond them throws rather than giving some colour.
    EXPECT_THROW(read->At(3, 0), std::exception);
    const std::vector<uint8_t> noPicture = {'h', 'e', 'l', 'l', 'o'};
    EXPECT_FALSE(Pixels::Decode(noPicture));
    EXPECT_FALSE(Pixels::Decode({}));
}
