#pragma once

#include "Engine/Input/PointerHandlers.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// Keeps touches from whatever lies behind its object.
class TouchBlocker : public Component, public TouchTarget {};

}  // namespace Engine
