/*
 * Turns SDL's events into calls on Loop, Input and Screen, and runs frames at a steady pace until
 * the application quits. Each round empties the event queue, sleeps until the next frame is due
 * and runs one to three frames, of which the last draws. While paused, a round is one undrawn
 * frame and a wait inside SDL for an event. The pace is kept in one moment, `due`, that is carried
 * from round to round.
 */
#include "Engine/Loop/RunOnDesktop.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <thread>
#include <utility>

#include "Engine/Core/Application.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Network/Http.h"
#include "Engine/Platform/AppLinks.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/FolderClaim.h"

namespace Engine {
namespace {

using Moment = std::chrono::steady_clock::time_point;
// Integer division makes this 16,666,666 ns.
constexpr std::chrono::nanoseconds kFrame{1'000'000'000 / 60};
// A slow machine runs so many frames before it draws again; what it owes beyond them is forgotten.
constexpr int kFramesADrawing = 3;
// How often a minimised program looks whether it is wanted, and whether servers have answered.
constexpr int kGlanceMilliseconds = 250, kRequestMilliseconds = 50;
// Held down, they go on.
constexpr std::pair<SDL_Keycode, Key> kRepeatedKeys[] = {
    {SDLK_BACKSPACE, Key::Backspace}, {SDLK_LEFT, Key::Left}, {SDLK_RIGHT, Key::Right}, {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},
};

void Take(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_MINIMIZED: Loop::Pause(true); break;
        case SDL_WINDOWEVENT_RESTORED:
            // A maximised window that goes back to its normal size reports this too, with no pause
            // to end.
            if (Application::IsPaused()) Loop::Pause(false);
            break;
        case SDL_WINDOWEVENT_EXPOSED: Screen::ShowAgain(); break;
        case SDL_WINDOWEVENT_LEAVE: Input::LoseMouse(); break;
        case SDL_WINDOWEVENT_FOCUS_GAINED: Loop::Focus(true); break;
        case SDL_WINDOWEVENT_FOCUS_LOST: Loop::Focus(false); break;
        default: break;
    }
}

void Take(const SDL_KeyboardEvent& event) {
    const SDL_Keycode key = event.keysym.sym;
    if (key == SDLK_v && (event.keysym.mod & KMOD_CTRL)) {
        // SDL hands over a copy that the caller must free. As this stands above the check for
        // repeats, holding Ctrl+V pastes again and again.
        if (char* text = SDL_GetClipboardText()) {
            Input::Type(text);
            SDL_free(text);
        }
    }
    for (const auto& [code, each] : kRepeatedKeys) {
        if (key == code) Input::PressKey(each);
    }
    // What follows counts once for each press, however long the key is held.
    if (event.repeat) return;
    if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) Input::PressKey(Key::Escape);
    // While somebody listens for text, a space is a letter, and must not press a button as well.
    const bool isWriting = Input::OnText.HasListeners();
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER || (key == SDLK_SPACE && !isWriting)) Input::PressKey(Key::Enter);
    if (key == SDLK_TAB) Input::PressKey(Key::Tab);
    if (key == SDLK_F12) Input::PressKey(Key::F12);
}

Vec2 PlaceOf(int x, int y) { return Screen::FromWindow({static_cast<float>(x), static_cast<float>(y)}); }

void Take(const SDL_Event& event) {
    switch (event.type) {
        // The mouse is the finger. Where there is a touch screen, its first finger moves the mouse.
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT) Input::Press(PlaceOf(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION: Input::Move(PlaceOf(event.motion.x, event.motion.y)); break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) Input::Release();
            // SDL gives this id to mouse events it made from touches. A lifted finger, unlike a
            // mouse, no longer points anywhere.
            if (event.button.which == SDL_TOUCH_MOUSEID) Input::LoseMouse();
            break;
        case SDL_MOUSEWHEEL: Input::TurnWheel({event.wheel.preciseX, event.wheel.preciseY}); break;
        case SDL_KEYDOWN: Take(event.key); break;
        case SDL_TEXTINPUT: Input::Type(event.text.text); break;
        case SDL_QUIT: Loop::Close(); break;  // signals arrive as this too
        case SDL_WINDOWEVENT: Take(event.window); break;
        default: break;
    }
}

// When the X server is gone, its library ends the program from within whatever call notices that. It calls this before.
void CloseWithDisplay() {
    using Handler = int (*)(void* display);
    // Looked up by name at run time, so no X11 header is needed here. Where the function is not
    // found, no handler is set.
    void* library = SDL_LoadObject("libX11.so.6");
    auto* const setHandler = reinterpret_cast<Handler (*)(Handler)>(SDL_LoadFunction(library, "XSetIOErrorHandler"));
    if (!setHandler) return;
    // Xlib exits the process once this handler returns, so control does not come back to
    // RunOnDesktop. The notices must go out from in here.
    setHandler([](void*) {
        Log::Error("The display is gone, and the program ends.");
        Loop::Close();
        return 0;
    });
}

// A second start ends and leaves the player to this window.
void ShowIfAsked() {
    // No value means that nobody asked, an empty one that only the window is wanted. The link is
    // captured by value because the task runs after this function has returned.
    const auto link = FolderClaim::TakeRequest();
    if (!link) return;
    Desktop::ShowWindow();
    if (!link->empty()) NextFrame([link] { AppLinks::Open(*link); });
}

}  // namespace

void RunOnDesktop() {
    CloseWithDisplay();
    Moment due = std::chrono::steady_clock::now();
    while (!Application::IsQuitting()) {
        ShowIfAsked();
        SDL_Event event;
        if (Application::IsPaused()) {
            Loop::RunFrame(false);
            // On a timeout SDL returns 0 and there is no event to take. An event ends the wait
            // early, so a restored window need not sit out the 250 ms.
            if (SDL_WaitEventTimeout(&event, Http::IsBusy() ? kRequestMilliseconds : kGlanceMilliseconds)) Take(event);
            // Time spent paused is not owed: the first frame afterwards is due at once, and none
            // are made up.
            due = std::chrono::steady_clock::now();
            continue;
        }
        while (!Application::IsQuitting() && SDL_PollEvent(&event)) Take(event);
        // The events just taken may have paused or ended the program. Going back to the top keeps
        // an ordinary frame from running after that.
        if (Application::IsQuitting() || Application::IsPaused()) continue;

        std::this_thread::sleep_until(due);
        const auto late = std::chrono::steady_clock::now() - due;
        // Whole frames of delay are added to the one that is due: 20 ms late gives 1 + 1 = 2
        // frames, 40 ms gives 3, and 100 ms, six frames late, is still held to 3.
        const int frames = 1 + static_cast<int>(std::min<int64_t>(late / kFrame, kFramesADrawing - 1));
        for (int i = 1; i <= frames && !Application::IsQuitting(); ++i) Loop::RunFrame(i == frames);
        // Normally `due` moves on by exactly the frames run, so small delays in sleeping do not
        // add up. After a long stall it is lifted to one frame before now: 100 ms late, three
        // frames repay only 50 ms, and the rest is dropped down to a single frame.
        due = std::max(due + frames * kFrame, std::chrono::steady_clock::now() - kFrame);
    }
    Loop::NotifyQuit();
}

}  // namespace Engine
