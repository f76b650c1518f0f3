/*
 * Keeps events as lines of a file, oldest first, and takes them off the front without moving the
 * rest. Two offsets mark the waiting part: _first, where it begins, and _end, where the next line
 * goes. New lines pass through _unwritten, which holds them in memory while the disk refuses. A
 * note at the start of the file carries _first over to the next run.
 */
#include "Framework/Services/Analytics/Client/UnsentEventsFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <system_error>

#include "Engine/Core/Text.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework::SDK {
namespace {

std::system_error LastError(const std::string& path) { return {errno, std::generic_category(), path}; }

// ">0000000000001234" stands over the beginning of lines that are done with.
constexpr size_t kNoteSize = 18;

std::string NoteOf(int64_t position) {
    const std::string digits = std::to_string(position);
    // The width is fixed, so a new note covers the old one exactly: 1234 has 4 digits and gets 18
    // - 2 - 4 = 12 zeros.
    return ">" + std::string(kNoteSize - 2 - digits.size(), '0') + digits + "\n";
}

}  // namespace

UnsentEventsFile::UnsentEventsFile(std::string path) : _path(std::move(path)) { Open(); }

UnsentEventsFile::~UnsentEventsFile() {
    if (_file >= 0) close(_file);
}

void UnsentEventsFile::Open() {
    _file = open(_path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (_file < 0) return Log().Error("Failed to load from buffer", LastError(_path));
    _end = lseek(_file, 0, SEEK_END);
    if (_end == 0) return;
    if (const std::string note = ReadLine(0); note.starts_with('>')) {
        // A note that points beyond the file is held to its end, and one without a readable number
        // counts as 0.
        _first = std::min(Engine::Text::ToInteger(note.substr(1)).value_or(0), _end);
    }
    // The program may have been ended in the middle of a line, which the next one must not continue.
    char last = 0;
    if (pread(_file, &last, 1, _end - 1) == 1 && last != '\n' && Write("\n", _end)) ++_end;
}

void UnsentEventsFile::Add(const Event& event) {
    _unwritten.push_back(SerializeEvent(event) + "\n");
    WriteLines();
}

void UnsentEventsFile::WriteLines() {
    // Stops at the first failure, so that lines keep their order. What is left is tried again with
    // the next Add.
    while (!_unwritten.empty() && _file >= 0 && Write(_unwritten.front(), _end)) {
        _end += static_cast<int64_t>(_unwritten.front().size());
        _unwritten.pop_front();
    }
}

// All of the text or none.
bool UnsentEventsFile::Write(const std::string& text, int64_t position) {
    errno = ENOSPC;  // what a write that stops halfway means
    if (pwrite(_file, text.data(), text.size(), position) == static_cast<ssize_t>(text.size())) return true;
    Log().Error("The event is kept in memory, as the buffer cannot be written", LastError(_path));
    // Only a half-written line at the end may be cut off; after a failed write further up, cutting
    // would take waiting lines along.
    if (position == _end && ftruncate(_file, _end) != 0) Log().Error("Nor can it be cut", LastError(_path));
    return false;
}

std::string UnsentEventsFile::ReadLine(int64_t position) const {
    std::string line;
    while (true) {
        constexpr size_t kStep = 2048;
        const size_t size = line.size();
        line.resize(size + kStep);
        const ssize_t taken = pread(_file, line.data() + size, kStep, position + static_cast<int64_t>(size));
        line.resize(size + static_cast<size_t>(std::max<ssize_t>(taken, 0)));
        // Searches only the part just read. A line of 5000 bytes takes three steps and is then cut
        // behind its line break; without a break, all that could be read is returned.
        const size_t end = line.find('\n', size);
        if (end != line.npos) line.resize(end + 1);
        if (end != line.npos || taken <= 0) return line;
    }
}

int64_t UnsentEventsFile::LineAfter(int64_t position) const {
    // At least one byte further, so that loops over the lines come to an end even if nothing can
    // be read.
    return position + std::max<int64_t>(static_cast<int64_t>(ReadLine(position).size()), 1);
}

std::optional<Event> UnsentEventsFile::ReadFirst() {
    while (!IsEmpty()) {
        // The file comes before the memory, as its lines are older. The event stays in place until
        // RemoveFirst; blank and unreadable lines are removed on the way.
        const std::string line = _first < _end ? ReadLine(_first) : _unwritten.front();
        const std::string_view text = Engine::Text::Trim(line);
        if (auto event = text.empty() ? std::nullopt : UnserializeEvent(text)) return event;
        RemoveFirst();
    }
    return std::nullopt;
}

void UnsentEventsFile::ChangeFirst(const Event& event) {
    const std::string line = SerializeEvent(event) + "\n";
    // The next line follows directly, so only a text of the same length fits. Otherwise the stored
    // event stays unchanged, as does one that is only in memory.
    if (_first < _end && ReadLine(_first).size() == line.size()) Write(line, _first);
}

void UnsentEventsFile::RemoveFirst() {
    // The file is used up, so the first event is the one in memory; there has to be one.
    if (_first == _end) {
        _unwritten.pop_front();
    } else {
        _first = LineAfter(_first);
        if (_first < _end) {
            // The note needs 18 bytes that are done with. If the next line starts at 10, it would
            // be overwritten, so no note is written yet.
            if (_first >= static_cast<int64_t>(kNoteSize)) Write(NoteOf(_first), 0);
        } else {
            RemoveAll();
        }
    }
}

std::vector<int64_t> UnsentEventsFile::Lines() const {
    std::vector<int64_t> lines;
    for (int64_t line = _first; line < _end; line = LineAfter(line)) lines.push_back(line);
    return lines;
}

void UnsentEventsFile::Blank(int64_t position) {
    // The position has to be the start of a line, as from Lines. The length stays the same, and
    // readers trim the spaces to nothing and pass over the line.
    Write(std::string(ReadLine(position).size() - 1, ' ') + "\n", position);
}

void UnsentEventsFile::RemoveAll() {
    // The offsets go back only if the file was really emptied. Events in memory are kept, and are
    // later written from the start.
    if (ftruncate(_file, 0) == 0) _first = _end = 0;
}

}  // namespace ZazaVediv::Framework::SDK
