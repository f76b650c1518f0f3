#pragma once

#include <sys/resource.h>

#include <csignal>

// While it lives no file of this process can grow beyond the room that is left, as on a disk that is full.
class FullDisk {
  public:
    explicit FullDisk(rlim_t room = 0) {
        signal(SIGXFSZ, SIG_IGN);
        Allow(room);
    }
    ~FullDisk() { Allow(RLIM_INFINITY); }

  private:
    static void Allow(rlim_t bytes) {
        const rlimit limit{bytes, RLIM_INFINITY};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
};
