#include "Game/Interface/IndicatorPanel.h"

#include <utility>

#include "Engine/Graphics/Image.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"

namespace ZazaVediv::Plonko {

void IndicatorPanel::Init(int count) {
    indicatorImages.clear();
    for (int page = 0; page < count; ++page) {
        auto* image = Engine::SceneTemplate::Load("Prefab/Indicator").Instantiate(&Object()).Get<Engine::Image>();
        image->sprite = indicatorSprite;
        indicatorImages.emplace_back(image);
    }
    SetIndicatorActive(0);
}

void IndicatorPanel::SetIndicatorActive(int page) {
    for (size_t i = 0; i < indicatorImages.size(); ++i) {
        indicatorImages[i]->style.color = std::cmp_equal(i, page) ? activeColor : deactiveColor;
    }
}

void IndicatorPanel::OnDisable() {
    for (const auto& image : std::exchange(indicatorImages, {})) {
        if (image) image->Object().Destroy();
    }
}

}  // namespace ZazaVediv::Plonko
