/*
 * Lets Tab walk through what can be used in a dialog, and Enter use what is marked. The stops are
 * collected anew at each Tab, so whatever was hidden or locked meanwhile drops out. _marked holds
 * the choice and _mark the visible sign on it; Enter trusts the choice only while that sign exists
 * and is active.
 */
#include "Framework/Services/Compliance/Dialogs/KeyboardFocus.h"

#include <algorithm>

#include "Engine/Graphics/Label.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Framework/Services/Compliance/Dialogs/TextClickHandler.h"

namespace ZazaVediv::Framework {

using namespace Engine;

void KeyboardFocus::OnEnable() {
    // What was marked the last time is not what Enter is for now.
    if (_mark) _mark->DestroyNow();
    _marked = {};
    _keys = Input::OnKey.Subscribe(this, [this](Key key) { Take(key); });
}

void KeyboardFocus::OnDisable() { _keys.Leave(); }

void KeyboardFocus::Take(Key key) {
    // Done for each key that arrives, also for those without a use here.
    Input::TakeKey(key);
    if (key == Key::Tab) GoToNext();
    if (key == Key::Enter) UseMarked();
    if (key == Key::Escape) Click("close");
}

std::vector<KeyboardFocus::Stop> KeyboardFocus::Stops() const {
    std::vector<Stop> stops;
    // Goes depth first, an object before its children, which gives the order of Tab. An inactive
    // child is left out with all below it. A text adds one stop per link; buttons and fields have
    // an empty link. The lambda gets itself as an argument because it cannot name itself.
    const auto collect = [&](const auto& collectBelow, SceneObject& object) -> void {
        const auto* button = object.Get<Button>();
        if ((button && button->IsInteractable()) || object.Get<InputField>()) stops.push_back({object, {}});
        if (object.Get<TextClickHandler>()) {
            for (const auto& link : object.Get<Label>()->Links()) stops.push_back({object, link.id});
        }
        for (const auto& child : object.Children()) {
            if (child->IsActiveSelf()) collectBelow(collectBelow, *child);
        }
    };
    collect(collect, Object());
    return stops;
}

void KeyboardFocus::GoToNext() {
    const std::vector<Stop> stops = Stops();
    if (_mark) _mark->DestroyNow();
    // Comes before the check for no stops, so that the old field is left even if nothing can
    // follow it.
    if (auto* field = _marked.object ? _marked.object->Get<InputField>() : nullptr) field->Leave();
    if (stops.empty()) return;
    const auto now = std::ranges::find(stops, _marked);
    // With three stops Tab goes to the first, second, third and the first again. If the marked one
    // is gone, it starts over at the first.
    _marked = now == stops.end() || now + 1 == stops.end() ? stops.front() : now[1];

    SceneObject& object = *_marked.object;
    Rect area = object.LocalRect();
    if (!_marked.link.empty()) {
        const auto links = object.Get<Label>()->Links();
        // The search finds the link, since Stops has just read it from the same label.
        area = std::ranges::find(links, _marked.link, &TextLayout::Link::id)->area;
    }
    constexpr float kMargin = 12;
    _mark = SceneTemplate::Load("Screens/Privacy/Parts/Mark").Instantiate(&object);
    // An area of 100 by 40 gets a mark of 124 by 64.
    _mark->SetSize(area.Size() + Vec2{2 * kMargin, 2 * kMargin});
    _mark->SetLocalPosition(Vec3(area.Center(), 0));
    if (auto* field = object.Get<InputField>()) field->Focus();
}

void KeyboardFocus::UseMarked() {
    SceneObject* object = _mark && _mark->IsActive() ? _marked.object.Get() : nullptr;
    // Enter in a field submits the dialog, as it does when nothing is marked.
    if (!object || object->Get<InputField>()) Click("main");
    else if (auto* button = object->Get<Button>()) button->OnPointerClick({});
    else object->Get<TextClickHandler>()->Follow(_marked.link);
}

void KeyboardFocus::Click(const char* tag) const {
    // Without a button of that tag the key does nothing.
    if (auto* button = Button::Find(Object(), tag)) button->OnPointerClick({});
}

}  // namespace ZazaVediv::Framework
