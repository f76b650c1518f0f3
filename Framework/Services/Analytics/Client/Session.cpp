/*
 * Decides from the stored times whether play goes on in the last session or a new one begins, and
 * writes the outcome back at once. EndSession stores the time from which the next Session, perhaps
 * in another run of the program, measures the pause.
 */
#include "Framework/Services/Analytics/Client/Session.h"

#include "Engine/Core/NotedTime.h"
#include "Framework/Services/Analytics/Client/DictionaryFile.h"

namespace ZazaVediv::Framework::SDK {
namespace {

constexpr const char* kIndex = "lastSessionIndex";
constexpr const char* kStart = "lastSessionStartTime";
constexpr const char* kEnd = "lastSessionEndTime";

}  // namespace

int64_t GetTime() { return Engine::DateTime::UtcNow().UnixSeconds(); }

Session::Session(DictionaryFile& store)
    : _persistence(&store), _index(store.GetLong(kIndex)), _start(store.GetLong(kStart)) {
    int64_t end = store.GetLong(kEnd);
    if (Engine::MendIfAhead(end)) store.Set(kEnd, std::to_string(end));
    if (Engine::MendIfAhead(_start)) store.Set(kStart, std::to_string(_start));
    // With an end at 1000, a start at 1299 continues the session and one at 1300 begins the next.
    // A session that goes on keeps its first start time, so its length includes the pause.
    const bool isAdjacent = GetTime() - end < kIsNewSessionAfterSecs;
    if (!isAdjacent || _start < 1) {
        ++_index;
        _start = GetTime();
        store.Set(kStart, std::to_string(_start));
    }
    store.Set(kIndex, std::to_string(_index));
    store.Write();
}

void Session::EndSession() {
    _persistence->Set(kEnd, std::to_string(GetTime()));
    _persistence->Write();
}

int64_t Session::GetSessionTime() const { return GetTime() - _start; }

}  // namespace ZazaVediv::Framework::SDK
