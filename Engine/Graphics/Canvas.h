#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// The root of an interface. Its object lies in the middle of the screen, always covers it, and has layout units inside.
class Canvas : public Component {
  protected:
    void OnEnable() override;

  private:
    void Cover();

    Connection _resized;
};

}  // namespace Engine
