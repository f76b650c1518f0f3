#pragma once

#include <string>

namespace ZazaVediv::Framework {

struct LogData;

// What a log line holds and leaves out; the values combine.
namespace FormatOptions {
enum : int {
    None = 0,
    PrintExceptionDetails = 1,  // the appender writes an exception apart, after the line
    HideCategoryNames = 2,
    HideTime = 4,
    UseColor = 8,
    HideLogLevel = 16,
    ShortLogLevel = 32,
    Default = ShortLogLevel | UseColor | PrintExceptionDetails
};
}

// Turns an entry into its line.
class IFormatter {
  public:
    virtual ~IFormatter() = default;
    virtual int Options() const = 0;
    virtual std::string Build(const LogData& data) const = 0;
};

}  // namespace ZazaVediv::Framework
