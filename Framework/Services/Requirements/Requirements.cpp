#include "Framework/Services/Requirements/Requirements.h"

#include <memory>

#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/MakersServers/KQX7ParamManager.h"
#include "Framework/Services/PlayerId/IQidService.h"
#include "Framework/Services/TokenProxy/IQX7ProxyService.h"

namespace ZazaVediv::Framework {
namespace {

using OnFetched = std::function<void()>;

template <class Service>
Service& GetService() {
    return ServiceLocator::Instance().GetService<Service>();
}

// Keeps what arrives in its place, and goes on.
template <class T>
auto Keep(T& place, OnFetched onFetched) {
    return [&place, onFetched = std::move(onFetched)](const auto& value) {
        place = value;
        onFetched();
    };
}

void FetchQAppId(Requirements& data, OnFetched onFetched, OnFetched) {
    data.qAppId = KQX7ParamManager::GetQAppId();
    onFetched();
}
void FetchQid(Requirements& data, OnFetched onFetched, OnFetched onFail) {
    GetService<IQidService>().Get(Keep(data.qid, std::move(onFetched)), std::move(onFail));
}
void FetchKJwtToken(Requirements& data, OnFetched onFetched, OnFetched onFail) {
    GetService<IQX7ProxyService>().GetKJwtToken(Keep(data.kJwtToken, std::move(onFetched)), std::move(onFail));
}
void FetchQJwtToken(Requirements& data, OnFetched onFetched, OnFetched onFail) {
    GetService<IQX7ProxyService>().GetQJwtToken(Keep(data.qJwtToken, std::move(onFetched)), std::move(onFail));
}

constexpr struct RequirementSource {
    Requirements::Options option;
    void (*fetch)(Requirements& data, OnFetched onFetched, OnFetched onFail);
    const char* name;
    const char* server;
} kSources[] = {
    {Requirements::QAppId, FetchQAppId, "QAppId", ""},
    {Requirements::Qid, FetchQid, "Qid", "QApi"},
    {Requirements::KJwtToken, FetchKJwtToken, "KJwtToken", "ProxyService"},
    {Requirements::QJwtToken, FetchQJwtToken, "QJwtToken", "ProxyService"},
};

struct Queue {
    const Logger& caller;
    int options;
    Engine::Callback<void(const Requirements&)> onComplete;
    Engine::Callback<void()> onFail;
    Requirements data = {};
};

void Run(const std::shared_ptr<Queue>& queue, const RequirementSource* next) {
    while (next != std::end(kSources) && !(queue->options & next->option)) ++next;
    if (next == std::end(kSources)) return queue->onComplete(queue->data);
    const auto fail = [queue, next] {
        const Logger& log = queue->caller;
        log.Error("{0} retrieval has been failed for PreloadRequirements.", next->name);
        log.Error("An error occurred during the calling of pre-requirements for {0}: {1} couldn't be fetched from {2}.",
                  log.Category(), next->name, next->server);
        queue->onFail();
    };
    next->fetch(
        queue->data, [queue, next] { Run(queue, next + 1); }, fail);
}

}  // namespace

void Requirements::Preload(const Logger& caller, int options, Engine::Callback<void(const Requirements&)> onComplete,
                           Engine::Callback<void()> onFail) {
    Run(std::make_shared<Queue>(Queue{caller, options, std::move(onComplete), std::move(onFail)}), kSources);
}

}  // namespace ZazaVediv::Framework
