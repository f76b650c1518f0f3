/*
 * Keeps one table from error code to text for the whole program, behind one lock. It fills itself
 * with the core's texts at the first look-up, and services add theirs through RegisterError.
 * Registration never replaces a text.
 */
#include "Framework/Core/Errors/KGErrorRepository.h"

#include <map>
#include <mutex>

#include "Framework/Core/Errors/KGExceptionHelper.h"

namespace ZazaVediv::Framework {
namespace {

struct ErrorsState {
    // Recursive, because Start holds it while Reset and both forms of RegisterError run, and three
    // of these lock it again.
    std::recursive_mutex mutex;  // errors are made on any thread
    std::map<int, std::string> errorRepo;
    bool started = false;
};

ErrorsState& GetErrors() {
    // Never deleted, so that errors made while the program ends still find their texts.
    static ErrorsState& state = *new ErrorsState;
    return state;
}

// Passes its own message, so that reporting a failed registration needs no look-up in the table.
[[noreturn]] void CannotRegister(std::string_view reason) {
    throw KGExceptionHelper::CreateException(KGCoreErrors::ErrorRepositoryCannotRegister,
                                             "Cannot register error to repository. Reason: " + std::string(reason));
}

}  // namespace

void KGErrorRepository::Start() {
    const std::lock_guard lock(GetErrors().mutex);
    if (GetErrors().started) return;
    Reset();
    // Set last: if Reset throws, the next call tries again from an empty table.
    GetErrors().started = true;
}

bool KGErrorRepository::IsStarted() {
    const std::lock_guard lock(GetErrors().mutex);
    return GetErrors().started;
}

void KGErrorRepository::Reset() {
    const std::lock_guard lock(GetErrors().mutex);
    GetErrors().errorRepo.clear();
    RegisterError(KGCoreErrors::ErrorMessageMap());
}

void KGErrorRepository::RegisterError(int errorCode, const std::string& errorMessage) {
    if (errorCode <= 0 || errorMessage.empty()) CannotRegister("Invalid parameters...");
    const std::lock_guard lock(GetErrors().mutex);
    // A code that is there already keeps its first text, as emplace does not overwrite.
    if (errorCode == KGCoreErrors::ErrorRepositoryCannotRegister ||
        !GetErrors().errorRepo.emplace(errorCode, errorMessage).second) {
        CannotRegister("Error code already registered...");
    }
}

void KGErrorRepository::RegisterError(const ErrorMap& errorMap) {
    if (errorMap.empty()) CannotRegister("Invalid parameters...");
    // The rows before a refused one stay registered.
    for (const auto& [code, text] : errorMap) RegisterError(code, text);
}

std::string KGErrorRepository::GetErrorMessage(int errorCode, std::span<const Engine::Text::Argument> args) {
    Start();
    const std::lock_guard lock(GetErrors().mutex);
    const auto found = GetErrors().errorRepo.find(errorCode);
    if (found == GetErrors().errorRepo.end()) return {};
    return args.empty() ? found->second : Engine::Text::Fill(found->second, args);
}

}  // namespace ZazaVediv::Framework
