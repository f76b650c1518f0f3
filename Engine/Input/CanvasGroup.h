#pragma once

#include "Engine/Scene/Component.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

// A part of the interface that fades and rests as a whole, such as a screen.
class CanvasGroup : public Component {
  public:
    // Whether its buttons can be used.
    bool interactable = true;
    // Whether it takes touches at all; else they go to whatever lies behind.
    bool blocksInput = true;

    float Alpha() const { return Object().alpha; }
    void SetAlpha(float alpha) { Object().alpha = alpha; }
};

}  // namespace Engine
