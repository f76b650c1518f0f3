/*
 * Replaces the engine's clock with one that starts at a fixed date and moves only when Play
 * advances it, so that a run does not depend on the real time.
 */
#include "Tests/Tools/Balance/Days.h"

#include "Engine/Core/Random.h"

using Engine::DateTime, Engine::TimeSpan;

static const DateTime kBegin({.year = 2027}, DateTime::Kind::Utc);

Days::Days() : _clock(kBegin.Ticks()), _end(kBegin + TimeSpan::Minutes(15)) { Engine::Clock::Use(&_clock); }

void Days::Play(double seconds, int seed) {
    _clock.Advance(seconds);
    if (DateTime::UtcNow() < _end) return;
    Engine::Random random(static_cast<uint64_t>(seed));
    _clock.Advance(3600 * (random.Percent(50) ? 8 : 12));
    _end = DateTime::UtcNow() + TimeSpan::Minutes(random.Int(10, 21));
}

// Counts whole days since the beginning: after 36 hours the division gives 1, so it is day 2.
int Days::Day() const { return 1 + static_cast<int>((DateTime::UtcNow() - kBegin).ticks / TimeSpan::Days(1).ticks); }
