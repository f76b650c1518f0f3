#pragma once

#include <condition_variable>
#include <mutex>
#include <string>
#include <vector>

#include "Engine/Core/Trackable.h"
#include "Framework/Core/Threading/Worker.h"
#include "Framework/Services/Analytics/Client/IBuffer.h"
#include "Framework/Services/Analytics/Client/KBufferStorageSqlite.h"

namespace ZazaVediv::Framework::SDK {

// Keeps events in a database and sends them in batches: soon after the first event of a run, then less and less often.
// A thread looks after the database at the pace of frames. What was reported since the last one may be lost when the
// program is killed.
class BufferThreadedSqlite : public IBuffer, public Engine::Trackable {
  public:
    // The file is that of the other buffers; the database lies beside it.
    BufferThreadedSqlite(std::string legacyBufferFilePath, const KAConfig& config);
    ~BufferThreadedSqlite() override { DestroyBuffer(); }

    void Send(Event event) override;
    // Begins to work; the rest happens by itself.
    void KickQueue() override;
    // Not counting those that the database has.
    bool HasPendingEvents() const override;
    void DestroyBuffer() override;

  private:
    // What the two threads tell each other.
    struct Mail {
        std::vector<Event> pending;  // to be put into the database
        std::vector<int64_t> sent;   // to be taken out of it
        int countInProgress = 0;     // events on their way to the server
        bool isEnding = false;
    };

    KBufferStorageSqlite OpenStorage() const { return {_legacyBufferFilePath + ".db", _legacyBufferFilePath}; }
    void WorkerLooper();
    void CollectEvents(KBufferStorageSqlite& storage);
    void OnEventsReady(const std::vector<KBufferStorageSqlite::EventRow>& rows);
    void HandleSentResult(int64_t eventId, bool taken);

    const std::string _legacyBufferFilePath;
    const KAConfig& _config;
    bool _isWorking = false;
    mutable std::mutex _syncObject;  // of the mail
    Mail _mail;
    std::condition_variable _wake;
    Worker _worker{"Analytics Buffer SQLite Worker Thread."};
};

}  // namespace ZazaVediv::Framework::SDK
