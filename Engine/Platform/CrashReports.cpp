/*
 * Gathers during the normal run what a crash report needs, and writes it from a signal handler.
 * Start installs OnCrash and keeps the former handlers; Describe and LeaveBreadcrumb fill fixed
 * buffers in the one ReportsState, which WriteReport then copies to the file without allocating or
 * locking. Afterwards the crash goes on to the former handlers. TakeLast and StopAndRemove deal
 * with the reports on disk.
 */
#include "Engine/Platform/CrashReports.h"

#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <map>
#include <mutex>
#include <optional>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Files.h"

namespace Engine {
namespace {

constexpr std::array kSignals = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};

// A text of limited length, in memory that is there before the crash: after it nothing can be asked for any more.
template <size_t Size>
struct FixedText {
    // Longer texts are cut after Size bytes, and no zero is added.
    void Set(std::string_view from) {
        length = std::min(from.size(), Size);
        std::memcpy(text.data(), from.data(), length);
    }
    // Limited once more, so that even a length spoilt by the crash does not lead past the buffer.
    std::string_view View() const { return {text.data(), std::min(length, Size)}; }

    std::array<char, Size> text{};
    size_t length = 0;
};

struct ReportsState {
    FixedText<4096> file;  // ends with a zero
    FixedText<256> heading;
    time_t start = 0;
    FixedText<32> startText;  // a date cannot be written after the crash
    // Sorted by name, which is also their order in the report. The handler reads only the flat
    // copy in description.
    std::map<std::string, std::string> lines;
    FixedText<2048> description;  // all of them
    std::array<FixedText<240>, 50> breadcrumbs;
    size_t breadcrumbCount = 0;
    size_t breadcrumbsShown = breadcrumbs.size();
    std::mutex lock;  // of the breadcrumbs, between threads; a crash does not wait for it
    std::array<struct sigaction, kSignals.size()> former{};
    std::array<char, 64 * 1024> stack;  // the program's own may have run over
    std::optional<Log::Listener> log;
};
// Never destroyed, so that log entries and crashes during the program's exit still find it.
ReportsState& GetReports() {
    static ReportsState& state = *new ReportsState;
    return state;
}

// From here to the next ruler only functions that a signal handler may call.

void Put(int file, std::string_view text) {
    // One write may take only a part of the text. On an error the rest is dropped, as a handler
    // can do nothing about it.
    while (!text.empty()) {
        const ssize_t written = write(file, text.data(), text.size());
        if (written <= 0) return;
        text.remove_prefix(static_cast<size_t>(written));
    }
}

// Fills the digits from the back; 20 are enough for the largest 64-bit number, and 0 still gives
// one digit.
void Put(int file, uint64_t number) {
    std::array<char, 20> digits{};
    size_t start = digits.size();
    do digits[--start] = static_cast<char>('0' + number % 10);
    while (number /= 10);
    Put(file, std::string_view(digits.data() + start, digits.size() - start));
}

void WriteReport(const ReportsState& state, int signal) {
    // An empty path, as StopAndRemove leaves it, cannot be opened, so no report is written.
    const int file = open(state.file.text.data(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (file < 0) return;
    Put(file, state.heading.View());
    Put(file, " was ended by signal ");
    Put(file, static_cast<uint64_t>(signal));
    const char* name = sigabbrev_np(signal);
    Put(file, " (SIG");
    Put(file, name ? name : "?");
    Put(file, "), ");
    Put(file, static_cast<uint64_t>(time(nullptr) - state.start));
    Put(file, " seconds after ");
    Put(file, state.startText.View());
    Put(file, ".\n");
    Put(file, state.description.View());
    Put(file, "\nWhat happened last:\n");
    const size_t count = state.breadcrumbCount, size = state.breadcrumbs.size();
    // The count runs on while the places repeat: after 120 breadcrumbs with 50 shown, i goes from
    // 70 to 119, which reads places 20 to 49 and then 0 to 19, oldest first.
    for (size_t i = count - std::min(count, state.breadcrumbsShown); i < count; ++i) {
        Put(file, state.breadcrumbs[i % size].View());
        Put(file, "\n");
    }
    Put(file, "\nThe stack:\n");
    std::array<void*, 64> frames{};
    // Writes straight to the file, whereas backtrace_symbols would allocate memory.
    backtrace_symbols_fd(frames.data(), backtrace(frames.data(), frames.size()), file);
    close(file);
}

void OnCrash(int signal, siginfo_t* info, void*) {
    const ReportsState& state = GetReports();
    // Done before the report, so that a crash while writing it does not come back here.
    for (size_t i = 0; i < kSignals.size(); ++i) sigaction(kSignals[i], &state.former[i], nullptr);
    WriteReport(state, signal);
    // On return the faulty instruction runs again, and its signal goes to the previous handler. A signal that was sent
    // by a program has to be raised again.
    if (info->si_code <= 0) raise(signal);
}

// --------------------------------------------------------------------------------------------------------------------

std::string FormerName(const std::string& file) { return file + ".seen"; }

}  // namespace

void CrashReports::Start(const std::string& file, const std::string& heading) {
    ReportsState& state = GetReports();
    const bool isStarted = state.file.length > 0;
    // Cut to 4095 bytes, so that the closing zero always fits.
    state.file.Set(file.substr(0, state.file.text.size() - 1) + '\0');
    state.heading.Set(heading);
    // A later call changes only the file and the heading. Installing the handlers again would
    // store OnCrash as its own predecessor, and a crash would never get past it. This also holds
    // after StopAndRemove, which leaves the length as it is.
    if (isStarted) return;
    state.start = time(nullptr);
    state.startText.Set(DateTime::FromUnixSeconds(state.start).Format("u"));
    state.log.emplace([](const Log::Entry& entry) { LeaveBreadcrumb(entry.text); });

    void* frame = nullptr;
    backtrace(&frame, 1);  // the first call loads a library
    stack_t stack{};
    sigaltstack(nullptr, &stack);
    // An alternate stack that is there already, such as a sanitiser's, is kept.
    if (stack.ss_flags & SS_DISABLE) {
        stack = {.ss_sp = state.stack.data(), .ss_flags = 0, .ss_size = state.stack.size()};
        sigaltstack(&stack, nullptr);
    }
    struct sigaction action {};
    action.sa_sigaction = OnCrash;
    // SA_SIGINFO brings the si_code that OnCrash checks; SA_ONSTACK lets it run when the normal
    // stack is full.
    action.sa_flags = SA_SIGINFO | SA_ONSTACK;
    for (size_t i = 0; i < kSignals.size(); ++i) sigaction(kSignals[i], &action, &state.former[i]);
}

void CrashReports::Describe(const std::string& name, const std::string& value) {
    ReportsState& state = GetReports();
    const auto known = state.lines.find(name);
    // An unknown name counts as empty, so taking it out ends here and the erase below always has a
    // line to remove.
    if (value == (known == state.lines.end() ? "" : known->second)) return;
    if (value.empty()) state.lines.erase(known);
    else state.lines[name] = value;
    std::string description;
    for (const auto& line : state.lines) description += line.first + ": " + line.second + "\n";
    // Beyond 2048 bytes the end is cut off, which hits the names that sort last.
    state.description.Set(description);
}

void CrashReports::LeaveBreadcrumb(std::string_view text) {
    ReportsState& state = GetReports();
    const std::lock_guard lock(state.lock);
    // Once all places are full, the newest replaces the oldest: the 51st goes to place 0.
    state.breadcrumbs[state.breadcrumbCount % state.breadcrumbs.size()].Set(text);
    ++state.breadcrumbCount;
}

void CrashReports::ShowBreadcrumbs(int count) {
    ReportsState& state = GetReports();
    state.breadcrumbsShown = static_cast<size_t>(std::clamp(count, 0, static_cast<int>(state.breadcrumbs.size())));
}

std::optional<std::string> CrashReports::TakeLast(const std::string& file) {
    auto report = ReadFile(file);
    // The new name makes a second call find nothing, and replaces the report that was taken
    // before.
    if (report) std::rename(file.c_str(), FormerName(file).c_str());
    return report;
}

void CrashReports::StopAndRemove(const std::string& file) {
    // Comes first, so that a crash during the removal does not create the file again.
    GetReports().file.text[0] = '\0';
    std::remove(file.c_str());
    std::remove(FormerName(file).c_str());
}

}  // namespace Engine
