#pragma once

#include "Framework/Core/Logging/DefaultFormatter.h"
#include "Framework/Core/Logging/IAppender.h"

namespace ZazaVediv::Framework {

// Writes to the standard output, for tools that run without the engine's log.
class ConsoleAppender : public IAppender {
  public:
    explicit ConsoleAppender(int options = FormatOptions::Default) : _formatter(options) {}
    void Write(const LogData& data) override;

  private:
    DefaultFormatter _formatter;
};

}  // namespace ZazaVediv::Framework
