/*
 * Builds a row of page dots, colours the current one and turns a tap into a page number. Init
 * creates the dots and OnDisable destroys them, so Init is needed again after the panel has been
 * off. A tap only raises OnPick; the colours change when SetIndicatorActive is called.
 */
#include "Game/Interface/IndicatorPanel.h"

#include <algorithm>
#include <utility>

#include "Engine/Graphics/Image.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"

namespace ZazaVediv::Plonko {

static constexpr float kWidestGap = 90;

void IndicatorPanel::Init(int count) {
    indicatorImages.clear();
    // In a parent 600 wide, 3 pages get the full gap of 90 and 10 pages get 60. The max avoids a
    // division by zero when there are no pages.
    const float gap = std::min(kWidestGap, Object().Parent()->Size().x / static_cast<float>(std::max(count, 1)));
    Object().SetSize({gap * static_cast<float>(count), Object().Size().y});
    for (int page = 0; page < count; ++page) {
        Engine::SceneObject& dot = Engine::SceneTemplate::Load("Prefab/Indicator").Instantiate(&Object());
        dot.SetAnchoredPosition({gap * (static_cast<float>(page) + 0.5f), 0});
        auto* image = dot.Get<Engine::Image>();
        image->sprite = indicatorSprite;
        indicatorImages.emplace_back(image);
    }
    SetIndicatorActive(0);
}

void IndicatorPanel::SetIndicatorActive(int page) {
    for (size_t i = 0; i < indicatorImages.size(); ++i) {
        // cmp_equal compares signed with unsigned correctly, so a page of -1 lights no dot.
        indicatorImages[i]->style.color = std::cmp_equal(i, page) ? activeColor : deactiveColor;
    }
}

void IndicatorPanel::OnPointerClick(const Engine::Finger& finger) {
    const Engine::Rect row = Object().LocalRect();
    const float x = Object().WorldPlacement().Inverse().Apply(finger.WorldPosition()).x - row.x;
    const int count = static_cast<int>(indicatorImages.size());
    // With 3 dots in a row 270 wide, x = 200 gives 2.2 and so page 2. The right edge gives 3,
    // which the clamp brings back to 2.
    OnPick.Raise(std::clamp(static_cast<int>(x / row.width * static_cast<float>(count)), 0, count - 1));
}

void IndicatorPanel::OnDisable() {
    for (const auto& image : std::exchange(indicatorImages, {})) {
        if (image) image->Object().Destroy();
    }
}

}  // namespace ZazaVediv::Plonko
