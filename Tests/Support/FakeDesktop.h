#pragma once

#include <string>
#include <vector>

#include "Tests/Support/TemporaryFolder.h"

struct sd_bus;

// A session bus on which only the desktop's notification service lives. It works in the calls of RunFrames, beside the
// program's frames.
class FakeDesktop {
  public:
    // Puts its address into the environment.
    FakeDesktop();
    ~FakeDesktop();

    bool refuses = false;           // nobody shows messages on this desktop
    std::vector<std::string> told;  // "show 0 Plonko: text sound-file", "close 1"

    void Click(unsigned number);
    void RunFrames(int frames = 10);

  private:
    static int Take(struct sd_bus_message* call, void* desktop);

    const TemporaryFolder _folder;
    int _listener = -1;
    sd_bus* _bus = nullptr;
    unsigned _lastNumber = 0;
};
