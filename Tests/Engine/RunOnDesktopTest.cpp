/*
 * Queues hand-made SDL events for the desktop loop and checks what reaches the engine's input,
 * network and link callbacks. Tests that run the loop set up their callbacks first, then call
 * RunOnDesktop, which returns once a callback has asked the application to quit. Callbacks write
 * into locals that are compared afterwards. What must happen while the loop runs is done by a
 * second thread, joined before the checks.
 */
#include "Engine/Loop/RunOnDesktop.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "Engine/Core/Application.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/PointerHandlers.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Network/Http.h"
#include "Engine/Platform/AppLinks.h"
#include "Engine/Platform/FolderClaim.h"
#include "Engine/Scene/SceneObject.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;

namespace {

class DesktopTest : public testing::Test {
  protected:
    DesktopTest() {
        // SDL reads this when its video part starts, so it has to stand before the window opens.
        // Set for each test, it also undoes the change made by the test without a display.
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        Loop::Reset();
        Screen::OpenWindow("Test");
    }
    ~DesktopTest() override { Screen::Close(); }

    static void Push(SDL_Event event, SDL_EventType type) {
        // The type shares its memory with the first field of each event struct in the union, and
        // filling in a member such as .button leaves it zero. So it is set last.
        event.type = type;
        SDL_PushEvent(&event);
    }
};

}  // namespace

TEST_F(DesktopTest, WithoutADisplayThereIsNoWindow) {
    unsetenv("SDL_VIDEODRIVER");
    // SDL takes the dummy driver only when asked for it by name. It now tries real ones, and X11
    // and Wayland both find a display that does not exist.
    for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY"}) setenv(name, "nowhere", 1);
    EXPECT_THROW(Screen::OpenWindow("Test"), InvalidOperation);
}

// SDL switches the screen saver off by default when video starts, so this holds only if the engine
// allows it again.
TEST_F(DesktopTest, TheScreenMayDarkenAndLock) { EXPECT_TRUE(SDL_IsScreenSaverEnabled()); }

TEST_F(DesktopTest, MouseAndKeysReachTheGame) {
    int width = 0, height = 0;
    SDL_GetWindowSize(Screen::Window(), &width, &height);

    std::string heard;
    const auto hear = [&](const char* what) {
        return [&heard, what](const Finger& finger) {
            heard += what + Text::Format(" {0},{1} ", finger.position.x, finger.position.y);
        };
    };
    Input::OnFingerDown.Subscribe(nullptr, hear("down")).Keep();
    Input::OnFingerDrag.Subscribe(nullptr, hear("drag")).Keep();
    Input::OnFingerUp.Subscribe(nullptr, hear("up")).Keep();
    Input::OnText.Subscribe(nullptr, [&](const std::string& text) { heard += text + " "; }).Keep();
    Input::OnKey
        .Subscribe(nullptr,
                   [&](Key key) {
                       heard += EnumName(key);
                       Application::Quit();
                   })
        .Keep();

    // The right button must leave no trace. The window's upper left corner becomes 0,1920, as the
    // game counts 1080 by 1920 units with y going up.
    Push({.button = {.button = SDL_BUTTON_RIGHT, .x = 1, .y = 1}}, SDL_MOUSEBUTTONDOWN);
    Push({.button = {.button = SDL_BUTTON_LEFT, .x = 0, .y = 0}}, SDL_MOUSEBUTTONDOWN);
    Push({.motion = {.x = width, .y = height}}, SDL_MOUSEMOTION);
    // This event carries no place, yet the finger must go up where the motion left it, at 1080,0;
    // the event's own zeros would give 0,1920.
    Push({.button = {.button = SDL_BUTTON_LEFT}}, SDL_MOUSEBUTTONUP);
    Push({.text = {.text = "é"}}, SDL_TEXTINPUT);
    Push({.key = {.keysym = {.sym = SDLK_ESCAPE}}}, SDL_KEYDOWN);
    RunOnDesktop();
    EXPECT_EQ(heard, "down 0,1920 drag 1080,0 up 1080,0 é Escape");
}

