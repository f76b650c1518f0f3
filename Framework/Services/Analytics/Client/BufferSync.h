#pragma once

#include <optional>

#include "Engine/Core/Trackable.h"
#include "Framework/Services/Analytics/Client/IBuffer.h"
#include "Framework/Services/Analytics/Client/UnsentEventsFile.h"

namespace ZazaVediv::Framework::SDK {

struct KAConfig;

// Sends one event after the other, in the order in which they happened. After a failure it waits for the next event, or
// the next start, to try again.
class BufferSync : public IBuffer, public Engine::Trackable {
  public:
    BufferSync(std::string path, const KAConfig& config);

    void Send(Event event) override;
    void KickQueue() override;
    bool HasPendingEvents() const override { return !_file.IsEmpty(); }

  private:
    void OnAnswer(bool taken);

    const KAConfig& _config;
    UnsentEventsFile _file;
    std::optional<Event> _first;  // of those in the file, once it is known
    bool _isInProgress = false;   // the first one is on its way
    const char* _isSdkOnline = "1";
};

}  // namespace ZazaVediv::Framework::SDK
