/*
 * Keeps a table of texts by key, filled in Awake from a newly arrived signed file or else from the
 * copy that an earlier Persist left in the preferences. Writes change the table first and reach
 * the preferences when Persist runs, which Remove and Destroy call as well. The typed getters
 * parse the text at each read. The signature of the last imported file travels with the values, so
 * that one file is imported only once.
 */
#include "Framework/Services/Persistence/FilePersistence.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Folders.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Platform/Settings.h"
#include "Framework/Core/Cryptography/CipherSettings.h"
#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "Framework/Core/Files/EncryptedLocalReader.h"
#include "Framework/Services/Persistence/Adapters/DevicePrefsAdapter.h"

namespace ZazaVediv::Prototype::Util {
namespace {

using Engine::Log;
using Framework::EncryptedLocalReader;
using Framework::RijndaelConverter;

constexpr const char* kKeys = "keys-Persistence";
constexpr const char* kHasBackup = "usingBackup-Persistence";
constexpr const char* kSignature = "signature-Persistence";  // of the file that the backup has gone on from

struct FileStoreSettings : Framework::CipherSettings {
    std::string salt;

    FIELDS_AND_BASE(FileStoreSettings, CipherSettings, salt)
};

Engine::PreferenceStore& Preferences() { return Engine::PreferenceStore::Instance(); }

// Turns a failed conversion into a FormatError that names the key, so a getter gives its default
// for a missing key only, not for a malformed text.
template <class T>
T Checked(const std::optional<T>& value, const std::string& key) {
    if (value) return *value;
    throw Engine::FormatError("what is stored as \"" + key + "\" is of another kind");
}

}  // namespace

// Each line holds all values, and the last one counts; the signature covers all lines. A file that was imported before
// is ignored: it would undo all later changes.
bool FilePersistence::TakeNewFile() {
    const std::string path = Engine::Folders::Data() + "/persist";
    const auto settings = Engine::Settings::Get<FileStoreSettings>("fileStore");
    const std::string iv = RijndaelConverter::FromHexString(settings.cipherIV);
    try {
        const auto signature =
            EncryptedLocalReader(Engine::Folders::Data() + "/persign", settings.cipherKey, iv).ReadLine();
        EncryptedLocalReader reader(path, settings.cipherKey, iv);
        // The salt goes before and after the lines, which are joined with nothing added: for salt
        // "s" and lines "a" and "b" the digest is taken of "sabs".
        std::string signedText = settings.salt;
        Values values;
        while (const auto line = reader.ReadLine()) {
            values = Engine::FromJson<Values>(*line);
            signedText += *line;
        }
        // An empty optional equals no text, so a signature that could not be read is refused here,
        // and the dereference below has a value.
        if (signature != Framework::CryptoExtensions::ToMD5(signedText + settings.salt)) return false;
        if (signature == _signature) return false;
        // Members change only after both checks, so a refused file leaves the table and the
        // signature as they were.
        _signature = *signature;
        Log::Plain("[PERSISTENCE] Successfully restored. ({0})", path);
        _dataDict = std::move(values);
        return true;
    } catch (const std::exception& failure) {
        Log::Warning("[PERSISTENCE] {0} cannot be used: {1}", path, failure.what());
        return false;
    }
}

// The stored signature has to be loaded before TakeNewFile, which compares against it. An accepted
// file replaces everything, and the backup is then not read.
void FilePersistence::Awake() {
    _signature = Preferences().GetString(kSignature);
    if (TakeNewFile()) return;
    _dataDict.clear();
    // No signature means that no import has been persisted yet. The flag is set before the
    // recovery, so a value from the backup overrides it.
    if (_signature.empty()) {
        const bool hasOldData = Preferences().Has("bestScore") || Preferences().Has("saved.game");
        _dataDict["is_old_data_migrated"] = hasOldData ? "false" : "true";
    }
    CheckAndRecoverFromBackup();
}

void FilePersistence::CheckAndRecoverFromBackup() {
    if (Preferences().GetInt(kHasBackup) != 1) return;
    Log::Plain("[PERSISTENCE] Previous backup detected for Persistence DB, loading...");
    const std::string keys = Preferences().GetString(kKeys);
    // Steps over the two characters of the separator. For "a||b" end is 1 and the key "a"; then
    // start is 3, end is capped at the size 4 and the key is "b"; start becomes 6 and the loop
    // ends.
    for (size_t start = 0, end = 0; start < keys.size(); start = end + 2) {
        end = std::min(keys.find("||", start), keys.size());
        const std::string key = keys.substr(start, end - start);
        if (Preferences().Has(key)) _dataDict[key] = Preferences().GetString(key);
    }
}

// Values lie under their own keys, and the joined list tells the recovery which ones to read. A
// key that was removed drops out of the list and so does not come back.
void FilePersistence::Persist() const {
    std::vector<std::string> keys;
    for (const auto& [key, text] : _dataDict) {
        Preferences().SetString(key, text);
        keys.push_back(key);
    }
    Preferences().SetString(kKeys, Engine::Text::Join(keys, "||"));
    Preferences().SetInt(kHasBackup, 1);
    Preferences().SetString(kSignature, _signature);
    Preferences().Save();
}

void FilePersistence::Set(const std::string& key, const Framework::Services::Persistence::StoredValue& value,
                          bool flush) {
    if (!Framework::Services::Persistence::Adapters::DevicePrefsAdapter::IsKey(key)) {
        throw Engine::InvalidArgument("nothing can be stored as \"" + key + "\"");
    }
    _dataDict[key] = Framework::Services::Persistence::ToText(value);
    // The table already has the new text, so a listener that reads the key sees it, though it may
    // not be persisted yet.
    _listeners[key].Raise();
    if (flush) Persist();
}

// Persists the whole table at once, including earlier writes that were not flushed. Listeners are
// not told.
void FilePersistence::Remove(const std::string& key) {
    _dataDict.erase(key);
    Persist();
}

Engine::Connection FilePersistence::AddKeyListener(const std::string& key, Engine::Owner owner,
                                                   Engine::Callback<void()> onChange) {
    auto connection = _listeners[key].Subscribe(std::move(owner), onChange);
    onChange();
    return connection;
}

int64_t FilePersistence::GetLong(const std::string& key, int64_t def) const {
    return HasKey(key) ? Checked(Engine::Text::ToInteger(_dataDict.at(key)), key) : def;
}
int32_t FilePersistence::GetInt(const std::string& key, int32_t def) const {
    // Goes through 64 bits to check the range: 3000000000 is a valid long but throws here instead
    // of being cut to 32 bits.
    const int64_t value = GetLong(key, def);
    return Checked(std::in_range<int32_t>(value) ? std::optional(static_cast<int32_t>(value)) : std::nullopt, key);
}
float FilePersistence::GetFloat(const std::string& key, float def) const {
    return HasKey(key) ? static_cast<float>(Checked(Engine::Text::ToNumber(_dataDict.at(key)), key)) : def;
}
bool FilePersistence::GetBool(const std::string& key, bool def) const {
    if (!HasKey(key)) return def;
    const std::string& text = _dataDict.at(key);
    const bool isTrue = Engine::Text::EqualNoCase(text, "true");
    // Case does not matter, but a text other than "true" or "false", such as "1", throws.
    return Checked(isTrue || Engine::Text::EqualNoCase(text, "false") ? std::optional(isTrue) : std::nullopt, key);
}
std::string FilePersistence::GetString(const std::string& key, const std::string& def) const {
    return HasKey(key) ? _dataDict.at(key) : def;
}

}  // namespace ZazaVediv::Prototype::Util
