#pragma once

#include <optional>
#include <string>

#include "Engine/Scene/Component.h"
#include "Game/Interface/DataBinding/BindingObject.h"

namespace ZazaVediv::Plonko {

struct BoundProperty;

// Shows the value under a path in one property of a widget: its text, its picture, whether it is there at all. It
// listens while the widget is on, and catches up when the widget is switched on again.
//
// A path that begins with a dot belongs to the list item above the widget: ".name" in the item "frontline.3" is
// "frontline.3.name".
class ComponentBinding : public Engine::Component {
  public:
    // Binds a property of the object; throws when it has none of that name.
    static ComponentBinding& Bind(Engine::SceneObject& object, std::string_view property, std::string path,
                                  bool inverted = false);
    ComponentBinding(const BoundProperty& property, std::string path, bool inverted);

    // The path as the scene file has it, and the whole one that is listened to.
    const std::string& OriginalPath() const { return _origPath; }
    const std::string& ContextPath() const { return _path; }

    // Finds the path and the context, which follow from the object's place in the tree, and shows the value there.
    void Connect();

  protected:
    void OnEnable() override { Connect(); }
    void OnDisable() override;

  private:
    void Listen();
    void Show(const DataBinding::Value& value);

    const BoundProperty& _property;
    const std::string _origPath;
    const bool _inverted;
    std::string _path;
    Engine::Ref<DataBinding::Core::Context> _context;
    std::optional<DataBinding::Core::BindingObject> _binding;
    Engine::Connection _connection, _languageChanged;
};

}  // namespace ZazaVediv::Plonko
