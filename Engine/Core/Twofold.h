#pragma once

#include <array>

namespace Engine {

// Who runs now: the game, or an interlude that covers it. The loop gives the turn.
class WhoseTurn {
  public:
    static bool IsInterludes() { return _isInterludes; }

  private:
    friend class Loop;
    friend class TurnOfGame;
    static inline bool _isInterludes = false;
};

// The game has its turn until the end of the block, also in the middle of an interlude.
class TurnOfGame {
  public:
    TurnOfGame() : _before(WhoseTurn::_isInterludes) { WhoseTurn::_isInterludes = false; }
    ~TurnOfGame() { WhoseTurn::_isInterludes = _before; }
    TurnOfGame(const TurnOfGame&) = delete;
    TurnOfGame& operator=(const TurnOfGame&) = delete;

  private:
    const bool _before;
};

// Two values, one for the game and one for an interlude, such as their lists of running tweens: the game's stand still
// while an interlude runs. Dereferencing gives the value of whoever has the turn.
template <class T>
class Twofold {
  public:
    T& operator*() { return _both[WhoseTurn::IsInterludes()]; }
    const T& operator*() const { return _both[WhoseTurn::IsInterludes()]; }
    T* operator->() { return &**this; }

  private:
    std::array<T, 2> _both{};
};

}  // namespace Engine
