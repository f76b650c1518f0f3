/*
 * Measures whole runs of game_drive, each in a child process that follows a script telling it how
 * many frames to wait. The parent waits for its exit and takes its memory use from the same call.
 */
#include <benchmark/benchmark.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

namespace {

// The whole program as a player starts it, from the start of its process through so many frames to its exit.
void BM_Program(benchmark::State& state) {
    const auto drive = std::filesystem::read_symlink("/proc/self/exe").replace_filename("game_drive");
    const auto script = std::filesystem::temp_directory_path() / ("plonko-frames-" + std::to_string(getpid()));
    // The stream is a temporary, so the file is written and closed before a child opens it.
    std::ofstream(script) << "wait " << state.range(0) << "\n";

    rusage usage{};
    for (auto _ : state) {
        const pid_t child = fork();
        if (child == 0) {
            setenv("SDL_VIDEODRIVER", "dummy", 1);
            setenv("SDL_AUDIODRIVER", "dummy", 1);
            execl(drive.c_str(), drive.c_str(), "--window", script.c_str(), nullptr);
            // Reached only if execl fails; the status then ends the benchmark with an error.
            _exit(127);
        }
        int status = 0;
        wait4(child, &status, 0, &usage);
        if (status != 0) state.SkipWithError("the program did not run cleanly");
    }
    // Linux counts in KB; the value is that of the last child.
    state.counters["MB resident"] = static_cast<double>(usage.ru_maxrss) / 1024;
    std::filesystem::remove(script);
}
BENCHMARK(BM_Program)->Name("ProgramToFirstFrame")->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(BM_Program)->Name("ProgramIntoFirstBattle")->Arg(400)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
