#include "Framework/Services/Compliance/Dialogs/TallText.h"

#include <algorithm>

#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Framework {

void TallText::OnEnable() {
    _text.clear();
    Fit();
}

void TallText::Fit() {
    const auto& label = Engine::Need(Object().Get<Engine::Label>(), "the label of a tall text");
    if (label.text == _text) return;
    _text = label.text;
    Engine::Layout layout = Object().GetLayout();
    layout.position.y = 0;
    layout.size.y = std::max(label.MeasuredSize(Object().Size().x).y, Object().Parent()->Size().y);
    Object().SetLayout(layout);
}

}  // namespace ZazaVediv::Framework
