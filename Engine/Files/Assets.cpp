/*
 * Turns names below one root folder into paths on the disk. The root is searched for on first use
 * and then kept, until TakeFrom puts another in its place. Find only asks, while Path, and Read
 * through it, throws for a missing file and notes its name once.
 */
#include "Engine/Files/Assets.h"

#include <algorithm>
#include <filesystem>

#include "Engine/Core/Error.h"
#include "Engine/Files/Files.h"

namespace Engine {
namespace {

namespace fs = std::filesystem;

std::vector<std::string> missing;

fs::path FindRoot() {
    const fs::path program = fs::read_symlink("/proc/self/exe");
    // For /opt/game/bin/run this tries /opt/game/bin/Assets, then /opt/game/Assets, and so on
    // upwards. The top folder is its own parent, which ends the search.
    for (fs::path folder = program.parent_path();; folder = folder.parent_path()) {
        if (fs::is_directory(folder / "Assets")) return folder / "Assets";
        if (folder == folder.parent_path()) throw ContentError("there is no folder Assets beside " + program.string());
    }
}

fs::path& Root() {
    static fs::path root = FindRoot();
    return root;
}

}  // namespace

std::optional<std::string> Assets::Find(const std::string& name) {
    const fs::path path = Root() / name;
    if (!fs::is_regular_file(path)) return std::nullopt;
    return path.string();
}

std::string Assets::Path(const std::string& name) {
    if (auto path = Find(name)) return *path;
    if (std::ranges::find(missing, name) == missing.end()) missing.push_back(name);
    throw ContentError("Assets/" + name + " is missing");
}

std::string Assets::Read(const std::string& name) { return ReadFile(Path(name)).value_or(""); }

std::vector<std::string> Assets::List(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code none;
    for (const auto& entry : fs::recursive_directory_iterator(Root() / folder, none)) {
        // Cut to begin below the root, so that each name can be given to Find or Read as it is.
        if (entry.is_regular_file()) names.push_back(entry.path().lexically_relative(Root()).string());
    }
    std::ranges::sort(names);
    return names;
}

void Assets::TakeFrom(const std::string& folder) { Root() = folder; }

const std::vector<std::string>& Assets::Missing() { return missing; }

}  // namespace Engine
