/*
 * Reads a context's tree of nodes in the type the caller asks for. A typed read walks from the
 * root to the node, making missing ones on the way, and passes its value through Convert.
 */
#include "Game/DataBinding/Context.h"

#include "Engine/Core/Text.h"
#include "Game/DataBinding/Conversion.h"

namespace ZazaVediv::DataBinding::Core {

DataNode& Context::Root() {
    // The root takes contextName at first use, so the name has to be set before a path is touched;
    // a later change leaves the root's id as it was.
    if (!_root) _root.emplace("context." + contextName);
    return *_root;
}

template <class T>
T Context::GetValue(std::string_view path) {
    const DataNode& node = Root().Walk(path);
    if (auto converted = Convert<T>(node.GetValue())) return std::move(*converted);
    throw Engine::FormatError(Engine::Text::Format("Can't cast value '{0}' of node '{1}' to type '{2}'",
                                                   ToText(node.GetValue()), node.NodeId(), kKindName<T>));
}

template bool Context::GetValue(std::string_view);
template int32_t Context::GetValue(std::string_view);
template int64_t Context::GetValue(std::string_view);
template float Context::GetValue(std::string_view);
template std::string Context::GetValue(std::string_view);
template Engine::Sprite Context::GetValue(std::string_view);
template Engine::Color Context::GetValue(std::string_view);
template Engine::Vec3 Context::GetValue(std::string_view);
template std::shared_ptr<SharedRecord> Context::GetValue(std::string_view);

}  // namespace ZazaVediv::DataBinding::Core
