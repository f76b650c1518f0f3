#include "Engine/Platform/Settings.h"

#include "Engine/Core/Log.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"

namespace Engine {
namespace {

constexpr const char* kFile = "settings.json";

// Tells whether the text has a setting of that name.
bool ReadFrom(const std::string& text, const std::string& name, const Detail::Form& form, void* value,
              Detail::Unknown unknown) {
    const auto settings = FromJson<std::map<std::string, JsonText>>(text);
    const auto setting = settings.find(name);
    if (setting == settings.end()) return false;
    try {
        Detail::ReadText(setting->second.text, form, value, unknown);
    } catch (const FormatError& error) {
        throw FormatError(name + ": " + error.what());
    }
    return true;
}

}  // namespace

void Settings::Read(const std::string& name, const Detail::Form& form, void* value) {
    const std::string path = Assets::Path(kFile);
    try {
        const bool found = ReadFrom(ReadFile(path).value_or(""), name, form, value, Detail::Unknown::Refuse);
        if (!found) throw FormatError(name + ": there is no such setting");
    } catch (const FormatError& error) {
        throw ContentError(path + ": " + error.what());
    }
}

bool Settings::ReadOwn(const std::string& name, const Detail::Form& form, void* value) {
    const std::string path = Folders::Configuration() + "/" + kFile;
    try {
        const auto text = ReadFile(path);
        return text && ReadFrom(*text, name, form, value, Detail::Unknown::Skip);
    } catch (const std::exception& error) {
        Log::Error("{0}: {1}. The program's own setting is used.", path, error.what());
        return false;
    }
}

}  // namespace Engine
