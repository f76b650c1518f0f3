#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <regex>

// The places of the rooms are those in the table of ARCHITECTURE.md.
TEST(RoomsTest, IncludeOnlyWhatStandsAboveThemInTheTable) {
    std::vector<std::string> rooms;
    std::smatch found;
    std::string line;
    for (std::ifstream table("ARCHITECTURE.md"); std::getline(table, line);) {
        if (std::regex_search(line, found, std::regex("^\\| `([^`]+/)` \\|"))) rooms.push_back(found[1]);
    }
    ASSERT_GT(rooms.size(), 10);

    for (auto room = rooms.begin(); room != rooms.end(); ++room) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(*room)) {
            for (std::ifstream code(file.path()); std::getline(code, line);) {
                if (!line.starts_with("#include \"")) continue;
                const auto isIncluded = [&](const std::string& other) { return line.find('"' + other) != line.npos; };
                EXPECT_TRUE(std::none_of(room + 1, rooms.end(), isIncluded)) << file.path() << ": " << line;
            }
        }
    }
}
