#pragma once

#include <string>

#include "Framework/Core/AnyValue.h"

namespace ZazaVediv::Framework {

class ContextDataBuilder;

// Writes sections of the configuration, one after the other:
//
//     ContextBuilder::Create()
//         .BeginContext("ctx/common")
//         .PutData("appid", id)
//         .EndContext()
//         .BeginContext("AnalyticsService")
//         .PutData("AttributionImplementationId", "AppsFlyer");
class ContextBuilder {
  public:
    static ContextBuilder Create() { return {}; }
    // Makes the section if it does not exist yet.
    ContextDataBuilder BeginContext(const std::string& contextName) const;
};

// The writer of one section.
class ContextDataBuilder {
  public:
    explicit ContextDataBuilder(std::string contextName) : _contextName(std::move(contextName)) {}

    ContextDataBuilder& PutData(const std::string& dataKey, AnyValue data, bool updateIfExists = false);
    ContextDataBuilder& RemoveData(const std::string& dataKey);
    ContextBuilder EndContext() const { return {}; }

  private:
    std::string _contextName;
};

}  // namespace ZazaVediv::Framework
