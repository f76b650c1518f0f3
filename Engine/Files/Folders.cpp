/*
 * Works out where the player's files lie from the desktop's settings, with places below the home
 * folder when those say nothing. Once KeepAllIn has filled `onlyFolder`, all three folders are
 * that one and the settings are not asked. Each answer passes through Made, which creates the
 * folder but returns its name even when that fails.
 */
#include "Engine/Files/Folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Files.h"

namespace Engine {
namespace {

std::string onlyFolder;

// When HOME is unset or empty, the system's entry for the user decides, and without an entry /tmp
// remains.
std::string Home() {
    const char* home = std::getenv("HOME");
    if (home && *home) return home;
    const passwd* user = getpwuid(getuid());
    return user ? user->pw_dir : "/tmp";
}

// The folder that a variable of the desktop names; a relative one does not count.
std::string Named(const char* variable, const std::string& otherwise) {
    const char* folder = std::getenv(variable);
    return folder && *folder == '/' ? folder : Home() + otherwise;
}

std::string Made(const std::string& folder) {
    std::error_code failure;
    std::filesystem::create_directories(folder, failure);
    if (failure) Log::Error("The folder {0} cannot be made: {1}.", folder, failure.message());
    return folder;
}

// The desktop notes the player's own name for it: XDG_PICTURES_DIR="$HOME/Bilder".
std::string PicturesOfPlayer() {
    constexpr std::string_view kStart = "XDG_PICTURES_DIR=\"";
    const auto notes = ReadFile(Named("XDG_CONFIG_HOME", "/.config") + "/user-dirs.dirs");
    for (const std::string& line : Text::Split(notes.value_or(""), '\n')) {
        if (!line.starts_with(kStart) || !line.ends_with('"')) continue;
        // Start and closing quote are cut off: in the example above the line has 31 characters and
        // the start 18, which leaves the 12 of "$HOME/Bilder". With the home folder /home/me that
        // becomes /home/me/Bilder.
        const std::string folder = line.substr(kStart.size(), line.size() - kStart.size() - 1);
        return Text::Replace(folder, "$HOME", Home());
    }
    return Home() + "/Pictures";
}

}  // namespace

std::string Folders::Data() {
    return Made(onlyFolder.empty() ? Named("XDG_DATA_HOME", "/.local/share") + "/plonko" : onlyFolder);
}

bool Folders::DeleteData() {
    bool isAllGone = true;
    // Entries are deleted one by one, so that a failure is logged and the rest still goes. The
    // folder itself stays.
    for (const auto& entry : std::filesystem::directory_iterator(Data())) {
        const std::string name = entry.path().filename().string();
        if (name == "lock" || name == "settings.json") continue;  // the latter lies there if all folders are one
        std::error_code failure;
        std::filesystem::remove_all(entry.path(), failure);
        if (!failure) continue;
        Log::Error("{0} could not be deleted: {1}.", entry.path().string(), failure.message());
        isAllGone = false;
    }
    return isAllGone;
}

std::string Folders::Configuration() {
    return Made(onlyFolder.empty() ? Named("XDG_CONFIG_HOME", "/.config") + "/plonko" : onlyFolder);
}
std::string Folders::Pictures() { return Made(onlyFolder.empty() ? PicturesOfPlayer() : onlyFolder); }

// Made absolute at once, so that a later change of the working directory does not move it.
void Folders::KeepAllIn(const std::string& folder) { onlyFolder = std::filesystem::absolute(folder).string(); }

}  // namespace Engine
