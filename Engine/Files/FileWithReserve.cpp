/*
 * Writes a text with a checksum line to the file itself, then leaves the same text to a thread
 * that copies it to the reserve. Read tries the file first and the reserves after it, until one
 * passes both the checksum and the reader. The text and state last read or written are remembered,
 * so that Write can notice a foreign file. While the thread runs, `_lock` guards `_next` and
 * `_ending`, which both sides use.
 */
#include "Engine/Files/FileWithReserve.h"

#include <sys/stat.h>
#include <zlib.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <functional>
#include <system_error>
#include <utility>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"

namespace Engine {
namespace {

// The last line of the file: "sum", a tab and the checksum of all before it.
constexpr std::string_view kSum = "sum\t";
// Four characters for the mark and its tab, eight digits and the line break make 13. Empty content
// is stored as just this line.
constexpr size_t kSumLine = kSum.size() + 8 + 1;

// Zeros pad the sum to eight digits, so the line has one fixed length and Checked can cut it off
// by size.
std::string SumLine(std::string_view content) {
    std::array<char, 9> digits{};
    const uLong sum = crc32_z(0, reinterpret_cast<const Bytef*>(content.data()), content.size());
    std::snprintf(digits.data(), digits.size(), "%08lx", sum);
    return std::string(kSum) + digits.data() + '\n';
}

// The content without its checksum, which has to fit when there is one.
std::string Checked(std::string text) {
    if (text.size() < kSumLine) return text;
    const std::string line = text.substr(text.size() - kSumLine);
    if (!line.starts_with(kSum) || !line.ends_with('\n')) return text;
    text.resize(text.size() - kSumLine);
    if (line != SumLine(text)) throw FormatError("the checksum in its last line does not fit");
    return text;
}

}  // namespace

std::string FileWithReserve::ContentOf(const std::string& path) {
    try {
        return Checked(ReadFile(path).value_or(""));
    } catch (const std::exception&) {
        return "";
    }
}

std::vector<std::string> FileWithReserve::ReservePaths() const {
    namespace fs = std::filesystem;
    const std::string start = fs::path(_path).filename().string() + ".reserve";
    std::vector<std::pair<fs::file_time_type, std::string>> found;
    std::error_code failure;
    for (const auto& file : fs::directory_iterator(fs::absolute(_path).parent_path(), failure)) {
        const std::string name = file.path().filename();
        const bool isReserve = name == start || name.starts_with(start + '-');
        // A dot behind the start marks a by-product, not a reserve: for "player",
        // "player.reserve-desk" counts, while "player.reserve-desk.unreadable" does not. The
        // search begins behind the start because that has dots of its own.
        if (isReserve && name.find('.', start.size()) == name.npos) {
            found.emplace_back(file.last_write_time(failure), fs::path(_path).replace_filename(name));
        }
    }
    std::ranges::sort(found, std::greater());
    std::vector<std::string> paths;
    for (auto& [time, path] : found) paths.push_back(std::move(path));
    return paths;
}

FileWithReserve::~FileWithReserve() { FinishCopying(); }

// Lets the thread write what is still pending, then joins it. `_ending` is set under the lock, or
// the thread could miss the signal between its check and its wait. It is cleared afterwards, so
// that the next Write can start a new thread.
void FileWithReserve::FinishCopying() {
    if (!_copying.joinable()) return;
    {
        const std::lock_guard lock(_lock);
        _ending = true;
    }
    _changed.notify_one();
    _copying.join();
    _ending = false;
}

bool FileWithReserve::Read(const std::function<void(const std::string&)>& reader) {
    FinishCopying();  // or its unfinished file would be cleared away as well
    RemoveUnfinished(_path);
    // Older versions have one for all computers.
    if (!std::filesystem::exists(_reserve)) std::rename((_path + ".reserve").c_str(), _reserve.c_str());
    std::exception_ptr unreadable;
    std::vector<std::string> paths = ReservePaths();
    paths.insert(paths.begin(), _path);
    for (const std::string& path : paths) {
        try {
            const auto text = ReadFile(path);
            if (!text) continue;
            reader(Checked(*text));
            // The reserve is put in place of a file that is gone or was set aside. After a disk
            // error the file may still be good, so it is not overwritten.
            if (path != _path && !unreadable) ReplaceFile(_path, *text, Flush::No);
            _wasLost = false;
            Know(*text);
            return true;
        } catch (const FormatError& error) {
            SetAside(path, "unreadable", error.what());
            _wasLost = true;
        } catch (const std::system_error& error) {
            Log::Error("{0}.", error.what());
            if (!unreadable) unreadable = std::current_exception();
        }
    }
    if (unreadable) std::rethrow_exception(unreadable);
    return false;
}

FileWithReserve::State FileWithReserve::Look() const {
    struct stat about {};
    if (stat(_path.c_str(), &about) != 0) return {};
    const auto [seconds, nanoseconds] = about.st_mtim;
    return {about.st_ino, uint64_t(about.st_size), uint64_t(seconds), uint64_t(nanoseconds)};
}

// Takes the text with its checksum line, since IsReplaced compares it with the raw file.
void FileWithReserve::Know(const std::string& text) {
    _known = text;
    _knownState = Look();
}

// Some disks change a file's time or number by themselves, so its text decides.
bool FileWithReserve::IsReplaced() const {
    if (Look() == _knownState) return false;
    try {
        // A file that was taken away reads as nothing, which differs from any text and so counts
        // as replaced.
        return ReadFile(_path) != _known;
    } catch (const std::system_error&) {
        return true;
    }
}

bool FileWithReserve::Write(std::string content, Flush flush) {
    content += SumLine(content);
    // A zero state means that there is no file, hence nothing to set aside.
    if (Look() != State() && IsReplaced()) SetAside(_path, "foreign", "another program wrote it while this one ran");
    if (!ReplaceFile(_path, content, flush)) return false;
    Know(content);
    {
        const std::lock_guard lock(_lock);
        // If the thread has not yet taken the previous text, this one replaces it: of three quick
        // writes, the reserve may get only the last.
        _next = std::move(content);
        if (!_copying.joinable()) BeginCopying();
    }
    _changed.notify_one();
    // The next write need not be flushed, and a power cut may spoil the file then.
    if (flush == Flush::Yes) FinishCopying();
    return true;
}

// Called with the lock held and `_next` filled. Without a thread the reserve is written right
// here, and `_copying` stays unjoinable, so the next Write tries again to start one.
void FileWithReserve::BeginCopying() {
    try {
        _copying = std::thread([this] { CopyToReserve(); });
    } catch (const std::system_error&) {  // the system gives none, and the frame takes longer
        ReplaceFile(_reserve, *std::exchange(_next, std::nullopt));
    }
}

void FileWithReserve::CopyToReserve() {
    std::unique_lock lock(_lock);
    while (true) {
        _changed.wait(lock, [this] { return _next || _ending; });
        // Pending text goes first: the thread ends only when it is told to and nothing is left to
        // copy.
        if (!_next) return;
        const std::string content = std::move(*_next);
        _next.reset();
        // The slow write happens without the lock, so that Write can leave its next text
        // meanwhile.
        lock.unlock();
        ReplaceFile(_reserve, content);
        lock.lock();
    }
}

}  // namespace Engine
