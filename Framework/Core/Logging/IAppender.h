#pragma once

namespace ZazaVediv::Framework {

struct LogData;

// Where log entries go. Called from any thread.
class IAppender {
  public:
    virtual ~IAppender() = default;
    virtual void Write(const LogData& data) = 0;
};

}  // namespace ZazaVediv::Framework
