#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Engine/Records/Json.h"
#include "Framework/Core/Errors/KGExceptionHelper.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Logging/Secrets.h"

namespace ZazaVediv::Framework {

// Reads the framework's records from JSON. Input from outside can be malformed, so most callers want a log line and a
// return value instead of an exception. To write JSON, use Engine::ToJson.
class JsonExtensions {
  public:
    // A new record, or nothing and an error in the log.
    template <class T>
    static std::optional<T> Deserialize(std::string_view json) {
        try {
            return Engine::FromJson<T>(json);
        } catch (const std::exception& exception) {
            Logger::Of<JsonExtensions>().Error("Unable to deserialize json string {0}", WithoutSecrets(json),
                                               exception);
            return std::nullopt;
        }
    }
    // Fills a record in place; members that the text lacks keep their values. Any error is thrown as a KGException that
    // carries the cause; what was read before it stays in the record.
    template <class T>
    static T& FromJson(T& record, std::string_view json) {
        try {
            Engine::ReadJson(json, record);
            return record;
        } catch (const std::exception&) {
            throw KGExceptionHelper::CreateException(KGCoreErrors::JsonParseError, std::current_exception());
        }
    }
    // The same, but returns false and writes to the log instead of throwing.
    template <class T>
    static bool PopulateFromJson(T& record, std::string_view json) {
        try {
            FromJson(record, json);
            return true;
        } catch (const std::exception& exception) {
            Logger::Of<T>().Error("An exception occured during populating from JSON.", exception);
            return false;
        }
    }
};

}  // namespace ZazaVediv::Framework
