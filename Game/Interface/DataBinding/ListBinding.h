#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Scene/Component.h"

namespace ZazaVediv::Plonko {

// One entry of a list. Its key is the path below which the widgets of the entry find their values.
class ListItemBinding : public Engine::Component {
  public:
    const std::string& Key() const { return _key; }
    // An empty key changes nothing.
    void SetKey(const std::string& key);

  private:
    std::string _key;
};

// Shows one entry for every key of a text such as "stage.4,stage.5". Entries that are no longer needed are switched off
// and used again.
class ListBinding : public Engine::Component {
  public:
    // Makes a new entry below the object.
    using MakeItem = std::function<Engine::SceneObject&(Engine::SceneObject& content)>;
    ListBinding(Engine::SceneObject& content, MakeItem makeItem);

    void Show(const std::string& keys);

  private:
    Engine::Ref<Engine::SceneObject> _content;
    MakeItem _makeItem;
    std::vector<Engine::Ref<ListItemBinding>> _items;
};

}  // namespace ZazaVediv::Plonko
