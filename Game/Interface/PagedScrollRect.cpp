#include "Game/Interface/PagedScrollRect.h"

#include <algorithm>
#include <cmath>

#include "Engine/Widgets/LayoutGroup.h"
#include "Game/Interface/IndicatorPanel.h"

namespace ZazaVediv::Plonko {

// A drag over such a part of the whole way leads on to the next page, in a long row over such a part of the page.
static constexpr float kLongDrag = 0.05f, kLongDragOfPage = 0.25f;

void PagedScrollRect::OnCreate() {
    ScrollView::OnCreate();
    Dots().OnPick.Subscribe(this, [this](int page) { GoTo(page); }).Keep();
}

void PagedScrollRect::Init(int pageCount, int startingPage) {
    this->pageCount = pageCount;
    pageIndex = startingPage;
    if (auto* row = Content().Get<Engine::LayoutGroup>()) row->Arrange();
    Dots().Init(pageCount > 1 ? pageCount : 0);  // one dot alone is a stain
    Dots().SetIndicatorActive(startingPage);
    SetPosition(PositionOf(startingPage));
}

IndicatorPanel& PagedScrollRect::Dots() const {
    return Engine::Need(Object().GetInChildren<IndicatorPanel>(true), "the dots of the pages");
}

float PagedScrollRect::PositionOf(int page) const {
    return pageCount > 1 ? static_cast<float>(page) / static_cast<float>(pageCount - 1) : 0;
}

void PagedScrollRect::GoTo(int page) {
    if (pageCount <= 1) return;
    pageIndex = std::clamp(page, 0, pageCount - 1);  // at once, for fingers that are quicker than pages
    Dots().SetIndicatorActive(pageIndex);
    RollTo(PositionOf(pageIndex), 0.25f).OnComplete([this] { OnScrollPage.Raise(pageIndex); });
}

void PagedScrollRect::OnBeginDrag(const Engine::Finger& finger) {
    ScrollView::OnBeginDrag(finger);
    startingNormalizedPosition = Position();
}

// Back it goes to the page whose left edge has come into view, onwards to the next one after a drag of some length.
void PagedScrollRect::OnEndDrag(const Engine::Finger& finger) {
    ScrollView::OnEndDrag(finger);
    const float last = static_cast<float>(pageCount - 1), now = Position();
    const bool isLongDrag = now - startingNormalizedPosition >= std::min(kLongDrag, kLongDragOfPage / last);
    GoTo(static_cast<int>(std::floor(now * last + 0.001f)) + (isLongDrag ? 1 : 0));
}

void PagedScrollRect::OnWheel(Engine::Vec2 notches) {
    _turned += Along(notches);
    const float pages = std::trunc(_turned);
    _turned -= pages;
    if (pages != 0) GoTo(pageIndex + static_cast<int>(pages));
}

}  // namespace ZazaVediv::Plonko
