/*
 * Turns a text of keys into entries that are switched on, making new ones only when there are too
 * few. Each key goes to a ListItemBinding, which makes the bindings below it connect again with
 * their new paths. An unchanged key stops early and reconnects nothing.
 */
#include "Game/Interface/DataBinding/ListBinding.h"

#include "Engine/Core/Text.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Interface/DataBinding/ComponentBinding.h"

namespace ZazaVediv::Plonko {

void ListItemBinding::SetKey(const std::string& key) {
    if (key.empty() || key == _key) return;
    _key = key;
    // Those that are off too: they show their old entry otherwise when they are switched on.
    for (ComponentBinding* binding : Object().GetAllInChildren<ComponentBinding>(true)) binding->Connect();
}

ListBinding::ListBinding(Engine::SceneObject& content, MakeItem makeItem)
    : _content(content), _makeItem(std::move(makeItem)) {}

void ListBinding::Show(const std::string& keys) {
    const auto list = keys.empty() ? std::vector<std::string>() : Engine::Text::Split(keys, ',');
    while (_items.size() < list.size()) {
        Engine::SceneObject& item = _makeItem(*_content);
        _items.emplace_back(item.AddComponent<ListItemBinding>());
    }
    for (size_t i = 0; i < _items.size(); ++i) {
        // The key comes before SetActive, so that an entry switched on shows its new values at
        // once. Entries past the end keep their old key while off.
        if (i < list.size()) _items[i]->SetKey(list[i]);
        _items[i]->Object().SetActive(i < list.size());
    }
}

}  // namespace ZazaVediv::Plonko
