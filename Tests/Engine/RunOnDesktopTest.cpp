#include "Engine/Loop/RunOnDesktop.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Application.h"
#include "Engine/Loop/Loop.h"

using namespace Engine;

TEST(DesktopTest, MouseAndKeysReachTheGame) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Loop::Reset();
    Screen::OpenWindow("Test");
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

    const auto push = [](SDL_Event event, SDL_EventType type) {
        event.type = type;
        SDL_PushEvent(&event);
    };
    push({.button = {.button = SDL_BUTTON_RIGHT, .x = 1, .y = 1}}, SDL_MOUSEBUTTONDOWN);
    push({.button = {.button = SDL_BUTTON_LEFT, .x = 0, .y = 0}}, SDL_MOUSEBUTTONDOWN);
    push({.motion = {.x = width, .y = height}}, SDL_MOUSEMOTION);
    push({.button = {.button = SDL_BUTTON_LEFT}}, SDL_MOUSEBUTTONUP);
    push({.text = {.text = "é"}}, SDL_TEXTINPUT);
    push({.key = {.keysym = {.sym = SDLK_ESCAPE}}}, SDL_KEYDOWN);
    RunOnDesktop();
    EXPECT_EQ(heard, "down 0,1920 drag 1080,0 up 1080,0 é Escape");
    Screen::Close();
}
