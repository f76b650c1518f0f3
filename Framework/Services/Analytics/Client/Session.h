#pragma once

#include <cstdint>

namespace ZazaVediv::Framework::SDK {

class DictionaryFile;

// A stretch of play. Sessions are numbered from 1 on, and one that is taken up again within five minutes is still the
// same. Times are whole seconds since 1970.
class Session {
  public:
    // Opens one.
    explicit Session(DictionaryFile& store);
    void EndSession();

    int64_t GetIndex() const { return _index; }
    int64_t GetStart() const { return _start; }
    // Seconds since it began.
    int64_t GetSessionTime() const;

  private:
    static constexpr int64_t kIsNewSessionAfterSecs = 300;

    DictionaryFile* _persistence;
    int64_t _index;
    int64_t _start;
};

// The time now.
int64_t GetTime();

}  // namespace ZazaVediv::Framework::SDK
