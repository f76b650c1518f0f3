#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <type_traits>

#include "Framework/Core/AnyValue.h"
#include "Framework/Core/KeyValueContainer.h"

namespace ZazaVediv::Framework {

// The configuration of the whole program: named sections of keys and values, written anew at every start and read by
// the services. Sections are written with a ContextBuilder. The first writer of a key wins, so the game's settings go
// before the framework's own.
class Context {
  public:
    static Context& GetInstance();
    // Forgets everything; the next GetInstance begins an empty store.
    static void Destroy();

    // An existing section stays, unless it is to be replaced by an empty one.
    void CreateContext(const std::string& contextKey, bool forceOverride = false);
    bool HasContext(const std::string& contextKey) const { return _contextMap.contains(contextKey); }

    // No value when section or key is missing.
    const AnyValue& GetData(const std::string& contextKey, const std::string& dataKey) const;
    // The same as one type. Missing and empty keys give nothing, a value of another type throws; but a plain number is
    // also one of 64 bits.
    template <class T>
    std::optional<T> Read(const std::string& contextKey, const std::string& dataKey) const {
        const AnyValue& value = GetData(contextKey, dataKey);
        if (value.IsNull()) return std::nullopt;
        if constexpr (std::is_same_v<T, int64_t>) {
            if (const int* number = value.As<int>()) return *number;
        }
        return value.Get<T>();
    }
    // False when the section does not exist or the key is empty.
    bool PutData(const std::string& contextKey, const std::string& dataKey, AnyValue value,
                 bool updateIfExists = false);
    void RemoveData(const std::string& contextKey, const std::string& dataKey);
    bool ContainsData(const std::string& contextKey, const std::string& dataKey) const;

  private:
    using Section = KeyValueContainer<std::string, AnyValue>;

    std::map<std::string, Section> _contextMap;
};

}  // namespace ZazaVediv::Framework
