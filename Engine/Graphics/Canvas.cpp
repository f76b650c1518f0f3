/*
 * Fits its object to the screen when enabled and again at a resize, scaled so that its inside
 * counts in layout units.
 */
#include "Engine/Graphics/Canvas.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

void Canvas::OnEnable() {
    Cover();
    _resized = Screen::OnResize.Subscribe(this, [this] { Cover(); });
}

void Canvas::Cover() {
    Object().SetLayout({.size = Screen::Size()});
    Object().SetLocalScale({Screen::kLayoutUnit, Screen::kLayoutUnit, 1});
}

}  // namespace Engine
