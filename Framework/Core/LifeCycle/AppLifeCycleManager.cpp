#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"

#include <algorithm>
#include <vector>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Ref.h"
#include "Framework/Core/LifeCycle/SortedEventSubscriber.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {
namespace {

const Logger& Log() { return Logger::Of<AppLifeCycleManager>(); }

using Subscribers = std::vector<Engine::Ref<SortedEventSubscriber>>;
Subscribers subscribers;  // in the order registered

void TellSubscribers(LifeCycleNotice notice) {
    std::erase(subscribers, nullptr);
    Subscribers round = subscribers;
    std::ranges::stable_sort(round, {}, [](const auto& subscriber) { return subscriber->Order(); });
    for (const auto& subscriber : round) {
        if (!subscriber) continue;
        try {
            subscriber->Raise(notice);
        } catch (const std::exception& exception) {
            Log().Error("Callback throws an exception during the execution", exception);
        }
    }
}

}  // namespace

void AppLifeCycleManager::RegisterSortedEventSubscriber(SortedEventSubscriber& subscriber) {
    Log().Debug("Registering a new sorted event subscriber: " + subscriber.Name());
    if (std::ranges::find(subscribers, &subscriber) == subscribers.end()) subscribers.emplace_back(subscriber);
}

void AppLifeCycleManager::UnregisterSortedEventSubscriber(SortedEventSubscriber& subscriber) {
    Log().Debug("Unregistering sorted event subscriber: " + subscriber.Name());
    std::erase(subscribers, &subscriber);
}

void AppLifeCycleManager::Broadcast(LifeCycleNotice notice) {
    Log().Debug("{0} received. Broadcasting...", Engine::EnumName(notice));
    const bool subscribersLast = notice == LifeCycleNotice::Pause || notice == LifeCycleNotice::Quit;
    if (!subscribersLast) TellSubscribers(notice);
    _events.Raise(notice);
    if (subscribersLast) TellSubscribers(notice);
}

}  // namespace ZazaVediv::Framework
