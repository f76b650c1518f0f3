#pragma once

#include <set>
#include <string>
#include <string_view>

#include "Engine/Core/Event.h"

namespace ZazaVediv::Plonko {

// The triggers: names of things that have happened, for which tutorials wait. They outlive every screen and battle.
class TutorialContext {
  public:
    Engine::Event<const std::string&> OnTriggerAdd;
    Engine::Event<const std::string&> OnTriggerRemove;

    // Tells everybody, also when the trigger is there already.
    void AddTrigger(const std::string& name) {
        _activeTriggers.insert(name);
        OnTriggerAdd.Raise(name);
    }
    void RemoveTrigger(const std::string& name) {
        _activeTriggers.erase(name);
        OnTriggerRemove.Raise(name);
    }
    // For what may change: whether it is so now.
    void SetTrigger(const std::string& name, bool isThere) { isThere ? AddTrigger(name) : RemoveTrigger(name); }
    bool HasTrigger(std::string_view name) const { return _activeTriggers.contains(name); }

  private:
    std::set<std::string, std::less<>> _activeTriggers;
};

}  // namespace ZazaVediv::Plonko
