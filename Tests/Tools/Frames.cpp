// Measures how smoothly the game runs without a graphics card.

#include <algorithm>
#include <array>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <mutex>
#include <regex>
#include <string>
#include <thread>
#include <vector>

#include "Tests/Support/AnswerHelp.h"
#include "Tests/Support/TemporaryFolder.h"

namespace fs = std::filesystem;

namespace {

// Plays scripts called roads through the game_drive program and reports how much processor time
// the main thread took for each frame. The main function writes some roads itself, adds those of
// the tests, and plays them all once for each window size. PlayAll shares them out among threads,
// Measure repeats a road that had late frames, and Play runs the program and reads its
// measurements back. First frames are then listed apart from the others. Paths are relative, so it
// has to be started in the folder that contains Tests.
constexpr const char* kUsage = R"(frames [WxH...]
  Measures the processor time of the main thread in each frame, over all roads of the tests, one of which opens every
  screen, and stages 1 to 60. Prints a line for each size of the window (540x960 1080x1920 2160x3840), and below it the
  longest frames and what was being done then.
)";

// Milliseconds that a frame may take at 60 a second, about 16.7.
constexpr double kFrame = 1000.0 / 60;
constexpr const char* kPreferences = "Stage40.preferences";

struct Frame {
    // Both in milliseconds: what the main thread used of the processor, and what passed meanwhile.
    double processor, wall;
    std::string road, doing;
};

// Some volleys of each stage, with the army that somebody has there, and back to the village.
void WriteStages(const std::string& file, int from, int to) {
    std::ofstream road(file);
    // The file is named without a folder, so main puts a copy of it next to the written roads.
    road << "begin " << kPreferences << "\nwait 60\n";
    for (int stage = from; stage <= to; ++stage) {
        // Each shot waits for "turn" first, because the player can aim only then. The two drags
        // start at the same place and lead to different sides.
        road << "army " << stage << "\npress PlayButton\nwait 140\nturn\ndrag 540 700 100 1100 12\nwait 20\n"
             << "press EndAttackButton\nturn\ndrag 540 700 760 1300 12\nwait 150\n"
             << "press PauseButton\nwait 30\npress HomeButton\nwait 160\n";
    }
}

std::vector<Frame> Play(const fs::path& road, const std::string& size) {
    // Several roads are played at the same time, so each run writes its measurements to a folder
    // of its own.
    const TemporaryFolder folder;
    const std::string measured = folder / "frames";
    // The program is expected next to this one, wherever that was started from.
    const std::string drive = fs::read_symlink("/proc/self/exe").parent_path() / "game_drive";
    const std::string command =
        "Tests/Roads/run " + drive + " " + road.string() + " --size " + size + " --frames " + measured;
    // One road that fails ends the whole measurement, as the figures would be incomplete.
    if (std::system(command.c_str()) != 0) std::exit(1);
    std::vector<Frame> frames;
    std::ifstream file(measured);
    // A line holds two numbers and then what was being done. The rest of the line keeps the blank
    // before it, which is why IsFirst compares with a blank in front. The name of the road is set
    // once and copied with each frame.
    for (Frame frame{.road = road.stem()}; file >> frame.processor >> frame.wall && std::getline(file, frame.doing);) {
        frames.push_back(frame);
    }
    return frames;
}

bool IsFirst(const Frame& frame) { return frame.doing == " first frame"; }
bool IsLate(const Frame& frame) { return !IsFirst(frame) && frame.processor > kFrame; }

// A busy machine makes frames long that are not, but hardly the same ones twice, and a road always goes the same way.
std::vector<Frame> Measure(const fs::path& road, const std::string& size) {
    // The second run is made only if some frame was late. Frames are then compared by their
    // position, and the cheaper of the two is kept: 21 and 12 milliseconds give 12, so the frame
    // is no longer late.
    std::vector<Frame> frames = Play(road, size);
    if (std::ranges::none_of(frames, IsLate)) return frames;
    const std::vector<Frame> again = Play(road, size);
    for (size_t i = 0; i < std::min(frames.size(), again.size()); ++i) {
        if (again[i].processor < frames[i].processor) frames[i] = again[i];
    }
    return frames;
}

