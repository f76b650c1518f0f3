#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Widgets/ScrollView.h"

namespace ZazaVediv::Plonko {

class IndicatorPanel;

// A row of pages as wide as the view. Let go, it comes to rest on one of them, and the dots below it show which.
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

  protected:
    void OnDisable() override;

  private:
    float PositionOf(int page) const;
    void ShowPage(int page);

    float startingNormalizedPosition = 0;
    int pageIndex = 0;
    int pageCount = 0;
    Engine::Tween _snapping;
};

}  // namespace ZazaVediv::Plonko
