/*
 * Keeps one store of named sections, made by the first GetInstance and thrown away by Destroy.
 * CreateContext has to come before PutData, which makes no section itself. Reading and removing
 * put up with missing sections.
 */
#include "Framework/Core/Context.h"

#include <memory>

#include "Framework/Core/Errors/KGExceptionHelper.h"

namespace ZazaVediv::Framework {
namespace {

std::unique_ptr<Context>& Instance() {
    // The pointer lives on the heap and is never deleted, so it outlasts static destructors;
    // Destroy empties it but leaves it usable.
    static auto& instance = *new std::unique_ptr<Context>;
    return instance;
}

}  // namespace

Context& Context::GetInstance() {
    if (!Instance()) Instance() = std::make_unique<Context>();
    return *Instance();
}

void Context::Destroy() { Instance().reset(); }

void Context::CreateContext(const std::string& contextKey, bool forceOverride) {
    if (contextKey.empty()) {
        throw KGExceptionHelper::CreateException(KGCoreErrors::ParametersNullOrCannotBeValidated, typeid(Context),
                                                 "contextKey is null or empty");
    }
    // The brackets make a missing section; a second call with the same key finds the first one and
    // keeps its values.
    Section& section = _contextMap[contextKey];
    if (forceOverride) section.Clear();
}

const AnyValue& Context::GetData(const std::string& contextKey, const std::string& dataKey) const {
    // Gives the returned reference something lasting to point at when nothing is found.
    static const AnyValue none;
    const auto section = _contextMap.find(contextKey);
    const AnyValue* value = section == _contextMap.end() ? nullptr : section->second.Get(dataKey);
    return value ? *value : none;
}

bool Context::PutData(const std::string& contextKey, const std::string& dataKey, AnyValue value, bool updateIfExists) {
    const auto section = _contextMap.find(contextKey);
    if (section == _contextMap.end() || dataKey.empty()) return false;
    section->second.Put(dataKey, std::move(value), updateIfExists);
    // Tells that Put was called, not whether it replaced an older value.
    return true;
}

void Context::RemoveData(const std::string& contextKey, const std::string& dataKey) {
    const auto section = _contextMap.find(contextKey);
    if (section != _contextMap.end()) section->second.Remove(dataKey);
}

bool Context::ContainsData(const std::string& contextKey, const std::string& dataKey) const {
    const auto section = _contextMap.find(contextKey);
    return section != _contextMap.end() && section->second.Contains(dataKey);
}

}  // namespace ZazaVediv::Framework
