#include "Engine/Platform/Settings.h"

#include <set>

#include "Engine/Core/Log.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"

namespace Engine {

static constexpr const char* kFile = "settings.json";

void Settings::Check(const std::string& name, const Kind& kind, const void* value) {
    try {
        kind.check(value);
    } catch (const std::exception& error) {
        throw FormatError(name + ": " + error.what());
    }
}

void Settings::Read(const std::string& name, const Kind& kind, void* value) {
    const std::string path = Assets::Path(kFile);
    try {
        const std::string text = ReadFile(path).value_or("");
        const bool found = Detail::ReadMember(text, name, kind.form, value, Detail::Unknown::Refuse);
        if (!found) throw FormatError(name + ": there is no such setting");
        Check(name, kind, value);
    } catch (const FormatError& error) {
        throw ContentError(path + ": " + error.what());
    }
}

bool Settings::ReadOwn(const std::string& name, const Kind& kind, void* value) {
    const std::string path = Folders::Configuration() + "/" + kFile;
    try {
        const auto text = ReadFile(path);
        if (!text || !Detail::ReadMember(*text, name, kind.form, value, Detail::Unknown::Skip)) return false;
        Check(name, kind, value);
        return true;
    } catch (const std::exception& error) {
        // A file that is no JSON fails anew for each setting that is asked for.
        static std::set<std::string> told;
        const std::string text = path + ": " + error.what();
        if (told.insert(text).second) Log::Error("{0}. What the program brings along is used instead.", text);
        return false;
    }
}

}  // namespace Engine
