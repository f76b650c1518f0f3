/*
 * Puts a log line together from left to right: prefix, level, time, category, message and perhaps
 * the exception. Each optional part has its own bit in the options.
 */
#include "Framework/Core/Logging/DefaultFormatter.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Text.h"
#include "Framework/Core/Logging/LogData.h"

namespace ZazaVediv::Framework {

using namespace Engine;

std::string DefaultFormatter::Build(const LogData& data) const {
    std::string line = "[KG]";
    if (!(_options & FormatOptions::HideLogLevel)) {
        const std::string name = EnumName(data.logLevel);
        // ShortLogLevel keeps the first letter only, so a warning shows as [W].
        line += " [" + Text::Upper(_options & FormatOptions::ShortLogLevel ? name.substr(0, 1) : name) + "]";
    }
    // An empty time format drops the time just as HideTime does.
    if (!(_options & FormatOptions::HideTime) && !_timeFormat.empty()) {
        line += " [" + Text::Format(_timeFormat, data.time) + "]";
    }
    if (!(_options & FormatOptions::HideCategoryNames)) line += " [" + data.fullCategoryName + "]";
    line += " ";
    // Without arguments the message is no template: it may be a text from outside, full of braces.
    line += data.args.empty() ? std::string(data.message) : Text::Fill(data.message, data.args);
    // With PrintExceptionDetails set the appender writes the exception itself, so adding it here
    // would show it twice.
    if (!(_options & FormatOptions::PrintExceptionDetails) && data.exception) {
        line += " (" + Text::TypeName(typeid(*data.exception).name()) + ":" + data.exception->what() + ")";
    }
    return line;
}

}  // namespace ZazaVediv::Framework
