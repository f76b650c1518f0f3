/*
 * Lets code check its assumptions and go on with a result instead of an exception. Each named
 * check turns its question into a bool and passes it with a fixed fault text to one of the private
 * Check overloads, which calls Fail only when the bool is false. MultiPreconditions can gather the
 * results. Callers must look at a result themselves, since a failed check does not stop them.
 */
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Format.h"

namespace Tarvo::Core::ErrorHandling {

// Holds no message on success, so a default one counts as passed; an empty message still counts as
// a failure.
struct PreconditionsResult {
    std::optional<std::string> ErrorMessage;
    explicit operator bool() const { return !ErrorMessage; }
};

// Checks what a call relies on. Nothing is thrown: a failure is logged, told to the callback, and comes back as its
// message. The caller's own message may hold "{0}" for the values behind it, which are only written on a failure.
class Preconditions {
  public:
    static PreconditionsResult True(bool value, const auto&... message) {
        return Check(value, "Statement is not true.", message...);
    }
    static PreconditionsResult False(bool value, const auto&... message) {
        return Check(!value, "Statement is not false.", message...);
    }
    // Looks only at the address, not at what lies behind it.
    static PreconditionsResult Null(const void* value, const auto&... message) {
        return Check(!value, "Object is not null when it's supposed to be null.", message...);
    }
    static PreconditionsResult NotNull(const void* value, const auto&... message) {
        return Check(value, "Object is null when it's supposed to be not null.", message...);
    }
    template <class T>
    static PreconditionsResult NullStruct(const std::optional<T>& value, const auto&... message) {
        return Check(!value, "Nullable struct is not null when it's supposed to be null.", message...);
    }
    // Asks only whether there is a value: an optional that holds 0 passes.
    template <class T>
    static PreconditionsResult NotNullStruct(const std::optional<T>& value, const auto&... message) {
        return Check(value.has_value(), "Nullable struct is null when it's supposed to be not null.", message...);
    }
    static PreconditionsResult NullOrEmpty(std::string_view value, const auto&... message) {
        return Check(value.empty(), "String is not null or empty when it's supposed to be null or empty.", message...);
    }
    static PreconditionsResult NotNullOrEmpty(std::string_view value, const auto&... message) {
        return Check(!value.empty(), "String is null or empty when it's supposed to be not null or empty.", message...);
    }

    using Callback = Engine::Callback<void(const std::string& failure)>;
    // Replaces the former callback; there is one at a time, for all threads.
    static void EnablePreconditionFailCallback(Callback callback);
    static void DisablePreconditionFailCallback() { EnablePreconditionFailCallback(nullptr); }

  private:
    static PreconditionsResult Check(bool holds, const char* fault) {
        return holds ? PreconditionsResult() : Fail(fault, {});
    }
    // Without values the message is taken as it stands, so braces in it are not filled in.
    static PreconditionsResult Check(bool holds, const char* fault, std::string_view message) {
        return holds ? PreconditionsResult() : Fail(fault, std::string(message));
    }
    // The caller's argument expressions are evaluated even when the check holds; only the
    // formatting is saved.
    static PreconditionsResult Check(bool holds, const char* fault, std::string_view message, const auto&... values) {
        return holds ? PreconditionsResult() : Fail(fault, Engine::Text::Format(message, values...));
    }
    static PreconditionsResult Fail(const char* fault, const std::string& message);
};

// Collects the failures of several checks in one text of limited size.
class MultiPreconditions {
  public:
    // Holds for each message, not for the whole text, and includes the "..." of a shortened one.
    static constexpr size_t MaxErrorMessageLength = 8192;
    // Failures beyond these are only counted.
    static constexpr int MaxNumberMessages = 16;

    // Check(Preconditions::NotNull(shop)) gives the check's own result.
    PreconditionsResult Check(PreconditionsResult result);

    bool IsSuccessful() const { return _failCount == 0; }
    const std::string& ErrorMessage() const { return _errorMessage; }
    // Built without Fail, so turning the gathered text into a result neither logs it nor calls the
    // callback.
    PreconditionsResult AsPreconditionsResult() const {
        return IsSuccessful() ? PreconditionsResult() : PreconditionsResult{_errorMessage};
    }

  private:
    int _failCount = 0;
    std::string _errorMessage;
    size_t _errorMessageLength = 0;  // without the line that counts the rest
};

}  // namespace Tarvo::Core::ErrorHandling
