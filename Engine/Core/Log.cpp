/*
 * Every entry passes through Write, which under one lock counts it, prints it if the console
 * setting allows, and then hands it to the listeners. They run inside the lock, so a slow one
 * holds up other threads that log.
 */
#include "Engine/Core/Log.h"

#include <array>
#include <atomic>
#include <cstdio>
#include <mutex>

#include "Engine/Core/EnumTable.h"
#include "Engine/Core/Text.h"

namespace Engine {
namespace {

constexpr const char* kPrefixes[] = {"", "warning: ", "error: ", "exception: "};

std::recursive_mutex writing;  // a listener may log itself
// This and the counts are atomic because PrintToConsole and Count use them without the lock.
std::atomic<Log::Console> printing = Log::Console::Problems;
std::array<std::atomic<int>, enumSize<Log::Channel>> counts;
Event<const Log::Entry&> onEntry;

bool IsPrinted(Log::Channel channel) {
    return printing == Log::Console::All || (printing == Log::Console::Problems && channel != Log::Channel::Plain);
}

}  // namespace

Log::Listener::Listener(std::function<void(const Entry&)> hear) {
    const std::lock_guard lock(writing);
    _connection = onEntry.Subscribe(nullptr, std::move(hear));
}
Log::Listener::~Listener() {
    // Waits for an entry that another thread is writing, so the connection isn't left in the
    // middle of its Raise.
    const std::lock_guard lock(writing);
    _connection.Leave();
}

void Log::PrintToConsole(Console which) { printing = which; }
int Log::Count(Channel channel) { return counts[static_cast<size_t>(channel)]; }

void Log::Write(Channel channel, const std::string& text) {
    const std::lock_guard lock(writing);
    ++counts[static_cast<size_t>(channel)];
    if (IsPrinted(channel)) std::fprintf(stderr, "%s%s\n", RowOf(kPrefixes, channel), text.c_str());
    onEntry.Raise({channel, text});
}

void Log::Exception(const std::exception& exception, std::string_view where) {
    std::string text(where);
    if (!text.empty()) text += ": ";
    Write(Channel::Exception, text + Text::Of(exception));
}

}  // namespace Engine
