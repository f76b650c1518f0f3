#pragma once

namespace Engine {

class SceneObject;

// How a popup comes: what is called "panel" below it springs up, and the rest fades in unless it fades as a group.
void SpringUp(SceneObject& popup);

}  // namespace Engine
