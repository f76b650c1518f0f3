#include "Engine/Loop/Loop.h"

#include <SDL.h>

#include <utility>
#include <vector>

#include "Engine/Clips/Animator.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Application.h"
#include "Engine/Network/Http.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Sound/Speaker.h"
#include "Engine/Widgets/LayoutGroup.h"
#include "Engine/Widgets/TouchRouter.h"

namespace Engine {
namespace {

struct State {
    std::vector<std::function<void()>> nextFrame;
    bool paused = false;
    bool quitAsked = false;
    bool quitTold = false;
    bool minimiseAsked = false;
};
State state;

void RunQueued() {
    const auto actions = std::exchange(state.nextFrame, {});
    for (const auto& action : actions) Guarded("next frame", action);
}

// The window tells when it is gone, and that pauses the program; without one nobody would.
void GoToBackground() {
    if (SDL_Window* window = Screen::Window()) SDL_MinimizeWindow(window);
    else Loop::Pause(true);
}

void WriteFiles() {
    Guarded("write files", [] { Application::OnWriteFiles.Raise(); });
}

}  // namespace

Event<bool> Application::OnPause;
Event<bool> Application::OnFocus;
Event<> Application::OnQuit;
Event<> Application::OnWriteFiles;

void NextFrame(std::function<void()> action) { state.nextFrame.push_back(std::move(action)); }

bool Application::IsPaused() { return state.paused; }
void Application::Quit() { state.quitAsked = true; }
bool Application::IsQuitting() { return state.quitAsked; }
void Application::Minimise() { state.minimiseAsked = true; }

void Loop::RunFrame(bool draw) {
    if (state.paused) return Http::RunFrame();  // or servers would give up on us
    Time::BeginFrame();
    Screen::BeginFrame();
    RunQueued();

    Physics::RunFrame();

    Input::RunFrame();

    Scene::RunFrame();

    Routines::RunFrame();
    Tween::RunFrame();
    Animator::RunFrame();
    Scene::RemoveDestroyed();
    Http::RunFrame();

    LayoutGroup::ArrangeAll();
    if (draw) Screen::DrawFrame();
    Routines::RunEndOfFrame();
    WriteFiles();

    if (std::exchange(state.minimiseAsked, false)) GoToBackground();
}

void Loop::Pause(bool paused) {
    state.paused = paused;
    if (paused) Input::Abandon();  // nobody would tell when the finger goes up meanwhile
    Speaker::Pause(paused);
    Guarded("pause", [&] { Application::OnPause.Raise(paused); });
    Scene::NotifyPause(paused);
    WriteFiles();
}

void Loop::Focus(bool focused) {
    Guarded("focus", [&] { Application::OnFocus.Raise(focused); });
    Scene::NotifyFocus(focused);
}

void Loop::Close() {
    Focus(false);
    if (!state.paused) Pause(true);
    NotifyQuit();
}

void Loop::NotifyQuit() {
    state.quitAsked = true;
    if (std::exchange(state.quitTold, true)) return;
    Guarded("quit", [] { Application::OnQuit.Raise(); });
    Scene::NotifyQuit();
    WriteFiles();
}

void Loop::Reset() {
    Http::Reset();
    Input::Reset();
    TouchRouter::Reset();
    LayoutGroup::Reset();
    Animator::Reset();
    Physics::Reset();
    Tween::Reset();
    Routines::Reset();
    Scene::Reset();
    Speaker::Reset();
    state = {};
    Application::OnPause.Clear();
    Application::OnFocus.Clear();
    Application::OnQuit.Clear();
    Time::Reset();
}

}  // namespace Engine
