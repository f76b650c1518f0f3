#pragma once

#include "Engine/Records/Fields.h"
#include "Engine/Widgets/ScrollView.h"

namespace ZazaVediv::Plonko {

// Lets one end of a scroll view be a hard stop while the other one gives.
class ScrollRectClamp : public Engine::Component {
  public:
    FIELDS(ScrollRectClamp, OPT(clampBottom), OPT(clampTop))

  protected:
    void OnCreate() override {
        auto& view = Engine::Need(Object().Get<Engine::ScrollView>(), "the scroll view to be clamped");
        const auto follow = [this, &view](float position) {
            view.isClamped = (position < 0.5f && clampBottom) || (position > 0.5f && clampTop);
        };
        view.OnScroll.Subscribe(this, follow).Keep();
        follow(view.Position());
    }

  private:
    bool clampBottom = false;
    bool clampTop = false;
};

}  // namespace ZazaVediv::Plonko
