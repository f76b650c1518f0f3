#pragma once

#include <exception>
#include <functional>
#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Core/Format.h"

namespace Engine {

// The program's log. Its exception channel is for exceptions that ended a call early: the program goes on, but there is
// a fault to mend.
class Log {
  public:
    enum class Channel { Plain, Warning, Error, Exception };
    struct Entry {
        Channel channel;
        const std::string& text;
    };

    template <class... Args>
    static void Plain(std::string_view pattern, const Args&... args) {
        Write(Channel::Plain, Text::Format(pattern, args...));
    }
    template <class... Args>
    static void Warning(std::string_view pattern, const Args&... args) {
        Write(Channel::Warning, Text::Format(pattern, args...));
    }
    template <class... Args>
    static void Error(std::string_view pattern, const Args&... args) {
        Write(Channel::Error, Text::Format(pattern, args...));
    }
    // Type and message of the exception, after where it was caught.
    static void Exception(const std::exception& exception, std::string_view where = {});

    // Safe from any thread. The text is written as it stands.
    static void Write(Channel channel, const std::string& text);

    // Hears every entry while it lives, on the thread that wrote it.
    class Listener {
      public:
        explicit Listener(std::function<void(const Entry&)> hear);
        ~Listener();

      private:
        Connection _connection;
    };
    // Which entries also go to the standard error stream: those that somebody should look at, until told otherwise.
    enum class Console { Nothing, Problems, All };
    static void PrintToConsole(Console which);
    // How many entries the channel got since the start.
    static int Count(Channel channel);
};

}  // namespace Engine
