#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Game/DataBinding/DataNode.h"

namespace ZazaVediv::DataBinding::Core {

// A tree of values under dotted paths. Game code writes them, and the widgets bound to a path are told at once, inside
// the write. Equal writes are silent, so a writer may be called as often as it likes.
class Context : public Engine::Component {
  public:
    Context() = default;
    explicit Context(std::string name) : contextName(std::move(name)) {}

    // The name under which the ContextManager knows it.
    std::string contextName;

    void SetValue(std::string_view path, Value value) { Root().Walk(path).SetValue(std::move(value)); }
    const Value& GetValue(std::string_view path) { return Root().Walk(path).GetValue(); }
    // The value converted to that kind; its default when nothing was written yet. Throws when it cannot be one.
    template <class T>
    T GetValue(std::string_view path);

    // The listener hears every later change; the value so far is for GetValue to tell.
    Engine::Connection RegisterListener(std::string_view path, Engine::Owner owner,
                                        std::function<void(const Value&)> onValueChanged) {
        return Root().Walk(path).OnValueChanged.Subscribe(std::move(owner), std::move(onValueChanged));
    }
    DataNode& GetDataNode(std::string_view path) { return Root().Walk(path); }
    DataNode& Root();

  private:
    std::optional<DataNode> _root;
};

}  // namespace ZazaVediv::DataBinding::Core
