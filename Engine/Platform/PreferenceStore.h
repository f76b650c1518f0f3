#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

#include "Engine/Core/Event.h"
#include "Engine/Files/Files.h"

namespace Engine {

class FileWithReserve;

// Named entries of three kinds, kept from one run of the program to the next. What was set lasts once it is saved: the
// file is written at the end of the running frame, or of a pause or quit notice, and only if something changed or if
// another program put an older record in its place.
class PreferenceStore : public Trackable {
  public:
    using Entry = std::variant<int32_t, float, std::string>;
    using Entries = std::map<std::string, Entry, std::less<>>;

    // The program's own store. Until KeepIn names a file, its entries are lost when the program ends.
    static PreferenceStore& Instance();

    PreferenceStore();
    ~PreferenceStore() override;

    // Takes the entries from the file, and saves to it from now on. Throws when the disk fails to give it.
    void KeepIn(const std::string& file);
    // Whether that file was damaged, and its reserve copy too, so that the store began anew.
    bool WasLost() const;
    // The entry with the name of the file in which another computer's record, or ours that gave way to it, is kept
    // since the last time that this happened. Whoever has told the player deletes it.
    static constexpr const char* kSetAside = "set_aside";
    // Whether another computer has gone on with what was saved here. The next save goes over that, and sets it aside,
    // unless the program is being left.
    bool IsContinuedElsewhere() const { return _isContinuedElsewhere; }

    bool Has(std::string_view name) const { return Find(name) != nullptr; }
    // The default stands for a missing entry and for one of another kind.
    int32_t GetInt(std::string_view name, int32_t def = 0) const;
    float GetFloat(std::string_view name, float def = 0) const;
    std::string GetString(std::string_view name, std::string_view def = {}) const;

    // The entry of whatever kind, or nullptr.
    const Entry* Find(std::string_view name) const { return FindIn(_entries, name); }
    // As it was when these very preferences were last saved, whoever has changed the file by hand since.
    const Entry* FindInReserve(std::string_view name) const { return FindIn(_reserve, name); }

    // Replaces an entry of any kind.
    void Set(std::string_view name, Entry value);
    void SetInt(std::string_view name, int32_t value) { Set(name, value); }
    void SetFloat(std::string_view name, float value) { Set(name, value); }
    void SetString(std::string_view name, std::string value) { Set(name, std::move(value)); }

    void Delete(std::string_view name);
    void DeleteAll();
    // Deletes all entries, and keeps none in the file from now on: the player's data is to go, whatever the program may
    // still store until it ends.
    void StopKeeping();
    // Flushed, the entries outlive a power cut as well; the frame takes longer for it.
    void Save(Flush flush = Flush::No);
    // Done once all that was saved is written. What the disk refuses is tried again until then.
    Saving GetSaving() const;

  private:
    static const Entry* FindIn(const Entries& entries, std::string_view name);
    void LookAtReserves();
    void SetAside(const std::string& path);
    bool LookAtFile();
    void WriteIfAsked();

    Entries _entries, _reserve;
    std::string _computer;
    int32_t _firstSave = 0;  // of this run of the program, as its computer counts them; 0 before
    std::unique_ptr<FileWithReserve> _file;
    Connection _writing;
    bool _changed = false;
    bool _saveAsked = false;
    bool _flushAsked = false;
    bool _hasFailed = false;  // the last attempt to write
    bool _isContinuedElsewhere = false;
};

}  // namespace Engine
