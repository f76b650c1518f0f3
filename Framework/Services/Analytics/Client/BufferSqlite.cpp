#include "Framework/Services/Analytics/Client/BufferSqlite.h"

#include <algorithm>

#include "Engine/Core/Ref.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/LifeCycle/SceneAttachment.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/Client/HttpAdapter.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"

namespace ZazaVediv::Framework::SDK {
namespace {

// How many frames lie between the batches.
std::vector<int64_t> Waits(float cooldown) {
    const auto frames = [&](float seconds) { return static_cast<int64_t>(std::min(cooldown, seconds) * 60); };
    return {5, frames(1), frames(1.5f), frames(2.5f), frames(cooldown)};
}

}  // namespace

BufferSqlite::BufferSqlite(const std::string& legacyBufferFilePath, const KAConfig& config)
    : _config(config),
      _storage(legacyBufferFilePath + ".db", legacyBufferFilePath),
      _tasks(Waits(config.maxBatchEventCooldownInSeconds)) {
    const auto collect = [this] {
        CollectEvents();
        return FrameControlledTaskExecutionState::Retry;
    };
    _tasks.Push("Event Sent Task", collect, FrameControlledTaskOptions::DelayFirstExecution, "BufferSqlite");
    AppLifeCycleManager::OnQuit.Subscribe(this, [this] { CatchUp(); }).Keep();
}

void BufferSqlite::Send(Event event) {
    _pendingQueue.push_back(std::move(event));
    CatchUp();
    if (_frames.IsConnected()) return;
    _frames = SceneAttachment::AddUpdateListener(this, [this] {
        if (_eventsCountInProgress == 0) _tasks.Update();
    });
}

void BufferSqlite::CatchUp() {
    while (!_delivered.empty() && _storage.Delete(_delivered.back())) _delivered.pop_back();
    while (!_pendingQueue.empty() && _storage.Insert(_pendingQueue.front())) _pendingQueue.pop_front();
    if (!_pendingQueue.empty())
        Logger::Of<BufferSqlite>().Error("Inserting event has failed. We'll try again in a moment.");
}

void BufferSqlite::CollectEvents() {
    CatchUp();
    if (!_delivered.empty()) return;  // they would be sent again
    const auto rows = _storage.PrepareNextEventsForSending(_config.maxBatchEventCountToSent);
    _eventsCountInProgress = static_cast<int>(rows.size());
    for (const auto& row : rows) {
        HttpAdapter::SendEvent(_config, row.value, [buffer = Engine::Ref(*this), id = row.eventId](bool taken) {
            if (buffer) buffer->HandleSentResult(id, taken);
        });
    }
}

void BufferSqlite::HandleSentResult(int64_t eventId, bool taken) {
    --_eventsCountInProgress;
    if (taken && !_storage.Delete(eventId)) _delivered.push_back(eventId);
}

}  // namespace ZazaVediv::Framework::SDK
