#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Engine {

// The files that come with the program. Names start below the folder Assets: "Data/stages.json". That folder lies
// beside the program, or beside one of the folders around it.
class Assets {
  public:
    // Where the file lies on the disk, if there is such an asset.
    static std::optional<std::string> Find(const std::string& name);
    // The same for files that have to be there: a missing one throws an error that names it, and is counted.
    static std::string Path(const std::string& name);
    static std::string Read(const std::string& name);
    // The names of the files in a folder and below it, sorted; none when there is no such folder.
    static std::vector<std::string> List(const std::string& folder);

    // Another folder in the place of Assets, for tests with files of their own.
    static void TakeFrom(const std::string& folder);

    // All that was asked for in vain. A test run fails on them.
    static const std::vector<std::string>& Missing();
};

}  // namespace Engine
