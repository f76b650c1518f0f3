#include "Engine/Platform/CloudRuntime.h"

#include <utility>

#include "Engine/Loop/Application.h"

namespace Engine {

static CloudRuntime::State state = CloudRuntime::State::Uninitialized;

CloudRuntime::State CloudRuntime::Current() { return state; }

void CloudRuntime::Initialize(const std::string&, std::function<void(bool)> onEnd) {
    state = State::Initializing;
    NextFrame([onEnd = std::move(onEnd)] {
        state = works ? State::Initialized : State::Uninitialized;
        onEnd(works);
    });
}

}  // namespace Engine
