/*
 * Holds the include lines of the source folders to the order written down in ARCHITECTURE.md.
 * ReadOrders turns the document into lists of folders, and ExpectArrowsUpwards fails for a file
 * that includes something from a folder later in its list. The test then goes the other way and
 * demands that the folders on disk are named in the document. Paths are relative, so it has to run
 * from the root of the project.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

namespace {

using Rooms = std::vector<std::string>;

// In the order of ARCHITECTURE.md: first those of its table, then the folders within one room after the other.
std::vector<Rooms> ReadOrders() {
    std::ifstream file("ARCHITECTURE.md");
    const std::string text{std::istreambuf_iterator(file), {}};
    const auto findAll = [](const std::string& in, const char* pattern, const auto& take) {
        const std::regex regex(pattern, std::regex::multiline);
        for (std::sregex_iterator each(in.begin(), in.end(), regex), end; each != end; ++each) take(*each);
    };
    std::vector<Rooms> orders(1);
    findAll(text, "^\\| `([^`]+/)` \\|", [&](const auto& row) { orders[0].push_back(row[1]); });
    // An entry may go on over lines indented by two spaces. "- `Game/`: `Core`, `Player`" becomes
    // "Game/Core/" and "Game/Player/".
    findAll(text, "^- `([^`]+/)`: (.*(\n  .*)*)", [&](const auto& row) {
        Rooms& inner = orders.emplace_back();
        findAll(row[2], "`([^`]+)`", [&](const auto& name) { inner.push_back(row.str(1) + name.str(1) + "/"); });
    });
    return orders;
}

void ExpectArrowsUpwards(const Rooms& rooms) {
    std::string line;
    for (auto room = rooms.begin(); room != rooms.end(); ++room) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(*room)) {
            for (std::ifstream code(file.path()); std::getline(code, line);) {
                if (!line.starts_with("#include \"")) continue;
                // The quote before and the slash at the end of the folder make this a match of
                // whole names from the start of the path.
                const auto isIncluded = [&](const std::string& other) { return line.find('"' + other) != line.npos; };
                EXPECT_TRUE(std::none_of(room + 1, rooms.end(), isIncluded)) << file.path() << ": " << line;
            }
        }
    }
}

}  // namespace

TEST(RoomsTest, IncludeOnlyWhatStandsBeforeThem) {
    const std::vector<Rooms> orders = ReadOrders();
    // If the patterns found nothing, the loops below would have nothing to check and the test
    // would pass.
    ASSERT_GT(orders[0].size(), 10);
    ASSERT_GT(orders.size(), 3);
    for (const Rooms& rooms : orders) ExpectArrowsUpwards(rooms);

    for (auto inner = orders.begin() + 1; inner != orders.end(); ++inner) {
        // The first parent_path only drops the slash at the end: "Game/Core/" becomes "Game/Core",
        // then "Game".
        const std::filesystem::path around = std::filesystem::path(inner->front()).parent_path().parent_path();
        for (const auto& folder : std::filesystem::directory_iterator(around)) {
            if (!folder.is_directory() || is_empty(folder.path())) continue;
            const bool isNamed = std::ranges::count(*inner, folder.path().string() + "/") > 0;
            EXPECT_TRUE(isNamed) << folder << " has no place in ARCHITECTURE.md";
        }
    }
}
