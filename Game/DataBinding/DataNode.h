#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Event.h"
#include "Game/DataBinding/Value.h"

namespace ZazaVediv::DataBinding::Core {

// One segment of a path, with a value of its own: neither parent nor children share it. Nodes are made when a path is
// first used and stay.
class DataNode {
  public:
    explicit DataNode(std::string nodeId, DataNode* parent = nullptr);

    const std::string& NodeId() const { return _nodeId; }
    DataNode* Parent() const { return _parent; }

    // The node that the dotted path leads to from here; missing ones are made.
    DataNode& Walk(std::string_view path);

    const Value& GetValue() const { return _value; }
    // Tells the listeners of this node, unless the value is equal in kind and content.
    void SetValue(Value value);

    // Listeners are handed the value as it stands, also when one before them has written again meanwhile.
    Engine::Event<const Value&> OnValueChanged;

  private:
    DataNode& Child(std::string_view id);

    std::string _nodeId;
    DataNode* _parent;
    std::vector<std::unique_ptr<DataNode>> _children;
    Value _value;
};

}  // namespace ZazaVediv::DataBinding::Core
