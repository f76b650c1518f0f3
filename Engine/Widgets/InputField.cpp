/*
 * While the field has focus, it listens to typed text, to keys, and to fingers going down, which
 * end the focus. The key subscription doubles as the sign of focus, so the three are made and
 * ended together. Edits go through SetText, which updates the label and raises OnChange if the
 * text differs.
 */
#include "Engine/Widgets/InputField.h"

#include <utility>

#include "Engine/Core/Text.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

static constexpr int kBlinkFrames = 30;

void InputField::OnCreate() {
    _label = Object().GetInChildren<Label>(true);
    if (_label && _text.empty()) _text = _label->text;
}

void InputField::SetText(std::string text) {
    if (text == _text) return;
    _text = std::move(text);
    Show();
    OnChange.Raise(_text);
}

bool InputField::HasFocus() const { return _keys.IsConnected(); }

void InputField::Focus() {
    if (HasFocus()) return;
    _framesWithFocus = 0;
    _typing = Input::OnText.Subscribe(this, [this](const std::string& typed) { Take(typed); });
    _keys = Input::OnKey.Subscribe(this, [this](Key key) { Take(key); });
    _touches = Input::OnFingerDown.Subscribe(this, [this](const Finger&) { Leave(); });
    Show();
}

void InputField::Leave() {
    if (!HasFocus()) return;
    _typing.Leave();
    _keys.Leave();
    _touches.Leave();
    Show();
}

void InputField::OnFrame() {
    if (!HasFocus()) return;
    ++_framesWithFocus;
    Show();
}

void InputField::Take(const std::string& typed) {
    std::string text = _text;
    size_t length = Text::CountCharacters(text);
    // SetText knows no limit, so the text may already be longer than maxLength; it then stays
    // whole and takes nothing more.
    for (std::string_view rest = typed; !rest.empty() && (maxLength == 0 || length < maxLength);) {
        const char32_t character = Text::TakeCharacter(rest);
        if (character < ' ') continue;  // pasted line ends
        Text::AppendCharacter(text, character);
        ++length;
    }
    SetText(std::move(text));
}

void InputField::Take(Key key) {
    if (key == Key::Enter) Leave();
    if (key != Key::Backspace || _text.empty()) return;
    // UTF-8 bytes after a character's first look like 10xxxxxx. For "é", C3 A9, this starts at A9
    // and steps back to C3, so both go.
    size_t last = _text.size() - 1;
    while (last > 0 && (_text[last] & 0xC0) == 0x80) --last;  // to the first byte of the character
    SetText(_text.substr(0, last));
}

void InputField::Show() {
    if (!_label) return;
    // Shown in frames 0 to 29 after Focus, hidden from 30 to 59, and so on.
    const bool hasCaret = HasFocus() && _framesWithFocus / kBlinkFrames % 2 == 0;
    _label->text = hasCaret ? _text + "|" : _text;
}

}  // namespace Engine
