#pragma once

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string_view>

// For a program's --help: prints how it is used, and ends it.
inline void AnswerHelp(int count, char** arguments, const char* usage) {
    if (std::find(arguments + 1, arguments + count, std::string_view("--help")) == arguments + count) return;
    std::fputs(usage, stdout);
    std::exit(0);
}
