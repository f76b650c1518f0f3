#pragma once

#include <exception>
#include <span>
#include <string>
#include <string_view>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Format.h"
#include "Framework/Core/Logging/LogLevel.h"

namespace ZazaVediv::Framework {

// One entry on its way to an appender. It only lives as long as the log call.
struct LogData {
    LogLevel logLevel = LogLevel::Off;
    std::string_view message;  // a template only when there are arguments
    std::span<const Engine::Text::Argument> args;
    Engine::DateTime time;  // local
    const std::string& category;
    const std::string& fullCategoryName;
    const std::exception* exception = nullptr;
};

}  // namespace ZazaVediv::Framework
