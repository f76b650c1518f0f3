#pragma once

#include <string>

#include "Engine/Core/Trackable.h"
#include "Framework/Core/LifeCycle/LifeCycleEvents.h"

namespace ZazaVediv::Framework {

// A listener with a place in the order: lower orders hear every notice first. Subscribe to its events, then register it
// with the AppLifeCycleManager.
class SortedEventSubscriber : public LifeCycleEvents, public Engine::Trackable {
  public:
    // Orders below zero belong to the framework and throw here.
    SortedEventSubscriber(int order, std::string name);

    int Order() const { return _order; }
    const std::string& Name() const { return _name; }

  protected:
    enum class Internal {};
    SortedEventSubscriber(int order, std::string name, Internal) : _order(order), _name(std::move(name)) {}

  private:
    int _order;
    std::string _name;
};

// The framework's own, which may take any order.
class InternalEventSubscriber : public SortedEventSubscriber {
  public:
    InternalEventSubscriber(int order, std::string name) : SortedEventSubscriber(order, std::move(name), Internal{}) {}
};

}  // namespace ZazaVediv::Framework
