#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/Client/Event.h"

namespace ZazaVediv::Framework::SDK {

// The events that wait for the server, oldest first, one encrypted line each. However many they are, adding one costs a
// single short write, and a start reads no more than the first. Removed events stay in the file until it is emptied
// with the last one; a note over its beginning tells where the first remaining event is.
class UnsentEventsFile : Logs<UnsentEventsFile> {
  public:
    explicit UnsentEventsFile(std::string path);
    UnsentEventsFile(const UnsentEventsFile&) = delete;
    ~UnsentEventsFile();

    // While the disk takes nothing the event is kept in memory.
    void Add(const Event& event);
    bool IsEmpty() const { return _first == _end && _unwritten.empty(); }
    // Lines that nobody can read are passed over. Nothing when no event waits.
    std::optional<Event> ReadFirst();
    // For changes that leave the event as long as it was; others are not written.
    void ChangeFirst(const Event& event);
    // Takes away what was read.
    void RemoveFirst();

    // All that is on the disk: where each line begins, oldest first.
    std::vector<int64_t> Lines() const;
    // With its line end, if it has one.
    std::string ReadLine(int64_t position) const;
    // Overwrites that line with blanks, so that it is not read again.
    void Blank(int64_t position);
    void RemoveAll();

  private:
    void Open();
    void WriteLines();
    bool Write(const std::string& text, int64_t position);
    int64_t LineAfter(int64_t position) const;

    const std::string _path;
    int _file = -1;
    int64_t _first = 0;  // where the first event begins
    int64_t _end = 0;
    std::deque<std::string> _unwritten;  // lines that belong behind the end
};

}  // namespace ZazaVediv::Framework::SDK
