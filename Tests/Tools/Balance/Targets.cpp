/*
 * Prints a missed target at once and remembers it for AreMet, which has to be asked in the same
 * process.
 */
#include "Tests/Tools/Balance/Targets.h"

#include <cstdio>

static bool isMissed = false;

void Targets::Expect(bool holds, const std::string& target) {
    if (holds) return;
    std::printf("MISSED: %s\n", target.c_str());
    isMissed = true;
}

bool Targets::AreMet() { return !isMissed; }
