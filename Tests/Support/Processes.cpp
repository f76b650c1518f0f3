/*
 * Runs each job in a forked child and brings its text back through a pipe. Run forks and queues
 * the child; EndFirst takes the oldest one, reads its pipe, reaps it and hands on the answer. A
 * later job that is done sooner waits its turn in the queue.
 */
#include "Tests/Support/Processes.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <iostream>
#include <thread>
#include <utility>

#include "Engine/Core/Error.h"
#include "Engine/Core/Guard.h"

void Processes::Run(std::string name, const std::function<std::string()>& job, Take take) {
    // The core count may be reported as 0; without the max, EndFirst would then run on an empty
    // queue.
    if (_running.size() >= std::max(1u, std::thread::hardware_concurrency())) EndFirst();
    int ends[2];
    if (pipe(ends) != 0) throw Engine::InvalidOperation("no pipe");
    const pid_t process = fork();
    if (process == 0) {
        close(ends[0]);
        const bool isWell = Engine::Guarded("job", [&] {
            const std::string answer = job();
            // A write may take fewer bytes than asked.
            for (size_t sent = 0; sent < answer.size();) {
                const ssize_t written = write(ends[1], answer.data() + sent, answer.size() - sent);
                if (written <= 0) throw Engine::InvalidOperation("the answer is lost");
                sent += static_cast<size_t>(written);
            }
        });
        // Skips exit handlers and buffered output inherited from the parent.
        _exit(isWell ? 0 : 1);
    }
    // While the parent held this end open, reading would never reach the end.
    close(ends[1]);
    _running.push_back({std::move(name), process, ends[0], std::move(take)});
}

void Processes::Expect(int jobs) {
    _expected = isatty(STDERR_FILENO) ? jobs : 0;
    _ended = 0;
}

bool Processes::Finish() {
    while (!_running.empty()) EndFirst();
    Expect(0);
    return std::exchange(_isWell, true);
}

void Processes::EndFirst() {
    const Running job = std::move(_running.front());
    _running.pop_front();
    std::string answer;
    char buffer[4096];
    // Reads before waiting, since a child with a long answer blocks until the pipe is emptied.
    for (ssize_t count; (count = read(job.output, buffer, sizeof buffer)) > 0;) {
        answer.append(buffer, static_cast<size_t>(count));
    }
    close(job.output);
    int status = 0;
    waitpid(job.process, &status, 0);
    ++_ended;
    if (_expected > 0) std::cerr << "\r" << _ended << " of " << _expected << (_ended == _expected ? "\n" : "");
    if (status == 0) return job.take(answer);
    std::cerr << job.name << " broke off\n";
    _isWell = false;
}
