#pragma once

#include <string>

#include "Engine/Core/Ref.h"
#include "Engine/Core/Trackable.h"
#include "Game/DataBinding/Context.h"

namespace ZazaVediv::DataBinding::Core {

// What a widget's binding keeps on one path: the last value there, and the handlers that want it.
class BindingObject : public Engine::Trackable {
  public:
    BindingObject(std::string path, Context& context);

    // Moves to another path of the same context, or to the same path of another context.
    void SetPath(std::string path);
    void SetContext(Context& context);

    // The last value, converted. One that cannot be converted is logged; it then reads as an empty text, sprite or
    // record, and throws for the other kinds.
    template <class T>
    T GetValue() const;

    // Calls every handler, old and new, with the current value.
    Engine::Connection RegisterValueChangedListener(Engine::Owner owner, std::function<void(const Value&)> handler);

  private:
    void Listen();
    void Receive(const Value& value);

    std::string _path;
    Engine::Ref<Context> _context;
    Value _value;
    Engine::Connection _connection;
    Engine::Event<const Value&> _onValueChanged;
};

}  // namespace ZazaVediv::DataBinding::Core
