#pragma once

#include <functional>
#include <string>
#include <string_view>

// Hands on each line that is neither empty nor a comment, without its blanks. Errors name the file and the line.
void ReadTextFile(const std::string& path, const std::function<void(std::string_view line, bool isIndented)>& take);
