#include "Tests/Support/TestScreens.h"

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

void TapOn(const SceneObject& object) {
    Input::Press(Screen::FromWorld(object.WorldPlacement().Apply(object.LocalRect().Center())));
    Loop::RunFrame(false);
    Input::Release();
    Loop::RunFrame(false);
}
