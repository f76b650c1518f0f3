#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Framework/Core/KeyValueContainer.h"

namespace ZazaVediv::Framework {

// Values by their keys. Until Init it is empty, and what is added is lost.
template <class Key, class Value>
class AbstractFactory {
  public:
    virtual ~AbstractFactory() = default;

    // Empties it. From then on a key either keeps its first value or takes the last one.
    virtual void Init(bool preventValueOverride) {
        _factoryDataMap.emplace();
        _preventValueOverride = preventValueOverride;
    }
    bool IsInitialized() const { return _factoryDataMap.has_value(); }

    void Add(const Key& objectKey, Value objectValue) {
        if (_factoryDataMap) _factoryDataMap->Put(objectKey, std::move(objectValue), !_preventValueOverride);
    }
    void Remove(const Key& objectKey) {
        if (_factoryDataMap) _factoryDataMap->Remove(objectKey);
    }
    // The value, or nullptr.
    const Value* Get(const Key& objectKey) const { return _factoryDataMap ? _factoryDataMap->Get(objectKey) : nullptr; }
    bool Contains(const Key& objectKey) const { return Get(objectKey) != nullptr; }
    int Count() const { return _factoryDataMap ? _factoryDataMap->Count() : 0; }

  private:
    std::optional<KeyValueContainer<Key, Value>> _factoryDataMap;
    bool _preventValueOverride = false;
};

class ISingletonInstance {
  public:
    virtual ~ISingletonInstance() = default;
    virtual std::string GetSingletonKey() const = 0;
};

// Single objects, each under its own name, made anew by every Init.
class SingletonFactory : public AbstractFactory<std::string, std::shared_ptr<ISingletonInstance>> {
  public:
    using Initializer = std::function<std::vector<std::shared_ptr<ISingletonInstance>>()>;
    explicit SingletonFactory(Initializer initializer) : _initializer(std::move(initializer)) {}

    void Init(bool preventValueOverride) override {
        AbstractFactory::Init(preventValueOverride);
        for (const auto& element : _initializer()) Add(element->GetSingletonKey(), element);
    }

  private:
    Initializer _initializer;
};

}  // namespace ZazaVediv::Framework
