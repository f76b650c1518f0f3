#pragma once

#include <stdexcept>
#include <string>

namespace Engine {

// What a careless call ends in. All are std::exception, so the guard around every engine call catches them.

struct NullReference : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct InvalidOperation : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct InvalidArgument : std::invalid_argument {
    using std::invalid_argument::invalid_argument;
};

// A text, file or value that does not have the form it should have.
struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A shipped file that breaks a rule; the message names file, line and field. The program does not start with one.
struct ContentError : std::runtime_error {
    using std::runtime_error::runtime_error;
    // The file is named as Assets knows it.
    ContentError(const std::string& file, int line, const std::string& what)
        : std::runtime_error("Assets/" + file + ":" + std::to_string(line) + ": " + what) {}
};

// Checks a pointer that the caller relies on.
template <class T>
T& Need(T* pointer, const char* what) {
    if (!pointer) throw NullReference(std::string(what) + " is missing");
    return *pointer;
}

}  // namespace Engine
