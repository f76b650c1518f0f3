#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Scene/Component.h"

namespace Engine {
enum class Key;
}

namespace ZazaVediv::Framework {

// Keyboard control for the dialog below its object. Tab goes from one button, link or field to the next, and Enter uses
// the one that is marked, else the button with the tag "main". Escape uses the one with the tag "close". Other code
// that polls for these keys does not see them meanwhile.
class KeyboardFocus : public Engine::Component {
  protected:
    void OnEnable() override;
    void OnDisable() override;

  private:
    // Something that can be used: a button, a field, or one link of a text.
    struct Stop {
        Engine::Ref<Engine::SceneObject> object;
        std::string link;

        friend bool operator==(const Stop&, const Stop&) = default;
    };

    void Take(Engine::Key key);
    std::vector<Stop> Stops() const;
    void GoToNext();
    void UseMarked();
    void Click(const char* tag) const;

    Engine::Connection _keys;
    Stop _marked;
    Engine::Ref<Engine::SceneObject> _mark;
};

}  // namespace ZazaVediv::Framework
