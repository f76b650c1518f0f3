#pragma once

#include <deque>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Trackable.h"
#include "Framework/Core/Threading/FrameControlledTaskManager.h"
#include "Framework/Services/Analytics/Client/IBuffer.h"
#include "Framework/Services/Analytics/Client/KBufferStorageSqlite.h"

namespace ZazaVediv::Framework::SDK {

// Keeps events in a database and sends them in batches: soon after the first event of a run, then less and less often.
class BufferSqlite : public IBuffer, public Engine::Trackable {
  public:
    // The database lies beside the file of the other buffers.
    BufferSqlite(const std::string& legacyBufferFilePath, const KAConfig& config);

    void Send(Event event) override;
    // Does nothing: the batches are sent by the clock.
    void KickQueue() override {}
    bool HasPendingEvents() const override { return !_pendingQueue.empty() || !_storage.IsEmpty(); }

  private:
    // Does what the disk has refused so far.
    void CatchUp();
    void CollectEvents();
    void HandleSentResult(int64_t eventId, bool taken);

    const KAConfig& _config;
    KBufferStorageSqlite _storage;
    FrameControlledTaskManager _tasks;
    std::deque<Event> _pendingQueue;  // that the disk has not taken yet
    std::vector<int64_t> _delivered;  // that the disk has not let go yet
    Engine::Connection _frames;       // from the first event on
    int _eventsCountInProgress = 0;   // on their way to the server
};

}  // namespace ZazaVediv::Framework::SDK
