/*
 * Drives screens by setting the finger's state on Input and running frames, so that the game gets
 * to see each state.
 */
#include "Tests/Support/TestScreens.h"

#include "Engine/Core/Time.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Script.h"
#include "Game/Interface/InterfaceScripts.h"
#include "Game/Interface/UiBinder.h"

using namespace Engine;

void RegisterTestScreens() {
    ZazaVediv::Plonko::UiBinder::Install();
    ZazaVediv::Plonko::RegisterInterfaceScripts();
    RegisterScripts<PlainScreen>();
}

void RunFrames(int frames) {
    while (frames-- > 0) Loop::RunFrame(false);
}

Vec2 MiddleOf(const SceneObject& object) {
    return Screen::FromWorld(object.WorldPlacement().Apply(object.LocalRect().Center()));
}

// Waits until the object has been active for 15 frames: after 10 it waits 5 more. The bound on i
// ends the wait even if the frame count stands still.
void TapOn(const SceneObject& object) {
    // Nobody taps on what he has not seen yet. The game's time stands still during an interlude.
    for (int i = 0; i < 15 && Time::Frame() - object.ActiveSince() < 15; ++i) RunFrames(1);
    Input::Press(MiddleOf(object));
    // Without a frame here the game would not see the finger down.
    Loop::RunFrame(false);
    Input::Release();
    Loop::RunFrame(false);
}

void Drag(Vec2 from, Vec2 by) {
    Input::Press(from);
    // Eleven moves, the first at the start itself and the last exactly at from + by.
    for (int i = 0; i <= 10; ++i) {
        Input::Move(from + by * (static_cast<float>(i) / 10));
        RunFrames(1);
    }
    Input::Release();
    RunFrames(1);
}
