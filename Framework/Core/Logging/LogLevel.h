#pragma once

namespace ZazaVediv::Framework {

// The severity of an entry; a lower number is more severe. A logger writes the entries up to its own level.
enum class LogLevel {
    Off = 0,
    Fatal = 10,
    Error = 20,
    Warn = 30,
    Info = 40,
    Debug = 50,
    Trace = 60,
    Custom = 70,
    All = 100
};

}  // namespace ZazaVediv::Framework
