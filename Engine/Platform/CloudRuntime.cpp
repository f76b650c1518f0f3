/*
 * Pretends to start a service: the state is Initializing at once, and in the next frame works,
 * read only then, decides the final state before onEnd hears it.
 */
#include "Engine/Platform/CloudRuntime.h"

#include <utility>

#include "Engine/Core/Application.h"

namespace Engine {

static CloudRuntime::State runtime = CloudRuntime::State::Uninitialized;

CloudRuntime::State CloudRuntime::Current() { return runtime; }

void CloudRuntime::Initialize(const std::string&, std::function<void(bool)> onEnd) {
    runtime = State::Initializing;
    NextFrame([onEnd = std::move(onEnd)] {
        runtime = works ? State::Initialized : State::Uninitialized;
        onEnd(works);
    });
}

}  // namespace Engine
