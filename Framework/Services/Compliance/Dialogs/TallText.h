#pragma once

#include <string>

#include "Engine/Scene/Component.h"

namespace ZazaVediv::Framework {

// A label within a scroll view, as high as its text but never lower than the view. A new text is read from its top. If
// the plate below the view stretches with the dialog's panel, the panel makes room for a long text.
class TallText : public Engine::Component {
  protected:
    void OnEnable() override;
    void OnFrame() override { Fit(); }

  private:
    void Fit();
    void MakeRoom(const Engine::SceneObject& plate, float missing);

    std::string _text;  // that the height was made for
    float _addedToPanel = 0;
};

}  // namespace ZazaVediv::Framework
