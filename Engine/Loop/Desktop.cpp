/*
 * Drives the loop at 60 frames a second until the program quits. Events are taken first, since
 * they may pause or end it; then it sleeps until the next frame is due and runs those it owes,
 * drawing only the last. While paused it waits for events and runs no frames.
 */
#include "Engine/Loop/Desktop.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "Engine/Loop/Application.h"
#include "Engine/Loop/Loop.h"

namespace Engine {
namespace {

using Moment = std::chrono::steady_clock::time_point;
constexpr std::chrono::nanoseconds kFrame{1'000'000'000 / 60};
// A slow machine runs so many frames before it draws again; what it owes beyond them is forgotten.
constexpr int kFramesADrawing = 3;

void Take(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_MINIMIZED: Loop::Pause(true); break;
        case SDL_WINDOWEVENT_RESTORED:
            if (Application::IsPaused()) Loop::Pause(false);
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED: Loop::Focus(true); break;
        case SDL_WINDOWEVENT_FOCUS_LOST: Loop::Focus(false); break;
        default: break;
    }
}

void Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: Loop::Close(); break;  // signals arrive as this too
        case SDL_WINDOWEVENT: Take(event.window); break;
        default: break;
    }
}

}  // namespace

void RunOnDesktop() {
    Moment due = std::chrono::steady_clock::now();
    while (!Application::IsQuitting()) {
        SDL_Event event;
        if (Application::IsPaused()) {
            if (SDL_WaitEvent(&event)) Take(event);
            // Else the time spent paused would count as frames owed.
            due = std::chrono::steady_clock::now();
            continue;
        }
        while (!Application::IsQuitting() && SDL_PollEvent(&event)) Take(event);
        if (Application::IsQuitting() || Application::IsPaused()) continue;

        std::this_thread::sleep_until(due);
        const auto late = std::chrono::steady_clock::now() - due;
        // 40 ms late are two whole frames, so three run; at 100 ms the limit makes it three as
        // well.
        const int frames = 1 + static_cast<int>(std::min<int64_t>(late / kFrame, kFramesADrawing - 1));
        for (int i = 1; i <= frames && !Application::IsQuitting(); ++i) Loop::RunFrame(i == frames);
        // At most one frame of delay is carried over into the next round.
        due = std::max(due + frames * kFrame, std::chrono::steady_clock::now() - kFrame);
    }
    // After Loop::Close this tells nobody again; after Application::Quit it is what tells them.
    Loop::NotifyQuit();
}

}  // namespace Engine
