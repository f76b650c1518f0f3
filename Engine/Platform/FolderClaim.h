#pragma once

#include <optional>
#include <string>

namespace Engine {

// Keeps a player's data to one program at a time: two would write over each other's progress. A start that comes second
// asks the first program to show its window instead, and hands over the link that it was started with.
class FolderClaim {
  public:
    enum class Answer {
        Taken,  // the folder is ours until this program ends, in whatever way it does
        Shown,  // another program has it and comes to the front
        Silent  // another program has it and does not answer
    };
    // Waits a few seconds for the first program to answer, or to end if it is about to.
    static Answer Take(const std::string& folder, const std::string& link = {});

    // The link of another start that has asked for our window since the last call, empty when it came without; nothing
    // when none has asked.
    static std::optional<std::string> TakeRequest();
};

}  // namespace Engine
