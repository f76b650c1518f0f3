/*
 * Hands each log entry to a fixed list of appenders, in the order given. If one throws, those
 * after it miss the entry.
 */
#pragma once

#include <memory>
#include <vector>

#include "Framework/Core/Logging/IAppender.h"

namespace ZazaVediv::Framework {

// Several appenders in one, written in turn.
class AppenderArray : public IAppender {
  public:
    explicit AppenderArray(std::vector<std::shared_ptr<IAppender>> appenders) : _appenders(std::move(appenders)) {}
    void Write(const LogData& data) override {
        for (const auto& appender : _appenders) appender->Write(data);
    }

  private:
    std::vector<std::shared_ptr<IAppender>> _appenders;
};

}  // namespace ZazaVediv::Framework
