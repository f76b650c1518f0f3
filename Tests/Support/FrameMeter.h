#pragma once

#include <sstream>
#include <string>

// Draws every frame and in the end adds to a file what each one cost, a line each: milliseconds of the main thread's
// processor time, milliseconds that passed, and what was being done.
class FrameMeter {
  public:
    // New memory is slow on some machines, which would be measured in place of the game. So the process gets a large
    // amount of it beforehand.
    explicit FrameMeter(std::string file);
    ~FrameMeter();
    void RunFrame(const std::string& doing);

  private:
    const std::string _file;
    std::ostringstream _lines;
    bool _isFirst = true;
};
