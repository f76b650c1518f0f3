#include "Engine/Platform/Settings.h"

#include <nlohmann/json.hpp>

#include "Engine/Core/Log.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"

namespace Engine {
namespace {

constexpr const char* kFile = "settings.json";

// Tells whether the text has a setting of that name.
bool ReadFrom(const std::string& text, const std::string& name, const std::function<void(const Json&)>& read,
              Detail::Unknown unknown) {
    bool found = false;
    const auto readSetting = [&](const Json& settings) {
        if (!settings.is_object()) throw FormatError("the settings are no object");
        const auto setting = settings.find(name);
        found = setting != settings.end();
        if (!found) return;
        try {
            read(*setting);
        } catch (const FormatError& error) {
            throw FormatError(name + ": " + error.what());
        }
    };
    Detail::ReadText(text, readSetting, unknown);
    return found;
}

}  // namespace

void Settings::Read(const std::string& name, const Reader& read) {
    const std::string path = Assets::Path(kFile);
    try {
        const bool found = ReadFrom(ReadFile(path).value_or(""), name, read, Detail::Unknown::Refuse);
        if (!found) throw FormatError(name + ": there is no such setting");
    } catch (const FormatError& error) {
        throw ContentError(path + ": " + error.what());
    }
}

bool Settings::ReadOwn(const std::string& name, const Reader& read) {
    const std::string path = Folders::Configuration() + "/" + kFile;
    try {
        const auto text = ReadFile(path);
        return text && ReadFrom(*text, name, read, Detail::Unknown::Skip);
    } catch (const std::exception& error) {
        Log::Error("{0}: {1}. The program's own setting is used.", path, error.what());
        return false;
    }
}

}  // namespace Engine
