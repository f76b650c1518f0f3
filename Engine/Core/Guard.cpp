/*
 * Throws the current exception again to learn its type, so it may be called only while an
 * exception is being handled.
 */
#include "Engine/Core/Guard.h"

#include <exception>

#include "Engine/Core/Log.h"

namespace Engine {

void ReportCurrentException(std::string_view where) {
    try {
        throw;
    } catch (const std::exception& exception) {
        Log::Exception(exception, where);
    } catch (...) {
        Log::Write(Log::Channel::Exception, std::string(where) + ": something that is no exception type");
    }
}

}  // namespace Engine
