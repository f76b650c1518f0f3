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

// The program that has the folder locks both the folder itself, which no synchroniser replaces, and the file "lock" in
// it, which is all that older versions and some network disks know of. The system lifts that when the program ends.
// Whoever comes second writes a line into the file, and the first one answers by emptying it.

namespace Engine {
namespace {

constexpr int kTries = 100;
constexpr std::chrono::milliseconds kPause{50};

// What stands under a name, open and locked for as long as the program runs.
struct Lock {
    std::string path;
    int flags;
    int file = -1;

    bool Open() {
        file = open(path.c_str(), flags | O_CLOEXEC, 0600);
        return file >= 0;
    }
    // Another error comes from a disk without such locks. There we go on without one, so that the player can play.
    bool Take() const { return flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK; }
    void Close() const {
        if (file >= 0) close(file);
    }
    bool IsReplaced() const {
        struct stat now {};
        struct stat then {};
        return stat(path.c_str(), &now) != 0 || fstat(file, &then) != 0 || now.st_ino != then.st_ino;
    }
    // A synchroniser puts another one in its place, which nobody has locked yet.
    void Renew() {
        if (!IsReplaced()) return;
        Lock next{path, flags};
        if (!next.Open()) return;
        Close();
        next.Take();
        *this = next;
    }
};

struct Claim {
    Lock folder, note;

    explicit Claim(const std::string& path)
        : folder{path, O_RDONLY | O_DIRECTORY}, note{path + "/lock", O_RDWR | O_CREAT | O_APPEND} {}
    bool Take() const { return folder.Take() && note.Take(); }
    void Leave() const {
        folder.Close();
        note.Close();
    }
};
std::optional<Claim> ours;

bool IsEmpty(int file) {
    struct stat state {};
    return fstat(file, &state) != 0 || state.st_size == 0;
}

}  // namespace

FolderClaim::Answer FolderClaim::Take(const std::string& folder, const std::string& link) {
    Claim claim(folder);
    claim.folder.Open();
    if (!claim.note.Open()) {
        Log::Warning("{0} cannot be opened, so another program may use the folder too: {1}.", claim.note.path,
                     strerror(errno));
        return Answer::Taken;
    }
    const int note = claim.note.file;
    const std::string line = Text::Replace(link, "\n", "") + "\n";
    for (int i = 0; i < kTries; ++i) {
        if (claim.Take()) {
            ours = claim;
            TakeRequest();  // whoever asked the last program need not wait for it
            return Answer::Taken;
        }
        if (i == 0 && write(note, line.data(), line.size()) != std::ssize(line)) break;
        std::this_thread::sleep_for(kPause);
        if (IsEmpty(note)) {
            claim.Leave();
            return Answer::Shown;
        }
    }
    claim.Leave();
    return Answer::Silent;
}

std::optional<std::string> FolderClaim::TakeRequest() {
    if (!ours) return std::nullopt;
    ours->folder.Renew();
    ours->note.Renew();
    const int note = ours->note.file;
    if (IsEmpty(note)) return std::nullopt;
    std::string lines, link;
    char part[4096];
    for (ssize_t size; (size = pread(note, part, sizeof part, std::ssize(lines))) > 0;) lines.append(part, size);
    if (!lines.ends_with('\n') || ftruncate(note, 0) != 0) return std::nullopt;  // somebody is still writing
    for (const std::string& line : Text::Split(lines, '\n')) {
        if (!line.empty()) link = line;
    }
    return link;
}

}  // namespace Engine
