#pragma once

#include <sys/types.h>

#include <deque>
#include <functional>
#include <string>

// Runs jobs side by side, as many as there are cores, each in a process of its own: much of the game exists once a
// process. Every job starts from what the program is when it is handed in, and answers with a text.
class Processes {
  public:
    // Takes the answers, in the order of the jobs. They may be of any length.
    using Take = std::function<void(const std::string& answer)>;

    void Run(std::string name, const std::function<std::string()>& job, Take take);
    // Waits for all. False when a job broke off; what it was is printed then.
    bool Finish();

  private:
    struct Running {
        std::string name;
        pid_t process;
        int output;
        Take take;
    };
    void EndFirst();

    std::deque<Running> _running;
    bool _isWell = true;
};
