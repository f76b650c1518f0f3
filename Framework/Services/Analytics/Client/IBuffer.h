#pragma once

#include <memory>

namespace ZazaVediv::Framework::SDK {

struct Event;
struct KAConfig;

// Keeps events until the server has them. Each is sent by itself, and counts as delivered once the answer is "ok".
class IBuffer {
  public:
    virtual ~IBuffer() = default;
    // Of the configured type.
    static std::unique_ptr<IBuffer> Create(const KAConfig& config);

    virtual void Send(Event event) = 0;
    // Tries again, if nothing is on its way.
    virtual void KickQueue() = 0;
    virtual bool HasPendingEvents() const = 0;
};

}  // namespace ZazaVediv::Framework::SDK
