#include "Framework/Services/Compliance/Dialogs/TallText.h"

#include <algorithm>

#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Framework {

using Engine::SceneObject;

// The panel is as high as its file says, and higher only for as long as the text needs it.
void TallText::MakeRoom(const SceneObject& plate, float missing) {
    constexpr float kHighestPanel = 1700;  // of 1920 on every screen
    if (!plate.GetLayout().StretchesY()) return;
    SceneObject& panel = *plate.Parent();
    const float added = std::clamp(_addedToPanel + missing, 0.0f, kHighestPanel - (panel.Size().y - _addedToPanel));
    panel.SetSize({panel.Size().x, panel.Size().y + added - _addedToPanel});
    _addedToPanel = added;
}

void TallText::OnEnable() {
    _text.clear();
    Fit();
}

void TallText::Fit() {
    const auto& label = Engine::Need(Object().Get<Engine::Label>(), "the label of a tall text");
    if (label.text == _text) return;
    _text = label.text;
    const SceneObject& view = *Object().Parent();
    const float height = label.MeasuredSize(Object().Size().x).y;
    MakeRoom(*view.Parent(), height - view.Size().y);
    Engine::Layout layout = Object().GetLayout();
    layout.position.y = 0;
    layout.size.y = std::max(height, view.Size().y);
    Object().SetLayout(layout);
}

}  // namespace ZazaVediv::Framework
