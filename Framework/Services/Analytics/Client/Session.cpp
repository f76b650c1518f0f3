#include "Framework/Services/Analytics/Client/Session.h"

#include "Engine/Core/DateTime.h"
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
    const bool isAdjacent = GetTime() - store.GetLong(kEnd) < kIsNewSessionAfterSecs;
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
