/*
 * Runs the game frame by frame and tells it of pauses, focus and the end. A frame has a fixed
 * order, from the interlude and the clock through input and scene to layout, files and drawing.
 * The game and an interlude take turns, and the turn decides whose queue, routines and tweens are
 * used, so it is set before they run. Requests to begin or end an interlude or to minimise are
 * only noted, and carried out at their place in a frame.
 */
#include "Engine/Loop/Loop.h"

#include <SDL.h>

#include <limits>
#include <utility>
#include <vector>

#include "Engine/Core/Application.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Twofold.h"
#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/TouchRouter.h"
#include "Engine/Loop/Interlude.h"
#include "Engine/Network/Http.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Platform/Notifications.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Tween.h"
#include "Engine/SceneFiles/Animator.h"
#include "Engine/Sound/Speaker.h"
#include "Engine/Widgets/LayoutGroup.h"

namespace Engine {
namespace {

struct Covering {
    // Set only between Begin and the frame that calls it; that is how an interlude still to begin
    // is known.
    std::function<void(SceneObject&)> show;
    std::function<void()> afterwards;
    Ref<SceneObject> cover;
    bool isOn = false;
    bool endAsked = false;
};

struct LoopState {
    Twofold<std::vector<std::function<void()>>> nextFrame;
    Covering interlude;
    bool paused = false;
    bool focused = true;
    bool quitAsked = false;
    bool quitTold = false;
    bool minimiseAsked = false;
};
LoopState loop;

void RunQueued() {
    // Emptied first: what an action queues waits for the next frame and does not disturb this
    // walk.
    const auto actions = std::exchange(*loop.nextFrame, {});
    for (const auto& action : actions) Guarded("next frame", action);
}

// The window tells when it is gone, and that pauses the program; without one nobody would.
void GoToBackground() {
    if (SDL_Window* window = Screen::Window()) SDL_MinimizeWindow(window);
    else Loop::Pause(true);
}

void WriteFiles() {
    const TurnOfGame turn;
    Guarded("write files", [] { Application::OnWriteFiles.Raise(); });
}

}  // namespace

Event<bool> Application::OnPause;
Event<bool> Application::OnFocus;
Event<> Application::OnQuit;
Event<> Application::OnWriteFiles;
Event<SceneObject&> Interlude::OnBegin;

void NextFrame(std::function<void()> action) { loop.nextFrame->push_back(std::move(action)); }

bool Application::IsTimeToRetryWriting() {
    constexpr int64_t kFrames = 120;
    // No frames are counted during a pause, and none may follow a quit, so the answer is yes then;
    // else it is so in every 120th frame.
    return loop.paused || loop.quitAsked || Time::Frame() % kFrames == 0;
}

bool Application::IsPaused() { return loop.paused; }
void Application::Quit() { loop.quitAsked = true; }
bool Application::IsQuitting() { return loop.quitAsked; }
void Application::Minimise() { loop.minimiseAsked = true; }

void Interlude::Begin(std::function<void(SceneObject&)> show, std::function<void()> afterwards) {
    if (IsOn()) throw InvalidOperation("an interlude is on already");
    // Replaces the whole state, so an End called before this has no effect.
    loop.interlude = {.show = std::move(show), .afterwards = std::move(afterwards)};
}
void Interlude::End() { loop.interlude.endAsked = true; }
bool Interlude::IsOn() { return loop.interlude.isOn || loop.interlude.show; }

// Answers are for the game.
void Loop::RunRequests() {
    const TurnOfGame turn;
    Http::RunFrame();
    Notifications::RunFrame(loop.focused && !loop.paused);
}

void Loop::RunFrame(bool draw) {
    Speaker::RunFrame(loop.paused);
    if (loop.paused) {
        RunRequests();  // or servers would give up on us
        return WriteFiles();
    }
    const TurnOfGame turn;  // which it has outside of frames
    // BeginOrEndInterlude first lets go of the finger for whoever had the last frame, so the turn
    // has to be right before it.
    WhoseTurn::_isInterludes = loop.interlude.isOn;
    BeginOrEndInterlude();
    Time::BeginFrame();
    {
        const TurnOfGame resizing;  // which has to fit a new size of the window
        Screen::BeginFrame();
    }
    RunQueued();

    if (!WhoseTurn::IsInterludes()) Physics::RunFrame();

    Input::RunFrame();

    Scene::RunFrame();

    Routines::RunFrame();
    Tween::RunFrame();
    Animator::RunFrame();
    Scene::RemoveDestroyed();
    RunRequests();

    LayoutGroup::ArrangeAll();
    WriteFiles();  // before the player sees what he has got
    if (draw) Screen::DrawFrame();
    Routines::RunEndOfFrame();

    if (std::exchange(loop.minimiseAsked, false)) GoToBackground();
}

void Loop::BeginOrEndInterlude() {
    Covering& interlude = loop.interlude;
    const bool begins = interlude.show != nullptr;
    if (!begins && !(interlude.isOn && interlude.endAsked)) return;
    // A finger that is down lets go of what it holds.
    Input::Abandon();
    // Input waits for a frame to handle it; this hands out the end of the touch while its holders
    // still have the turn.
    Input::RunFrame();

    if (begins) {
        interlude.isOn = true;
        Speaker::Pause(true);
        // What is made from here on belongs to the interlude, the cover first.
        WhoseTurn::_isInterludes = true;
        SceneObject& cover = SceneObject::Create("Interlude");
        interlude.cover = cover;
        cover.sortingOrder = std::numeric_limits<int>::max();
        cover.AddComponent<Canvas>();
        // Taken out, or the next frame would begin it again.
        const auto show = std::exchange(interlude.show, nullptr);
        // If it fails, the next frame ends the interlude, and `afterwards` still gets called.
        if (!Guarded("interlude", [&] { show(cover); })) Interlude::End();
        Guarded("interlude", [&] { Interlude::OnBegin.Raise(cover); });
        return;
    }
    if (SceneObject* cover = interlude.cover.Get()) cover->DestroyNow();
    Scene::RemoveDestroyed();
    // Before the turn changes, or it would wipe the game's routines and tweens.
    ResetTurn();
    WhoseTurn::_isInterludes = false;
    Speaker::Pause(false);
    // This goes to the game's queue, which RunFrame runs later in this same frame. The state is
    // emptied by then, so `afterwards` may begin another interlude.
    NextFrame(std::exchange(interlude, {}).afterwards);
}

void Loop::Pause(bool paused) {
    const TurnOfGame turn;
    loop.paused = paused;
    if (paused) Input::Abandon();  // nobody would tell when the finger goes up meanwhile
    // Coming back in the middle of an interlude leaves the game silent.
    Speaker::Pause(paused || loop.interlude.isOn);
    Guarded("pause", [&] { Application::OnPause.Raise(paused); });
    Scene::NotifyPause(paused);
    WriteFiles();
}

void Loop::Focus(bool focused) {
    const TurnOfGame turn;
    loop.focused = focused;
    Guarded("focus", [&] { Application::OnFocus.Raise(focused); });
    Scene::NotifyFocus(focused);
}

void Loop::Close() {
    Focus(false);
    if (!loop.paused) Pause(true);
    NotifyQuit();
}

void Loop::NotifyQuit() {
    // Set first, so that IsTimeToRetryWriting says yes during the last WriteFiles.
    loop.quitAsked = true;
    // RunOnDesktop comes here again after Close; the listeners hear of it once.
    if (std::exchange(loop.quitTold, true)) return;
    const TurnOfGame turn;
    Guarded("quit", [] { Application::OnQuit.Raise(); });
    Scene::NotifyQuit();
    Notifications::ClearAll();  // a click on one would find nobody
    WriteFiles();
}

// All that whoever has the turn has for himself.
void Loop::ResetTurn() {
    TouchRouter::Reset();
    Animator::Reset();
    Tween::Reset();
    Routines::Reset();
    Time::Reset();
    loop.nextFrame->clear();
}

void Loop::Reset() {
    Http::Reset();
    Notifications::Reset();
    Input::Reset();
    LayoutGroup::Reset();
    Physics::Reset();
    // ResetTurn clears only the side that has the turn. The game comes last and so keeps it.
    for (const bool isInterludes : {true, false}) {
        WhoseTurn::_isInterludes = isInterludes;
        ResetTurn();
    }
    Scene::Reset();
    Speaker::Reset();
    loop = {};
    Application::OnPause.Clear();
    Application::OnFocus.Clear();
    Application::OnQuit.Clear();
    Interlude::OnBegin.Clear();
}

}  // namespace Engine
