/*
 * Passes the steps of the chain straight to the shared Context; the builder itself holds just the
 * section's name, so there is no final commit.
 */
#include "Framework/Core/ContextBuilder.h"

#include "Framework/Core/Context.h"

namespace ZazaVediv::Framework {

ContextDataBuilder ContextBuilder::BeginContext(const std::string& contextName) const {
    Context::GetInstance().CreateContext(contextName);
    return ContextDataBuilder(contextName);
}

ContextDataBuilder& ContextDataBuilder::PutData(const std::string& dataKey, AnyValue data, bool updateIfExists) {
    // The result is not looked at: an empty key stores nothing and the chain goes on.
    Context::GetInstance().PutData(_contextName, dataKey, std::move(data), updateIfExists);
    return *this;
}

ContextDataBuilder& ContextDataBuilder::RemoveData(const std::string& dataKey) {
    Context::GetInstance().RemoveData(_contextName, dataKey);
    return *this;
}

}  // namespace ZazaVediv::Framework
