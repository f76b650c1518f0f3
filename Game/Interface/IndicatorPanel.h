#pragma once

#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Image;
}

namespace ZazaVediv::Plonko {

// The row of dots below a view of pages, which shows the page that the player is on.
class IndicatorPanel : public Engine::Component {
  public:
    // So many new dots; the first one is the present page.
    void Init(int count);
    void SetIndicatorActive(int page);

    FIELDS(IndicatorPanel, indicatorSprite, activeColor, deactiveColor)

  protected:
    void OnDisable() override;

  private:
    Engine::Sprite indicatorSprite;
    Engine::Color activeColor, deactiveColor;
    std::vector<Engine::Ref<Engine::Image>> indicatorImages;
};

}  // namespace ZazaVediv::Plonko
