#pragma once

#include <sys/types.h>

#include <deque>
#include <functional>
#include <string>

// Runs jobs in parallel, as many as there are cores, each in a forked process, since much of the game is global state.
// A job sees the program as it was when Run was called, and answers with a text.
class Processes {
  public:
    // Takes the answers, in the order of the jobs. They may be of any length.
    using Take = std::function<void(const std::string& answer)>;

    void Run(std::string name, const std::function<std::string()>& job, Take take);
    // Tells on a terminal how many of the next jobs are done.
    void Expect(int jobs);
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
    int _expected = 0, _ended = 0;
    bool _isWell = true;
};
