#pragma once

#include <functional>

namespace ZazaVediv::Framework::SDK {

struct Event;
struct KAConfig;

struct HttpAdapter {
    // Posts the event, and tells on a later frame whether the server took it.
    static void SendEvent(const KAConfig& configuration, const Event& event, std::function<void(bool taken)> callback);
};

}  // namespace ZazaVediv::Framework::SDK