TEST_F(DesktopTest, TheWheelReachesWhatLiesBelowTheMouse) {
    struct Wheel : Component, TouchTarget, WheelHandler {
        void OnWheel(Vec2 notches) override {
            heard = notches;
            Application::Quit();
        }
        Vec2 heard;
    };
    SceneObject& object = SceneObject::Create("wheel");
    object.SetSize({100, 100});
    const auto& wheel = object.AddComponent<Wheel>();
    Push({.motion = {.x = 10, .y = 10}}, SDL_MOUSEMOTION);
    // The whole-number fields stay zero, so half a notch arrives only if the precise ones are
    // read.
    Push({.wheel = {.preciseX = 0.5f, .preciseY = -1}}, SDL_MOUSEWHEEL);
    RunOnDesktop();
    EXPECT_EQ(wheel.heard, Vec2(0.5f, -1));
}

TEST_F(DesktopTest, SpaceIsAsGoodAsEnterUntilSomebodyWrites) {
    std::string heard;
    Connection writing;
    const auto press = [](SDL_Keycode key) { Push({.key = {.keysym = {.sym = key}}}, SDL_KEYDOWN); };
    Input::OnKey
        .Subscribe(nullptr,
                   [&](Key key) {
                       heard += EnumName(key) + " ";
                       if (key == Key::Escape) return Application::Quit();
                       // From here on somebody listens to text, so the second blank must not
                       // arrive as Enter.
                       writing = Input::OnText.Subscribe(nullptr, [](const std::string&) {});
                       press(SDLK_SPACE);
                       press(SDLK_ESCAPE);
                   })
        .Keep();
    press(SDLK_SPACE);
    RunOnDesktop();
    EXPECT_EQ(heard, "Enter Escape ");
}

TEST_F(DesktopTest, ServersAreAskedWhileTheWindowIsMinimised) {
    FakeBackend backend;
    backend.Answer("/", {.body = "here"});
    bool isAsked = false;
    std::string heard;
    Http::Send({.url = backend.Url()}, [&](const HttpReply& reply) {
        EXPECT_FALSE(Application::IsPaused());
        heard = reply.body;
        Application::Quit();
    });
    Push({.window = {.event = SDL_WINDOWEVENT_MINIMIZED}}, SDL_WINDOWEVENT);
    std::thread player([&] {
        // Waits up to 1000 times 5 ms for the request to reach the backend. The window is restored
        // even if none came, so that the loop can still end and the check of isAsked fails instead
        // of the test hanging.
        for (int i = 0; i < 1000 && !isAsked; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            isAsked = !backend.TakeRequests().empty();
        }
        Push({.window = {.event = SDL_WINDOWEVENT_RESTORED}}, SDL_WINDOWEVENT);
    });
    RunOnDesktop();
    player.join();
    EXPECT_TRUE(isAsked);
    EXPECT_EQ(heard, "here");
}

TEST_F(DesktopTest, TheLinkOfASecondStartReachesTheFirst) {
    const TemporaryFolder folder;
    ASSERT_EQ(FolderClaim::Take(folder.Path()), FolderClaim::Answer::Taken);
    std::string heard;
    const Connection links = AppLinks::OnOpened.Subscribe(nullptr, [&](const std::string& link) {
        heard += link + " ";
        if (link == "b") Application::Quit();
    });
    std::thread others([&] {
        // The empty link must not be heard, and "b" comes last because it ends the loop.
        for (const char* link : {"https://a.example/?b=c", "", "b"}) {
            EXPECT_EQ(FolderClaim::Take(folder.Path(), link), FolderClaim::Answer::Shown);
        }
    });
    RunOnDesktop();
    others.join();
    EXPECT_EQ(heard, "https://a.example/?b=c b ");
}
