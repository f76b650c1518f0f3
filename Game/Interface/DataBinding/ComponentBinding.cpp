/*
 * Ties one property of an object to one path. Connect works out the whole path and the context
 * from the object's place in the tree, creates or moves the BindingObject, and calls Listen, which
 * subscribes Show. It runs when the object is enabled, when a list entry gets a new key and, for
 * properties that work while off, straight from Bind. Switching off drops the subscription but
 * keeps the BindingObject, which goes on following its path.
 */
#include "Game/Interface/DataBinding/ComponentBinding.h"

#include "Engine/Core/Log.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Interface/DataBinding/BoundProperty.h"
#include "Game/Interface/DataBinding/ListBinding.h"

namespace ZazaVediv::Plonko {

using DataBinding::Core::Context;
using Engine::Log;

ComponentBinding& ComponentBinding::Bind(Engine::SceneObject& object, std::string_view property, std::string path,
                                         bool inverted) {
    auto& binding =
        object.AddComponent<ComponentBinding>(BoundProperty::Find(object, property), std::move(path), inverted);
    // An object that is off gets no hooks, and this may be what switches it on.
    if (binding._property.whileOff) binding.Connect();
    return binding;
}

ComponentBinding::ComponentBinding(const BoundProperty& property, std::string path, bool inverted)
    : _property(property), _origPath(std::move(path)), _inverted(inverted) {}

void ComponentBinding::Connect() {
    std::string path = _origPath;
    if (path.starts_with('.')) {
        const auto* item = Object().GetInParents<ListItemBinding>();
        // Without a key there is no whole path yet. SetKey calls Connect again on each binding
        // below the entry.
        if (!item || item->Key().empty()) return;  // the list will tell
        path.insert(0, item->Key());
    }
    auto* context = Object().GetInParents<Context>();
    if (!context) {
        if (IsRunning()) Log::Warning("Error: Unable to find context object in item: {0} ", Object().name);
        return;
    }
    // Has to be worked out before the two assignments below, after which both comparisons would
    // find no difference.
    const bool moved = _context != context || _path != path;
    _context = context;
    _path = std::move(path);
    if (!_binding) {
        _binding.emplace(_path, *context);
    } else if (moved) {
        // Between these two calls the binding listens to the old path in the new context; SetPath
        // then sets it right.
        _binding->SetContext(*context);
        _binding->SetPath(_path);
    }
    const bool listens = IsRunning() || _property.whileOff;
    // A move needs a new Listen even when connected, because moving the binding does not itself
    // call Show. With the same place and a live connection nothing happens, so Connect can be
    // repeated freely.
    if (listens && (moved || !_connection.IsConnected())) Listen();
}

void ComponentBinding::OnDisable() {
    // A "show" binding stays connected, as otherwise nothing could switch its object on again.
    if (!_property.whileOff) _connection.Leave();
    _languageChanged.Leave();
}

// Shows the current value at once.
void ComponentBinding::Listen() {
    // Registering calls Show at once, before _connection is assigned.
    _connection =
        _binding->RegisterValueChangedListener(this, [this](const DataBinding::Value& value) { Show(value); });
    if (!_property.isSpoken) return;
    // A new language leaves the value in the context as it was, so no value event comes and the
    // property has to be set again from here.
    _languageChanged =
        Engine::Localisation::OnChange.Subscribe(this, [this] { _property.show(Object(), *_binding, _inverted); });
}

void ComponentBinding::Show(const DataBinding::Value& value) {
    // For "@UI/Panel" the sprite "UI/Panel" is loaded and stored under the path. The link is
    // copied first because text points into the old value, which SetValue may overwrite while it
    // runs. Nothing is set on the widget here: the sprite comes back as a new value, no longer a
    // text, and takes the last line.
    if (const auto* text = std::get_if<std::string>(&value); _property.takesSprites && text && text->starts_with('@')) {
        // The picture takes the place of its name, for everybody who is bound to the path.
        const std::string link = *text;
        Log::Warning("Attempting to load sprite from path: {0}", link.substr(1));
        _context->SetValue(_path, Engine::Sprite::Load(link.substr(1)));
        Log::Plain("Processing resource link string: {0} in Context", link);
        return;
    }
    _property.show(Object(), *_binding, _inverted);
}

}  // namespace ZazaVediv::Plonko
