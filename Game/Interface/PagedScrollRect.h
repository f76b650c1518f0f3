#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Widgets/ScrollView.h"

namespace ZazaVediv::Plonko {

class IndicatorPanel;

// A row of pages as wide as the view. Let go, it comes to rest on one of them, and the dots below it show which. A
// click on a dot leads to its page, a notch of the wheel to the next one.
class PagedScrollRect : public Engine::ScrollView {
  public:
    // The player has come to this page.
    Engine::Event<int> OnScrollPage;

    // The pages lie in the content by now.
    void Init(int pageCount, int startingPage = 0);
    // In view, or coming into view.
    int CurrentPage() const { return pageIndex; }

    void OnBeginDrag(const Engine::Finger& finger) override;
    void OnEndDrag(const Engine::Finger& finger) override;
    void OnWheel(Engine::Vec2 notches) override;

  protected:
    void OnCreate() override;

  private:
    float PositionOf(int page) const;
    IndicatorPanel& Dots() const;
    void GoTo(int page);

    float startingNormalizedPosition = 0;
    int pageIndex = 0;
    int pageCount = 0;
    float _turned = 0;  // of a notch
};

}  // namespace ZazaVediv::Plonko