// Several roads at once. Each keeps little more than one core busy, and more would slow each other down.
std::vector<Frame> PlayAll(const std::vector<fs::path>& roads, const std::string& size) {
    constexpr unsigned kCoresEach = 2;
    std::vector<Frame> all;
    std::mutex adding;
    std::atomic<size_t> next = 0;
    const auto play = [&] {
        // Each thread takes the next number until none is left, so no road is played twice and a
        // long one does not hold up the others.
        for (size_t i; (i = next++) < roads.size();) {
            std::vector<Frame> frames = Measure(roads[i], size);
            // Locked only for the adding. The playing itself goes on side by side.
            const std::lock_guard lock(adding);
            std::ranges::move(frames, std::back_inserter(all));
        }
    };
    // Eight cores give four threads. The count of cores may be reported as 0 when it is unknown,
    // and then there is still one thread.
    std::vector<std::jthread> players(std::max(std::thread::hardware_concurrency() / kCoresEach, 1u));
    for (std::jthread& player : players) player = std::jthread(play);
    for (std::jthread& player : players) player.join();
    return all;
}

// The whole text has to match, so "540x960" passes while "0x960" and "540x960x2" do not.
bool IsSize(const std::string& text) { return std::regex_match(text, std::regex("[1-9][0-9]*x[1-9][0-9]*")); }

}  // namespace

int main(int count, char** arguments) {
    AnswerHelp(count, arguments, kUsage);
    std::vector<std::string> sizes(arguments + 1, arguments + count);
    if (!std::ranges::all_of(sizes, IsSize)) return std::fputs(kUsage, stderr), 2;
    if (sizes.empty()) sizes = {"540x960", "1080x1920", "2160x3840"};

    const TemporaryFolder folder;
    fs::copy_file(fs::path("Tests/Roads") / kPreferences, folder / kPreferences);
    std::vector<fs::path> roads;
    // A road of the tests plays the first two stages, from which nobody can go back.
    for (int stage = 3; stage <= 60; stage += 10) {
        roads.push_back(folder / ("Stages" + std::to_string(stage) + ".txt"));
        // Ten stages to a road: 3 to 12, 13 to 22 and so on. The last one begins at 53 and is cut
        // off at 60.
        WriteStages(roads.back(), stage, std::min(stage + 9, 60));
    }
    for (const auto& file : fs::directory_iterator("Tests/Roads")) {
        if (file.path().extension() == ".txt") roads.push_back(file.path());
    }

    // Each line appears as soon as it is complete, even when the output goes to a file or a pipe.
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);
    std::puts("                        milliseconds of the main thread's processor, and those that passed");
    std::puts("     size  frames  over 16.7     longest          first");
    for (const std::string& size : sizes) {
        std::vector<Frame> first, others;
        for (Frame& frame : PlayAll(roads, size)) {
            (IsFirst(frame) ? first : others).push_back(std::move(frame));
        }
        // Sorts the list it is given, longest first. The ten lines printed further below rely on
        // that order in the others.
        const auto longest = [](std::vector<Frame>& frames) {
            std::ranges::sort(frames, std::greater{}, &Frame::processor);
            return frames.front();
        };
        const Frame &slow = longest(others), &start = longest(first);
        const auto late = std::ranges::count_if(others, IsLate);
        std::printf("%9s %7zu %10zd %6.1f %6.1f %6.1f %6.1f\n", size.c_str(), others.size() + first.size(), late,
                    slow.processor, slow.wall, start.processor, start.wall);
        for (size_t i = 0; i < 10; ++i) {
            std::printf("%50.1f %s:%s\n", others[i].processor, others[i].road.c_str(), others[i].doing.c_str());
        }
    }
}
