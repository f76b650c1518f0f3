#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// The whole content of a file, or nothing when there is none. One that is there but cannot be read throws an error that
// names it.
std::optional<std::string> ReadFile(const std::string& path);

enum class Flush {
    No,  // safe from any end of the program, though not from a power cut; takes a fraction of a millisecond
    Yes  // on the disk when the call returns, which may take several frames
};

// Puts the content in place of the file in one step: whoever reads it finds the old file or the new one, always whole.
// Missing folders are made; only the player may read the file. When the disk is full or refuses, the old file stays,
// and the answer is false. The log tells of it once, however often it is tried again.
bool ReplaceFile(const std::string& path, std::string_view content, Flush flush = Flush::Yes);

// How what a program wants to keep fares on its way to the disk.
enum class Saving { Done, Underway, Failing };

// Gives a file that is "unreadable", or whatever else is wrong with it, the first free name of "player.unreadable",
// "player.unreadable2" and so on.
void SetAside(const std::string& path, const std::string& fault, const char* reason);

// Deletes the temporary files that stay when a program is killed while it replaces this file, or one whose name begins
// with this one's, as "player.reserve" does with "player".
void RemoveUnfinished(const std::string& path);

}  // namespace Engine
