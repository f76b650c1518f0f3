#include "Engine/Files/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <set>
#include <system_error>

#include "Engine/Core/Log.h"

namespace Engine {
namespace {

[[noreturn]] void Fail() { throw std::system_error(errno, std::generic_category()); }

// An open file, closed at the end of its scope.
class Descriptor {
  public:
    explicit Descriptor(int number) : _number(number) {}
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    ~Descriptor() {
        if (_number >= 0) close(_number);
    }

    bool IsOpen() const { return _number >= 0; }
    operator int() const { return _number; }
    // Some disks tell only now that they are full.
    void Close() {
        if (close(std::exchange(_number, -1)) != 0) Fail();
    }

  private:
    int _number;
};

// What stands behind the file's own name while its next content is written; six more characters make each one unique.
constexpr std::string_view kUnfinished = ".new-";

// Opens a file beside the path whose name nobody else has, and tells that name. Only the player may read it.
int OpenNew(const std::string& path, std::string& name) {
    const auto create = [&] {
        name = path + std::string(kUnfinished) + "XXXXXX";
        return mkostemp(name.data(), O_CLOEXEC);
    };
    const int number = create();
    if (number >= 0 || errno != ENOENT) return number;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    return create();
}

void Write(Descriptor& file, std::string_view content, Flush flush) {
    while (!content.empty()) {
        const ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR) Fail();
        if (written > 0) content.remove_prefix(static_cast<size_t>(written));
    }
    if (flush == Flush::Yes && fsync(file) != 0) Fail();
    file.Close();
}

// A new name in a folder lasts once the folder itself is on the disk.
void FlushFolderOf(const std::string& path) {
    const auto parent = std::filesystem::absolute(path).parent_path();
    const Descriptor folder(open(parent.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (folder.IsOpen()) fsync(folder);
}

void Replace(const std::string& path, const std::string& next, Flush flush) {
    // Moving a file that is not flushed yet over another makes ext4 write it out first, which now and then takes 5 ms.
    // Exchanging the two does not.
    const bool swapped =
        flush == Flush::No && renameat2(AT_FDCWD, next.c_str(), AT_FDCWD, path.c_str(), RENAME_EXCHANGE) == 0;
    if (swapped) std::remove(next.c_str());
    else if (std::rename(next.c_str(), path.c_str()) != 0) Fail();
}

// Whether writing the file fails for the first time, or works again: only then the log tells of it. The set is never
// destroyed, as threads may write until the program is gone.
bool IsNews(const std::string& path, bool isWritten) {
    static std::mutex lock;
    static auto& failing = *new std::set<std::string>;
    const std::lock_guard guard(lock);
    return isWritten ? failing.erase(path) > 0 : failing.insert(path).second;
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path) {
    try {
        const Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
        if (!file.IsOpen()) {
            if (errno == ENOENT || errno == ENOTDIR) return std::nullopt;
            Fail();
        }
        struct stat about;
        if (fstat(file, &about) != 0) Fail();
        std::string content(static_cast<size_t>(about.st_size) + 1, '\0');  // the end is only seen behind the last byte
        size_t size = 0;
        while (true) {
            if (size == content.size()) content.resize(2 * size);
            const ssize_t taken = read(file, content.data() + size, content.size() - size);
            if (taken < 0 && errno != EINTR) Fail();
            if (taken > 0) size += static_cast<size_t>(taken);
            if (taken == 0) break;
        }
        content.resize(size);
        return content;
    } catch (const std::system_error& error) {
        throw std::system_error(error.code(), path + " cannot be read");
    }
}

bool ReplaceFile(const std::string& path, std::string_view content, Flush flush) {
    std::string next;
    try {
        Descriptor file(OpenNew(path, next));
        if (!file.IsOpen()) Fail();
        Write(file, content, flush);
        Replace(path, next, flush);
        if (flush == Flush::Yes) FlushFolderOf(path);
        if (IsNews(path, true)) Log::Plain("{0} can be written again.", path);
        return true;
    } catch (const std::system_error& error) {
        if (IsNews(path, false)) {
            Log::Error("{0} cannot be written and stays as it was: {1}.", path, error.code().message());
        }
        std::remove(next.c_str());
        return false;
    }
}

void SetAside(const std::string& path, const std::string& fault, const char* reason) {
    std::string aside = path + '.' + fault;
    for (int i = 2; std::filesystem::exists(aside); ++i) aside = path + '.' + fault + std::to_string(i);
    std::error_code failure;
    std::filesystem::rename(path, aside, failure);
    if (failure) Log::Error("{0} is {1} and could not be set aside: {2}.", path, fault, reason);
    else Log::Error("{0} is {1} and was set aside as {2}: {3}.", path, fault, aside, reason);
}

void RemoveUnfinished(const std::string& path) {
    const std::string start = std::filesystem::path(path).filename().string() + '.';
    std::error_code failure;
    for (const auto& file :
         std::filesystem::directory_iterator(std::filesystem::absolute(path).parent_path(), failure)) {
        const std::string name = file.path().filename();
        if (name.starts_with(start) && name.find(kUnfinished) != name.npos) std::remove(file.path().c_str());
    }
}

}  // namespace Engine
