#pragma once

#include <string>

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/TextLayout.h"
#include "Engine/Scene/Component.h"

namespace ZazaVediv::Plonko {

// A short text that grows, rises and is gone.
struct FloatingText {
    std::string text;
    Engine::Vec2 popupPosition;  // in the world, in front of all that is there
    float timeOnScreen = 1;
    int translation = 0;  // how far it rises, in layout units
    float scaleFactor = 1;
    Engine::Vec2 rectTransformSize{100, 100};
    Engine::Color fontColor;
    Engine::Color outlineColor;
    float fontSize = 40;
    Engine::HorizontalAlign alignment = Engine::HorizontalAlign::Center;
    float delay = 0;  // before it begins to move
};

// Lies where the scene wants floating texts to be drawn.
class FloatingTextManager : public Engine::Component {
  public:
    static void CreateFloatingText(const FloatingText& text);
    // Those of a battle that is over.
    static void RemoveTexts();

    // Repeats a text every second until it is stopped.
    static void ContinuousFloatingText(std::string text, Engine::Vec2 position);
    static void StopFloatingText();
};

}  // namespace ZazaVediv::Plonko
