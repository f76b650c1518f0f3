#pragma once

#include <memory>

#include "Framework/Core/Logging/IAppender.h"
#include "Framework/Core/Logging/IFormatter.h"

namespace ZazaVediv::Framework {

// Writes to the program's log, each level to its channel. Every logger does so unless told otherwise.
class EngineConsoleAppender : public IAppender {
  public:
    EngineConsoleAppender();
    explicit EngineConsoleAppender(std::unique_ptr<IFormatter> formatter) : _formatter(std::move(formatter)) {}

    void Write(const LogData& data) override;

  private:
    std::unique_ptr<IFormatter> _formatter;
};

}  // namespace ZazaVediv::Framework
