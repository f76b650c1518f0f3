#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Input/PointerHandlers.h"
#include "Engine/Scene/Component.h"

namespace Engine {

enum class Key;
class Label;

// A line of text that the player writes; the first label below it shows the text. A tap gives it the keyboard, a tap
// elsewhere or the enter key takes it away.
class InputField : public Component, public TouchTarget, public PointerClickHandler {
  public:
    size_t maxLength = 0;  // in characters; 0 is without limit
    Event<const std::string&> OnChange;

    const std::string& Text() const { return _text; }
    void SetText(std::string text);

    bool HasFocus() const;
    void Focus();
    void Leave();

    void OnPointerClick(const Finger&) override { Focus(); }

  protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { Leave(); }

  private:
    void Take(const std::string& typed);
    void Take(Key key);
    void Show();

    std::string _text;
    Ref<Label> _label;
    Connection _typing, _keys, _touches;
    int _framesWithFocus = 0;
};

}  // namespace Engine
