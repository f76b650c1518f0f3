#pragma once

#include "Engine/Core/Callback.h"

namespace ZazaVediv::Framework::SDK {

struct Event;
struct KAConfig;

struct HttpAdapter {
    // Posts the event, and tells on a later frame whether the server took it.
    static void SendEvent(const KAConfig& configuration, const Event& event,
                          Engine::Callback<void(bool taken)> callback);
};

}  // namespace ZazaVediv::Framework::SDK
