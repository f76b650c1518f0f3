#pragma once

#include "Engine/Scene/Component.h"
#include "Engine/Widgets/PointerHandlers.h"

namespace Engine {

// Keeps touches from whatever lies behind its object.
class TouchBlocker : public Component, public TouchTarget {};

}  // namespace Engine
