#include "Engine/Platform/FolderClaim.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstring>
#include <thread>

#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"

// The folder's file "lock" is locked by the program that has it; the system lifts that when the program ends. Whoever
// comes second writes a line into the file, and the first one answers by emptying it.

namespace Engine {
namespace {

constexpr int kTries = 100;
constexpr std::chrono::milliseconds kPause{50};

int ours = -1;  // the locked file, open for as long as the program runs

bool IsEmpty(int file) {
    struct stat state {};
    return fstat(file, &state) != 0 || state.st_size == 0;
}

}  // namespace

FolderClaim::Answer FolderClaim::Take(const std::string& folder, const std::string& link) {
    const std::string path = folder + "/lock";
    const int file = open(path.c_str(), O_RDWR | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
    if (file < 0) {
        Log::Warning("{0} cannot be opened, so another program may use the folder too: {1}.", path, strerror(errno));
        return Answer::Taken;
    }
    const std::string line = Text::Replace(link, "\n", "") + "\n";
    for (int i = 0; i < kTries; ++i) {
        // Another error comes from a disk without file locks. There we go on without one, so that the player can play.
        if (flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) {
            ours = file;
            TakeRequest();  // whoever asked the last program need not wait for it
            return Answer::Taken;
        }
        if (i == 0 && write(file, line.data(), line.size()) != std::ssize(line)) break;
        std::this_thread::sleep_for(kPause);
        if (IsEmpty(file)) {
            close(file);
            return Answer::Shown;
        }
    }
    close(file);
    return Answer::Silent;
}

std::optional<std::string> FolderClaim::TakeRequest() {
    if (ours < 0 || IsEmpty(ours)) return std::nullopt;
    std::string lines, link;
    char part[4096];
    for (ssize_t size; (size = pread(ours, part, sizeof part, std::ssize(lines))) > 0;) lines.append(part, size);
    if (!lines.ends_with('\n') || ftruncate(ours, 0) != 0) return std::nullopt;  // somebody is still writing
    for (const std::string& line : Text::Split(lines, '\n')) {
        if (!line.empty()) link = line;
    }
    return link;
}

}  // namespace Engine
