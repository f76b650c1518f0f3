/*
 * Keeps one file together with a reserve copy. Write replaces the file on the caller's thread and
 * leaves the content in `_next` for a thread, started at the first write, that copies it to the
 * reserve. Read tries the file first, then the reserve. `_lock` guards `_next` and `_ending`.
 */
#include "Engine/Files/KeptFile.h"

#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Files/Files.h"

namespace Engine {
namespace {

// Gives the file the first free name of "player.unreadable", "player.unreadable2" and so on.
void SetAside(const std::string& path, const char* reason) {
    std::string aside = path + ".unreadable";
    for (int i = 2; std::filesystem::exists(aside); ++i) aside = path + ".unreadable" + std::to_string(i);
    std::error_code failure;
    // Without the error code a failed rename would throw out of Read before it had tried the
    // reserve.
    std::filesystem::rename(path, aside, failure);
    if (failure) Log::Error("{0} is unreadable and could not be set aside: {1}.", path, reason);
    else Log::Error("{0} is unreadable and was set aside as {1}: {2}.", path, aside, reason);
}

}  // namespace

KeptFile::~KeptFile() {
    {
        const std::lock_guard lock(_lock);
        _ending = true;
    }
    _changed.notify_one();
    if (_copying.joinable()) _copying.join();
}

bool KeptFile::Read(const std::function<void(const std::string&)>& reader) {
    for (const std::string& path : {_path, ReservePath()}) {
        try {
            const auto content = ReadFile(path);
            if (!content) continue;
            reader(*content);
            if (path != _path) ReplaceFile(_path, *content);
            return true;
        } catch (const std::exception& error) {
            SetAside(path, error.what());
        }
    }
    return false;
}

bool KeptFile::Write(std::string content) {
    if (!ReplaceFile(_path, content, Flush::No)) return false;
    {
        const std::lock_guard lock(_lock);
        // Content that the thread has not taken yet is replaced, so the reserve may skip versions
        // but ends with the newest.
        _next = std::move(content);
        if (!_copying.joinable()) _copying = std::thread([this] { CopyToReserve(); });
    }
    _changed.notify_one();
    return true;
}

void KeptFile::CopyToReserve() {
    std::unique_lock lock(_lock);
    while (true) {
        _changed.wait(lock, [this] { return _next || _ending; });
        // Content still waiting is copied even when `_ending` is set.
        if (!_next) return;
        const std::string content = std::move(*_next);
        _next.reset();
        // Unlocked during the copying, so that Write does not wait for it.
        lock.unlock();
        ReplaceFile(ReservePath(), content);
        lock.lock();
    }
}

}  // namespace Engine
