#include "Game/Interface/PagedScrollRect.h"

#include <algorithm>
#include <cmath>

#include "Engine/Widgets/LayoutGroup.h"
#include "Game/Interface/IndicatorPanel.h"

namespace ZazaVediv::Plonko {

// A drag over such a part of the whole way leads on to the next page, in a long row over such a part of the page.
static constexpr float kLongDrag = 0.05f, kLongDragOfPage = 0.25f;

void PagedScrollRect::Init(int pageCount, int startingPage) {
    this->pageCount = pageCount;
    if (auto* row = Content().Get<Engine::LayoutGroup>()) row->Arrange();
    Object().GetInChildren<IndicatorPanel>(true)->Init(pageCount > 1 ? pageCount : 0);  // one dot alone is a stain
    _snapping.Cancel();
    SetPosition(PositionOf(startingPage));
    ShowPage(startingPage);
}

float PagedScrollRect::PositionOf(int page) const {
    return pageCount > 1 ? static_cast<float>(page) / static_cast<float>(pageCount - 1) : 0;
}

void PagedScrollRect::ShowPage(int page) {
    pageIndex = page;
    Object().GetInChildren<IndicatorPanel>(true)->SetIndicatorActive(page);
}

void PagedScrollRect::OnBeginDrag(const Engine::Finger& finger) {
    ScrollView::OnBeginDrag(finger);
    _snapping.Cancel();
    startingNormalizedPosition = Position();
}

// Back it goes to the page whose left edge has come into view, onwards to the next one after a drag of some length.
void PagedScrollRect::OnEndDrag(const Engine::Finger& finger) {
    ScrollView::OnEndDrag(finger);
    if (pageCount <= 1) return;
    velocity = 0;
    const float last = static_cast<float>(pageCount - 1), now = Position();
    const bool isLongDrag = now - startingNormalizedPosition >= std::min(kLongDrag, kLongDragOfPage / last);
    const float page = std::clamp(std::floor(now * last + 0.001f) + (isLongDrag ? 1 : 0), 0.0f, last);

    pageIndex = static_cast<int>(page);  // at once, for fingers that are quicker than pages
    const auto arrive = [this] {
        ShowPage(pageIndex);
        OnScrollPage.Raise(pageIndex);
    };
    _snapping = Engine::Tween::Value(this, now, page / last, 0.25f, [this](float position) { SetPosition(position); });
    _snapping.Ease(Engine::Ease::OutCubic).IgnoreTimeScale().OnComplete(arrive);
}

void PagedScrollRect::OnDisable() {
    ScrollView::OnDisable();
    _snapping.Cancel();
}

}  // namespace ZazaVediv::Plonko
