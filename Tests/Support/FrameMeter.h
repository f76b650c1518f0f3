#pragma once

#include <fstream>
#include <string>

// Draws every frame and adds to a file what it cost, a line each: milliseconds of the main thread's processor time,
// milliseconds that passed, and what was being done.
class FrameMeter {
  public:
    // Fresh memory is dear on some machines, which would be measured in place of the game. So it has some beforehand.
    explicit FrameMeter(const std::string& file);
    void RunFrame(const std::string& doing);

  private:
    std::ofstream _file;
    bool _isFirst = true;
};
