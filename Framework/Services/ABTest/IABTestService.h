#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// The test that the player takes part in, and what is different for them.
struct ABTestInstanceData {
    std::string testKey;
    std::string variantKey;
    Engine::OrderedMap<std::string> variantData;
};

struct ABTestErrorArgs {
    int errorCode = 0;
    std::string errorMessage;
};

// Whether the game has to know each test by name.
enum class TestImplPolicy { Weak, Strict };

// Tries changes of the game out on some of the players. All four events need a listener before the service starts.
class IABTestService : public IService {
  public:
    Engine::Event<const ABTestInstanceData&> OnRegisterTestSuccess;
    Engine::Event<const ABTestErrorArgs&> OnRegisterTestFail;
    Engine::Event<const ABTestInstanceData&> OnExitTest;
    // The last word of each start, whatever came before.
    Engine::Event<> OnBootFlowCompleted;
};

}  // namespace ZazaVediv::Framework
