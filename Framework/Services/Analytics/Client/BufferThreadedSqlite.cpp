#include "Framework/Services/Analytics/Client/BufferThreadedSqlite.h"

#include <algorithm>
#include <chrono>
#include <iterator>

#include "Engine/Core/Ref.h"
#include "Framework/Core/Threading/FrameControlledTaskManager.h"
#include "Framework/Services/Analytics/Client/HttpAdapter.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"

namespace ZazaVediv::Framework::SDK {
namespace {

// How many passes lie between the batches.
std::vector<int64_t> Waits(const KAConfig& config) {
    const auto passes = [&](float seconds) {
        return static_cast<int64_t>(std::min(config.maxBatchEventCooldownInSeconds, seconds) *
                                    static_cast<float>(config.workerThreadFpsFrequency));
    };
    return {5, passes(1), passes(1.5f), passes(2.5f), passes(config.maxBatchEventCooldownInSeconds)};
}

template <class T>
void MoveTo(std::vector<T>& target, std::vector<T>& source) {
    std::ranges::move(source, std::back_inserter(target));
    source.clear();
}

}  // namespace

BufferThreadedSqlite::BufferThreadedSqlite(std::string legacyBufferFilePath, const KAConfig& config)
    : _legacyBufferFilePath(std::move(legacyBufferFilePath)), _config(config) {}

void BufferThreadedSqlite::Send(Event event) {
    const std::lock_guard lock(_syncObject);
    if (_mail.isEnding) OpenStorage().Insert({event});  // nobody else would
    else _mail.pending.push_back(std::move(event));
}

void BufferThreadedSqlite::KickQueue() {
    if (!std::exchange(_isWorking, true)) _worker.Do([this] { WorkerLooper(); });
}

bool BufferThreadedSqlite::HasPendingEvents() const {
    const std::lock_guard lock(_syncObject);
    return !_mail.pending.empty();
}

void BufferThreadedSqlite::DestroyBuffer() {
    {
        const std::lock_guard lock(_syncObject);
        _mail.isEnding = true;
    }
    _wake.notify_one();
    _worker.Finish();
}

void BufferThreadedSqlite::WorkerLooper() {
    KBufferStorageSqlite storage = OpenStorage();
    FrameControlledTaskManager tasks(Waits(_config));
    const auto collect = [&] {
        CollectEvents(storage);
        return FrameControlledTaskExecutionState::Retry;
    };
    tasks.Push("Event Sent Task", collect, FrameControlledTaskOptions::DelayFirstExecution, "WorkerLooper");

    const std::chrono::milliseconds pass(1000 / _config.workerThreadFpsFrequency);
    Mail mail;  // what the database refuses is offered again in the next pass
    bool hasInserted = false;
    while (!mail.isEnding) {
        {
            std::unique_lock lock(_syncObject);
            _wake.wait_for(lock, pass, [this] { return _mail.isEnding; });
            MoveTo(mail.pending, _mail.pending);
            MoveTo(mail.sent, _mail.sent);
            mail.countInProgress = _mail.countInProgress;
            mail.isEnding = _mail.isEnding;
        }
        if (storage.Delete(mail.sent)) mail.sent.clear();
        if (!mail.pending.empty() && storage.Insert(mail.pending)) {
            mail.pending.clear();
            hasInserted = true;
        }
        const bool isIdle = mail.countInProgress == 0 && mail.sent.empty() && !mail.isEnding;
        if (hasInserted && isIdle) tasks.Update();
    }
}

void BufferThreadedSqlite::CollectEvents(KBufferStorageSqlite& storage) {
    auto rows = storage.PrepareNextEventsForSending(_config.maxBatchEventCountToSent);
    if (rows.empty()) return;
    {
        const std::lock_guard lock(_syncObject);
        _mail.countInProgress = static_cast<int>(rows.size());
    }
    _worker.Answer([this, rows = std::move(rows)] { OnEventsReady(rows); });
}

void BufferThreadedSqlite::OnEventsReady(const std::vector<KBufferStorageSqlite::EventRow>& rows) {
    for (const auto& row : rows) {
        HttpAdapter::SendEvent(_config, row.value, [buffer = Engine::Ref(*this), id = row.eventId](bool taken) {
            if (buffer) buffer->HandleSentResult(id, taken);
        });
    }
}

void BufferThreadedSqlite::HandleSentResult(int64_t eventId, bool taken) {
    const std::lock_guard lock(_syncObject);
    if (taken) _mail.sent.push_back(eventId);
    --_mail.countInProgress;
}

}  // namespace ZazaVediv::Framework::SDK
