#pragma once

#include "Engine/Core/Geometry.h"
#include "Game/Interface/Menu.h"

// A screen with nothing on it, to stand beside the one that a test is about: script=PlainScreen.
class PlainScreen : public MenuSystem::Menu {
  public:
    FIELDS_AND_BASE(PlainScreen, Menu)
};

// Makes all scripts of the screens known, and what they bind to.
void RegisterTestScreens();

// Lets the game run without drawing.
void RunFrames(int frames);

// Where a finger meets the middle of the object.
Engine::Vec2 MiddleOf(const Engine::SceneObject& object);

// A finger taps the middle of the object, whatever lies there.
void TapOn(const Engine::SceneObject& object);

// A finger comes down there and moves by so much, in a sixth of a second.
void Drag(Engine::Vec2 from, Engine::Vec2 by);
