/*
 * Finds or makes the node for a dotted path and passes written values on to its listeners.
 */
#include "Game/DataBinding/DataNode.h"

namespace ZazaVediv::DataBinding::Core {

DataNode::DataNode(std::string nodeId, DataNode* parent) : _nodeId(std::move(nodeId)), _parent(parent) {}

DataNode& DataNode::Walk(std::string_view path) {
    DataNode* node = this;
    // The body runs at least once, so an empty path leads to a child with an empty id, not to this
    // node. "a.b" takes "a", then "b"; "a." stops at "a".
    do {
        const size_t dot = path.find('.');
        node = &node->Child(path.substr(0, dot));
        path = dot == std::string_view::npos ? std::string_view{} : path.substr(dot + 1);
    } while (!path.empty());
    return *node;
}

void DataNode::SetValue(Value value) {
    if (_value == value) return;
    // Stored before raising, so a listener that reads the node sees the new value.
    _value = std::move(value);
    OnValueChanged.Raise(_value);
}

DataNode& DataNode::Child(std::string_view id) {
    for (const auto& child : _children) {
        if (child->_nodeId == id) return *child;
    }
    // Held by pointer so that a node keeps its address when the vector grows; references from Walk
    // and the children's _parent rely on it.
    return *_children.emplace_back(std::make_unique<DataNode>(std::string(id), this));
}

}  // namespace ZazaVediv::DataBinding::Core
