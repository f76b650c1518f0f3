#pragma once

#include <array>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "Engine/Files/Files.h"

namespace Engine {

// A file that the player must not lose. A write is quick and outlives any end of the program; a reserve copy follows on
// a thread of its own, flushed to the disk, and steps in when a power cut or a broken disk spoiled the file. Both end
// in a line with a checksum. A file without that line is taken as it stands: so did older versions write it, and so
// does one who mends it by hand. What another program puts in its place meanwhile, as a folder does that is shared with
// another computer, is set aside before the next write.
class FileWithReserve {
  public:
    // In a shared folder, each computer that gives its name has a reserve copy of its own, which no other one writes.
    explicit FileWithReserve(std::string path, const std::string& computer = {})
        : _path(std::move(path)), _reserve(_path + ".reserve" + (computer.empty() ? "" : "-" + computer)) {}
    FileWithReserve(const FileWithReserve&) = delete;
    // Waits for the reserve copy.
    ~FileWithReserve();

    // Hands the content to the reader, which throws a FormatError when any of it makes no sense. Then, or when the
    // checksum does not fit, the file is set aside under another name and the latest reserve copy takes its place.
    // False when there is none. A disk that fails to give the text says nothing about it: the file stays where it is,
    // and the reserve copy is read. Only when that does not help, the error that names the file reaches the caller.
    bool Read(const std::function<void(const std::string& content)>& reader);
    // Whether there was one, and all of it was damaged.
    bool WasLost() const { return _wasLost; }

    // False when the disk is full or refuses: the old file stays then. A flushed one outlives a power cut from now on,
    // whatever is written after it.
    bool Write(std::string content, Flush flush = Flush::No);

    // Whether another program has replaced the file since it was last read or written here, or taken it away.
    bool IsReplaced() const;

    const std::string& Path() const { return _path; }
    const std::string& ReservePath() const { return _reserve; }
    // Those of all computers, the latest first.
    std::vector<std::string> ReservePaths() const;
    // What any of these files holds. Empty when it is not there, or damaged.
    static std::string ContentOf(const std::string& path);

  private:
    void BeginCopying();
    void CopyToReserve();
    void FinishCopying();

    // Number, size and time of the file tell at a glance that it is no longer the same. Zeros when there is none.
    using State = std::array<uint64_t, 4>;
    State Look() const;
    void Know(const std::string& text);

    const std::string _path, _reserve;
    bool _wasLost = false;
    std::string _known;  // the text that was last read or written, and the file that holds it
    State _knownState{};
    std::mutex _lock;
    std::condition_variable _changed;
    std::optional<std::string> _next;  // what the reserve copy should hold, until it does
    bool _ending = false;
    std::thread _copying;  // from the first write on
};

}  // namespace Engine
