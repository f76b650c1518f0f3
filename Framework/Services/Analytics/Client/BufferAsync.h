#pragma once

#include <functional>
#include <optional>

#include "Engine/Core/Trackable.h"
#include "Framework/Core/Threading/Worker.h"
#include "Framework/Services/Analytics/Client/BufferFile.h"
#include "Framework/Services/Analytics/Client/IBuffer.h"

namespace ZazaVediv::Framework::SDK {

struct KAConfig;

// Sends what BufferSync sends, out of the same file, but leaves the file to another thread. What was reported in the
// last moment before the program is killed may therefore be lost.
class BufferAsync : public IBuffer, public Engine::Trackable {
  public:
    BufferAsync(std::string path, KAConfig& config);

    void Send(Event event) override;
    void KickQueue() override;
    // Also while nobody knows yet what the file holds.
    bool HasPendingEvents() const override { return !_isEmpty; }
    void DestroyBuffer() override { _worker.Finish(); }

  protected:
    // Takes such events away before anything is sent, and then calls.
    void RemoveIf(std::function<bool(const Event&)> isUnwanted, std::function<void()> then);

  private:
    void SendFirst();
    void OnAnswer(bool taken);

    KAConfig& _config;
    BufferFile _file;             // the worker's
    std::optional<Event> _first;  // of those in the file, once it is known
    bool _isInProgress = false;   // the first one is being read, or on its way
    bool _isAskedAgain = false;   // meanwhile
    bool _isEmpty = false;
    Worker _worker{"Analytics Buffer Optimized"};  // ends before all that it uses
};

// Once in the life of an installation, takes away what some old versions reported too often.
class BufferAsyncThreadOptimizedWithVarnel4275Fix : public BufferAsync {
  public:
    BufferAsyncThreadOptimizedWithVarnel4275Fix(std::string path, KAConfig& config);
};

}  // namespace ZazaVediv::Framework::SDK
