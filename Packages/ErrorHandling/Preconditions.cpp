/*
 * Reports failed checks and gathers them. Fail logs a failure, tells the one callback that the
 * whole program shares, and returns the text as a result; MultiPreconditions::Check adds such
 * results to its own text.
 */
#include "Packages/ErrorHandling/Preconditions.h"

#include <mutex>

#include "Packages/Logger/Logger.h"

namespace Tarvo::Core::ErrorHandling {

namespace {

std::mutex lock;
Preconditions::Callback callback;

}  // namespace

void Preconditions::EnablePreconditionFailCallback(Callback newCallback) {
    const std::lock_guard guard(lock);
    callback = std::move(newCallback);
}

PreconditionsResult Preconditions::Fail(const char* fault, const std::string& message) {
    static QLogger::Logger& logger = QLogger::LoggerFactory::ForName("Tarvo.Core.ErrorHandling.PreconditionsFail");
    const std::string failure = Engine::Text::Format("Precondition Failed! {0} {1}", fault, message);
    logger.Error(failure);
    std::unique_lock guard(lock);
    // Copied so that it runs without the lock: the mutex is not recursive, and a callback that
    // fails a check or replaces itself would otherwise lock it twice.
    const Callback tell = callback;
    guard.unlock();
    tell(failure);
    return {failure};
}

PreconditionsResult MultiPreconditions::Check(PreconditionsResult result) {
    if (result) return result;
    ++_failCount;
    if (_failCount <= MaxNumberMessages) {
        if (_failCount > 1) _errorMessage += ";\n";
        const std::string& message = *result.ErrorMessage;
        // A message over 8192 bytes keeps its first 8189 and gets "...".
        _errorMessage +=
            message.size() <= MaxErrorMessageLength ? message : message.substr(0, MaxErrorMessageLength - 3) + "...";
        _errorMessageLength = _errorMessage.size();
    } else {
        // Cuts off the former count before the new one is written: the 17th failure appends a 1,
        // the 18th replaces it with a 2.
        _errorMessage.resize(_errorMessageLength);
        _errorMessage +=
            "\n" + std::to_string(_failCount - MaxNumberMessages) + " additional error messages not included";
    }
    return result;
}

}  // namespace Tarvo::Core::ErrorHandling
