/*
 * Times each frame by two clocks and collects the lines in memory, so that the file is written
 * only in the destructor and not between frames.
 */
#include "Tests/Support/FrameMeter.h"

#include <malloc.h>
#include <time.h>

#include <fstream>
#include <limits>
#include <utility>
#include <vector>

#include "Engine/Loop/Loop.h"

static double Milliseconds(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

FrameMeter::FrameMeter(std::string file) : _file(std::move(file)) {
    constexpr int kMostMemory = 1 << 30;
    // With mapping off and trimming out of reach, malloc takes the large block from the heap and
    // keeps it after the vector is gone, for the game to use.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());
    std::vector<char> memory(kMostMemory);
    // One write to each page makes the system really provide it.
    for (size_t page = 0; page < memory.size(); page += 4096) static_cast<volatile char&>(memory[page]) = 1;
}

FrameMeter::~FrameMeter() { std::ofstream(_file, std::ios::app) << _lines.str(); }

void FrameMeter::RunFrame(const std::string& doing) {
    const double processor = Milliseconds(CLOCK_THREAD_CPUTIME_ID), wall = Milliseconds(CLOCK_MONOTONIC);
    Engine::Loop::RunFrame();
    _lines << Milliseconds(CLOCK_THREAD_CPUTIME_ID) - processor << ' ' << Milliseconds(CLOCK_MONOTONIC) - wall << ' '
           << (_isFirst ? "first frame" : doing) << '\n';
    _isFirst = false;
}
