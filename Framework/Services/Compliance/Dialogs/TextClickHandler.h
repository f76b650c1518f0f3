#pragma once

#include <string>

#include "Engine/Input/PointerHandlers.h"
#include "Engine/Scene/Component.h"

namespace ZazaVediv::Framework {

// Follows the links in the label of its object, which lies in one of the dialogs.
class TextClickHandler : public Engine::Component, public Engine::TouchTarget, public Engine::PointerClickHandler {
  public:
    void Follow(const std::string& link) const;
    void OnPointerClick(const Engine::Finger& finger) override;
};

}  // namespace ZazaVediv::Framework
