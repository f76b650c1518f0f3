#pragma once

namespace ZazaVediv::Framework {

// How much an entry matters; a lower number is more severe. A logger lets through what is at most as high as its own
// level.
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
