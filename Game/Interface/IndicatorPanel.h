#pragma once

#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Input/PointerHandlers.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Image;
}

namespace ZazaVediv::Plonko {

// The row of dots below a view of pages, which shows the page that the player is on. All of it takes taps, as a finger
// is larger than a dot: the nearest one is meant.
class IndicatorPanel : public Engine::Component, public Engine::TouchTarget, public Engine::PointerClickHandler {
  public:
    // The player wants this page.
    Engine::Event<int> OnPick;

    // So many new dots; the first one is the present page.
    void Init(int count);
    void SetIndicatorActive(int page);

    void OnPointerClick(const Engine::Finger& finger) override;

    FIELDS(IndicatorPanel, indicatorSprite, activeColor, deactiveColor)

  protected:
    void OnDisable() override;

  private:
    Engine::Sprite indicatorSprite;
    Engine::Color activeColor, deactiveColor;
    std::vector<Engine::Ref<Engine::Image>> indicatorImages;
};

}  // namespace ZazaVediv::Plonko
