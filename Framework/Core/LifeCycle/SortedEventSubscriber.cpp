/*
 * Builds a subscriber through the protected constructor, then rejects orders below zero;
 * InternalEventSubscriber calls that constructor directly and so skips the check.
 */
#include "Framework/Core/LifeCycle/SortedEventSubscriber.h"

#include "Engine/Core/Error.h"

namespace ZazaVediv::Framework {

SortedEventSubscriber::SortedEventSubscriber(int order, std::string name)
    : SortedEventSubscriber(order, std::move(name), Internal{}) {
    if (order < 0) throw Engine::InvalidArgument("Below zero order reserved for frameworks.");
}

}  // namespace ZazaVediv::Framework
