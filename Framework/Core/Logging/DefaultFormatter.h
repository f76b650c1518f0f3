/*
 * Declares the formatter that appenders use by default, with its options and time format fixed at
 * construction.
 */
#pragma once

#include "Framework/Core/Logging/IFormatter.h"

namespace ZazaVediv::Framework {

// Builds lines such as "[KG] [W] [2024-03-01 12:00:00] [ZazaVediv.Framework.Context] the message".
class DefaultFormatter : public IFormatter {
  public:
    static constexpr const char* DefaultTimeFormat = "{0:yyyy-MM-dd HH:mm:ss}";

    explicit DefaultFormatter(int options = FormatOptions::Default, std::string timeFormat = DefaultTimeFormat)
        : _options(options), _timeFormat(std::move(timeFormat)) {}

    // Appenders read this after Build to learn whether they still have to write the exception.
    int Options() const override { return _options; }
    std::string Build(const LogData& data) const override;

  private:
    // A combination of FormatOptions bits.
    int _options;
    std::string _timeFormat;
};

}  // namespace ZazaVediv::Framework
