// What the player feels of drawing without a graphics card: the time that the main thread's processor takes for each
// frame, over all roads of the tests, every screen opened for the first time, and stages 1 to 60. A table, with a line
// for each size of the window, and below it the longest frames and what was being done then.
//
//     frames [WxH...]

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "Tests/Support/TemporaryFolder.h"

namespace fs = std::filesystem;

namespace {

constexpr double kFrame = 1000.0 / 60;
constexpr const char* kPreferences = "Stage40.preferences";

struct Frame {
    double processor, wall;
    std::string road, doing;
};

// Sheets/make says how each screen is reached.
void WriteScreens(const std::string& file) {
    std::ofstream(file) << "begin " << kPreferences << '\n';
    std::system(("Tests/Sheets/screens | grep -v ^shot >>" + file).c_str());
}

// Some volleys of each stage, with the army that somebody has there, and back to the village. A road plays the first
// two, from which nobody can go back.
void WriteStages(const std::string& file) {
    std::ofstream road(file);
    road << "begin " << kPreferences << "\nwait 60\n";
    for (int stage = 3; stage <= 60; ++stage) {
        road << "army " << stage << "\npress PlayButton\nwait 140\nturn\ndrag 540 700 100 1100 12\nwait 20\n"
             << "press EndAttackButton\nturn\ndrag 540 700 760 1300 12\nwait 150\n"
             << "press PauseButton\nwait 30\npress HomeButton\nwait 160\n";
    }
}

std::vector<Frame> Play(const fs::path& road, const std::string& size, const std::string& passing) {
    const std::string measured = passing + "/frames";
    const std::string drive = fs::read_symlink("/proc/self/exe").parent_path() / "game_drive";
    const std::string command =
        "Tests/Roads/run " + drive + " " + road.string() + " --size " + size + " --frames " + measured;
    if (std::system(command.c_str()) != 0) std::exit(1);
    std::vector<Frame> frames;
    std::ifstream file(measured);
    for (Frame frame{.road = road.stem()}; file >> frame.processor >> frame.wall && std::getline(file, frame.doing);) {
        frames.push_back(frame);
    }
    fs::remove(measured);
    return frames;
}

}  // namespace

int main(int count, char** arguments) {
    std::vector<std::string> sizes(arguments + 1, arguments + count);
    if (sizes.empty()) sizes = {"540x960", "1080x1920", "2160x3840"};

    const TemporaryFolder folder;
    fs::copy_file(fs::path("Tests/Roads") / kPreferences, folder / kPreferences);
    WriteScreens(folder / "Screens.txt");
    WriteStages(folder / "Stages.txt");
    std::vector<fs::path> roads = {folder / "Screens.txt", folder / "Stages.txt"};
    for (const auto& file : fs::directory_iterator("Tests/Roads")) {
        if (file.path().extension() == ".txt") roads.push_back(file.path());
    }
    std::ranges::sort(roads);

    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);
    std::puts("                        milliseconds of the main thread's processor, and those that passed");
    std::puts("     size  frames  over 16.7     longest          first");
    for (const std::string& size : sizes) {
        std::vector<Frame> first, others;
        for (const fs::path& road : roads) {
            for (Frame& frame : Play(road, size, folder.Path())) {
                (frame.doing == " first frame" ? first : others).push_back(std::move(frame));
            }
        }
        const auto longest = [](std::vector<Frame>& frames) {
            std::ranges::sort(frames, std::greater{}, &Frame::processor);
            return frames.front();
        };
        const Frame &slow = longest(others), &start = longest(first);
        const auto late = std::ranges::count_if(others, [](const Frame& frame) { return frame.processor > kFrame; });
        std::printf("%9s %7zu %10zd %6.1f %6.1f %6.1f %6.1f\n", size.c_str(), others.size() + first.size(), late,
                    slow.processor, slow.wall, start.processor, start.wall);
        for (size_t i = 0; i < 10; ++i) {
            std::printf("%50.1f %s:%s\n", others[i].processor, others[i].road.c_str(), others[i].doing.c_str());
        }
    }
}
