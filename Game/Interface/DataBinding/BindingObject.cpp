/*
 * Follows one path of a context and passes each new value on to its handlers. Listen ties the
 * object to the path and reads the value there; later changes come in through Receive, which
 * stores them before it raises the event. GetValue converts the stored value and does not ask the
 * context again.
 */
#include "Game/Interface/DataBinding/BindingObject.h"

#include "Engine/Core/Log.h"
#include "Game/DataBinding/Conversion.h"

namespace ZazaVediv::DataBinding::Core {

BindingObject::BindingObject(std::string path, Context& context) : _path(std::move(path)), _context(context) {
    Listen();
}

void BindingObject::SetPath(std::string path) {
    _path = std::move(path);
    Listen();
}

void BindingObject::SetContext(Context& context) {
    _context = context;
    Listen();
}

void BindingObject::Listen() {
    _connection = _context->RegisterListener(_path, this, [this](const Value& value) { Receive(value); });
    // Read here so that GetValue is right before the first change comes. Listen itself raises
    // nothing, so after a move the handlers hear of the new value through Receive or the next
    // registration.
    _value = _context->GetValue(_path);
}

void BindingObject::Receive(const Value& value) {
    _value = value;
    _onValueChanged.Raise(_value);
}

Engine::Connection BindingObject::RegisterValueChangedListener(Engine::Owner owner,
                                                               std::function<void(const Value&)> handler) {
    Engine::Connection connection = _onValueChanged.Subscribe(std::move(owner), std::move(handler));
    // The new handler runs inside this call, before the caller has the connection in hand.
    _onValueChanged.Raise(_value);
    return connection;
}

template <class T>
T BindingObject::GetValue() const {
    if (auto converted = Convert<T>(_value)) return std::move(*converted);
    const std::string message = Engine::Text::Format("Can't cast value '{0}' of binding '{1}' to type '{2}'",
                                                     ToText(_value), _path, kKindName<T>);
    Engine::Log::Error("{0}", message);
    // These kinds have an empty state that a widget can show. A 0 or false made up for the others
    // would look like a real value, so they throw.
    constexpr bool hasNull = std::is_same_v<T, std::string> || std::is_same_v<T, Engine::Sprite> ||
                             std::is_same_v<T, std::shared_ptr<SharedRecord>>;
    if constexpr (hasNull) return {};
    else throw Engine::FormatError(message);
}

// The template's body is in this file alone, so a type that is missing from this list compiles
// elsewhere but does not link.
template bool BindingObject::GetValue() const;
template int32_t BindingObject::GetValue() const;
template float BindingObject::GetValue() const;
template std::string BindingObject::GetValue() const;
template Engine::Sprite BindingObject::GetValue() const;
template Engine::Color BindingObject::GetValue() const;
template Engine::Vec3 BindingObject::GetValue() const;
template std::shared_ptr<SharedRecord> BindingObject::GetValue() const;

}  // namespace ZazaVediv::DataBinding::Core
