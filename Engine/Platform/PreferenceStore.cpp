#include "Engine/Platform/PreferenceStore.h"

#include <filesystem>
#include <limits>

#include "Engine/Core/Application.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/FileWithReserve.h"
#include "Engine/Platform/DeviceIdentity.h"
#include "Engine/Platform/SaveHistory.h"

// The file is a text that can be read and mended by hand: a line for each entry, with kind, name and value between
// tabs, and a last line with their number, which tells that nothing is cut off.
//
//     int     game_index      12
//     text    player  {"gold":250}
//     end     2
//
// FileWithReserve adds its checksum below. Whoever changes the file by hand takes that line out.
//
// Where several computers share the folder, each may find another's record in the place of its own at any time. One
// that was saved in the knowledge of its own may stay there. Any other is set aside, and its own returns to the place,
// now in the knowledge of the other: so computers whose players rest come to agree. What each of them saved last is in
// its reserve copy. What was set aside of it is in "preferences.from-", its name and the number of the save with which
// that run of the program began: a later record of the same run has all that was in the one it replaces. An earlier
// one, which a late synchroniser may bring afterwards, comes beside it, with the number of its own save as well.

namespace Engine {
namespace {

using Entries = PreferenceStore::Entries;

constexpr std::string_view kKinds[] = {"int", "float", "text"};  // in the order of Entry
constexpr std::string_view kSpecial("\t\n\\\0", 4);
constexpr std::string_view kLetters = "tn\\0";

constexpr const char* kHistory = "saved_by";
constexpr const char* kFirstSave = "saved_since";  // of the run of the program that saved it

void AppendEscaped(std::string& out, std::string_view text) {
    while (true) {
        const size_t plain = std::min(text.find_first_of(kSpecial), text.size());
        out.append(text, 0, plain);
        if (plain == text.size()) return;
        out += '\\';
        out += kLetters[kSpecial.find(text[plain])];
        text.remove_prefix(plain + 1);
    }
}

std::string Unescaped(std::string_view text) {
    std::string out;
    out.reserve(text.size());
    while (true) {
        const size_t plain = std::min(text.find('\\'), text.size());
        out.append(text, 0, plain);
        if (plain == text.size()) return out;
        const size_t letter = plain + 1 < text.size() ? kLetters.find(text[plain + 1]) : std::string_view::npos;
        if (letter == std::string_view::npos) throw FormatError("a lone backslash");
        out += kSpecial[letter];
        text.remove_prefix(plain + 2);
    }
}

std::string ToText(const Entries& entries) {
    std::string out;
    for (const auto& [name, entry] : entries) {
        out.append(kKinds[entry.index()]) += '\t';
        AppendEscaped(out, name);
        out += '\t';
        if (const auto* text = std::get_if<std::string>(&entry)) AppendEscaped(out, *text);
        else if (const auto* number = std::get_if<float>(&entry)) out += Text::Shortest(*number);
        else out += std::to_string(std::get<int32_t>(entry));
        out += '\n';
    }
    return out + "end\t" + std::to_string(entries.size()) + '\n';
}

// The text up to the separator, which is taken off its front together with it.
std::string_view Take(std::string_view& text, char separator) {
    const size_t end = text.find(separator);
    if (end == std::string_view::npos) throw FormatError("the line ends too early");
    const std::string_view taken = text.substr(0, end);
    text.remove_prefix(end + 1);
    return taken;
}

PreferenceStore::Entry ToEntry(std::string_view kind, std::string_view value) {
    if (kind == kKinds[2]) return Unescaped(value);
    if (kind == kKinds[1]) {
        if (const auto number = Text::ToNumber(value)) return static_cast<float>(*number);
    } else if (kind == kKinds[0]) {
        using Limits = std::numeric_limits<int32_t>;
        const auto number = Text::ToInteger(value);
        if (number && *number >= Limits::min() && *number <= Limits::max()) return static_cast<int32_t>(*number);
    }
    throw FormatError("no " + std::string(kind) + " value");
}

Entries EntriesFrom(std::string_view text) {
    Entries entries;
    for (int line = 1;; ++line) {
        try {
            std::string_view rest = Take(text, '\n');
            // A power cut can leave whole blocks of zeros.
            if (rest.find('\0') != std::string_view::npos) throw FormatError("the line is damaged");
            const std::string_view kind = Take(rest, '\t');
            if (kind == "end") {
                if (rest != std::to_string(entries.size())) throw FormatError("entries are missing");
                if (!text.empty()) throw FormatError("something follows the end");
                return entries;
            }
            const std::string_view name = Take(rest, '\t');
            entries[Unescaped(name)] = ToEntry(kind, rest);
        } catch (const FormatError& error) {
            throw FormatError("line " + std::to_string(line) + ": " + error.what());
        }
    }
}

// Nothing when there is no such file, or it is damaged.
Entries EntriesIn(const std::string& path) {
    try {
        return EntriesFrom(FileWithReserve::ContentOf(path));
    } catch (const FormatError&) {
        return {};
    }
}

SaveHistory HistoryOf(const Entries& entries) {
    const auto found = entries.find(kHistory);
    const auto* text = found == entries.end() ? nullptr : std::get_if<std::string>(&found->second);
    return SaveHistory(text ? *text : "");
}

}  // namespace

PreferenceStore::PreferenceStore() = default;
PreferenceStore::~PreferenceStore() = default;

PreferenceStore& PreferenceStore::Instance() {
    static PreferenceStore device;
    return device;
}

void PreferenceStore::KeepIn(const std::string& file) {
    _writing.Leave();  // a file that cannot be read is not written either
    _computer = DeviceIdentity::Instance().computer;
    _file = std::make_unique<FileWithReserve>(file, _computer);
    _entries.clear();
    _file->Read([this](const std::string& content) { _entries = EntriesFrom(content); });
    _changed = _saveAsked = _flushAsked = _hasFailed = _isContinuedElsewhere = false;
    _firstSave = 0;
    LookAtReserves();
    _writing = Application::OnWriteFiles.Subscribe(this, [this] { WriteIfAsked(); });
}

// The file may have been replaced while nobody played.
void PreferenceStore::LookAtReserves() {
    _reserve.clear();
    const SaveHistory history = HistoryOf(_entries);
    for (const std::string& path : _file->ReservePaths()) {
        Entries reserve = EntriesIn(path);
        if (path == _file->ReservePath() && !history.Knows(HistoryOf(reserve))) SetAside(path);
        else if (_reserve.empty() && HistoryOf(reserve) == history) _reserve = std::move(reserve);
    }
}

void PreferenceStore::SetAside(const std::string& path) {
    const Entries record = EntriesIn(path);
    const SaveHistory theirs = HistoryOf(record);
    const auto* firstSave = FindIn(record, kFirstSave);
    const auto* number = firstSave ? std::get_if<int32_t>(firstSave) : nullptr;
    const std::string computer = theirs.LastComputer().empty() ? "elsewhere" : theirs.LastComputer();
    const int64_t saves = theirs.SavesOf(computer);
    std::string aside = Text::Format("{0}.from-{1}-{2}", _file->Path(), computer, number ? *number : 0);
    if (HistoryOf(EntriesIn(aside)).SavesOf(computer) > saves) aside += "-" + std::to_string(saves);
    std::error_code failure;
    std::filesystem::rename(path, aside, failure);
    if (failure == std::errc::no_such_file_or_directory) return;
    if (failure) return Log::Error("{0} could not be set aside: {1}.", path, failure.message());
    Log::Error("Another record was saved beside the player's own, and is kept as {0}.", aside);
    SaveHistory history = HistoryOf(_entries);
    history.Learn(theirs);
    SetString(kHistory, history.ToText());
    SetString(kSetAside, std::filesystem::path(aside).filename());
    Save();
}

bool PreferenceStore::WasLost() const { return _file && _file->WasLost(); }

const PreferenceStore::Entry* PreferenceStore::FindIn(const Entries& entries, std::string_view name) {
    const auto found = entries.find(name);
    return found == entries.end() ? nullptr : &found->second;
}

int32_t PreferenceStore::GetInt(std::string_view name, int32_t def) const {
    const auto* value = std::get_if<int32_t>(Find(name));
    return value ? *value : def;
}

float PreferenceStore::GetFloat(std::string_view name, float def) const {
    const auto* value = std::get_if<float>(Find(name));
    return value ? *value : def;
}

std::string PreferenceStore::GetString(std::string_view name, std::string_view def) const {
    const auto* value = std::get_if<std::string>(Find(name));
    return value ? *value : std::string(def);
}

void PreferenceStore::Set(std::string_view name, Entry value) {
    const auto found = _entries.find(name);
    if (found == _entries.end()) _entries.emplace(name, std::move(value));
    else if (found->second != value) found->second = std::move(value);
    else return;
    _changed = true;
}

void PreferenceStore::Delete(std::string_view name) {
    const auto found = _entries.find(name);
    if (found == _entries.end()) return;
    _entries.erase(found);
    _changed = true;
}

void PreferenceStore::DeleteAll() {
    if (!_entries.empty()) _changed = true;
    _entries.clear();
}

void PreferenceStore::StopKeeping() {
    _writing.Leave();
    _entries.clear();
    _reserve.clear();
    _file.reset();  // waits for the reserve copy, which would come back otherwise
}

void PreferenceStore::Save(Flush flush) {
    _saveAsked = true;
    _flushAsked |= flush == Flush::Yes;
}

Saving PreferenceStore::GetSaving() const {
    if (_hasFailed) return Saving::Failing;
    return _changed || _flushAsked ? Saving::Underway : Saving::Done;
}

// False when the file has to be written anew: it is gone, or holds a record that was saved without regard to ours.
bool PreferenceStore::LookAtFile() {
    const bool isReplaced = _file->IsReplaced();
    _isContinuedElsewhere = isReplaced && HistoryOf(EntriesIn(_file->Path())).Knows(HistoryOf(_entries));
    return !isReplaced || _isContinuedElsewhere;
}

void PreferenceStore::WriteIfAsked() {
    const bool isTimeToLook = Application::IsTimeToRetryWriting();
    const bool isAsked = std::exchange(_saveAsked, false) || (_hasFailed && isTimeToLook);
    const bool isWell = !isTimeToLook || LookAtFile();
    // Who only leaves the program means to go on from there, whatever it saves on that occasion.
    if (_isContinuedElsewhere && (Application::IsPaused() || Application::IsQuitting())) return;
    if (isWell && !(isAsked && (_changed || _flushAsked))) return;
    if (_file->IsReplaced()) SetAside(_file->Path());
    SaveHistory history = HistoryOf(_entries);
    history.Add(_computer);
    if (!_firstSave) _firstSave = static_cast<int32_t>(history.SavesOf(_computer));
    SetString(kHistory, history.ToText());
    SetInt(kFirstSave, _firstSave);
    _hasFailed = !_file->Write(ToText(_entries), _flushAsked ? Flush::Yes : Flush::No);
    if (!_hasFailed) _changed = _flushAsked = _isContinuedElsewhere = false;
}

}  // namespace Engine
