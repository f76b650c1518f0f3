#include "Engine/Platform/Settings.h"

#include "Engine/Core/Log.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"

namespace Engine {

static constexpr const char* kFile = "settings.json";

void Settings::Read(const std::string& name, const Detail::Form& form, void* value) {
    const std::string path = Assets::Path(kFile);
    try {
        const bool found = Detail::ReadMember(ReadFile(path).value_or(""), name, form, value, Detail::Unknown::Refuse);
        if (!found) throw FormatError(name + ": there is no such setting");
    } catch (const FormatError& error) {
        throw ContentError(path + ": " + error.what());
    }
}

bool Settings::ReadOwn(const std::string& name, const Detail::Form& form, void* value) {
    const std::string path = Folders::Configuration() + "/" + kFile;
    try {
        const auto text = ReadFile(path);
        return text && Detail::ReadMember(*text, name, form, value, Detail::Unknown::Skip);
    } catch (const std::exception& error) {
        Log::Error("{0}: {1}. The program's own setting is used.", path, error.what());
        return false;
    }
}

}  // namespace Engine
