#include "Framework/Services/GiftsAndOffers/CRMStateListenerService.h"

#include <algorithm>

#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/LifeCycle/SceneAttachment.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/GiftsAndOffers/CRMService.h"

namespace ZazaVediv::Framework {

void CRMStateListenerService::Awake() {
    _pausing = SceneAttachment::AddPauseListener(this, [this](bool isPaused) { OnAwayChanged(isPaused); });
    // On a desktop most players do not minimise a window but go on in another one, such as the web store's.
    _focusing =
        AppLifeCycleManager::OnFocusStateChanged.Subscribe(this, [this](bool isFocused) { OnAwayChanged(!isFocused); });
}

void CRMStateListenerService::RegisterSourceType(const std::string& sourceType, Engine::Callback<void()> completer) {
    if (std::ranges::count(_source, sourceType, &ServiceState::sourceType)) return;
    _source.push_back({sourceType, std::move(completer)});
}

void CRMStateListenerService::UnregisterSourceType(const std::string& sourceType) {
    std::erase_if(_source, [&](const ServiceState& source) { return source.sourceType == sourceType; });
}

void CRMStateListenerService::Enable(const std::string& sourceType, bool isEnabled) {
    const auto source = std::ranges::find(_source, sourceType, &ServiceState::sourceType);
    if (source != _source.end()) source->isEnabled = isEnabled;
}

void CRMStateListenerService::OnAwayChanged(bool isAway) {
    const bool isBack = std::exchange(_isAway, isAway) && !isAway;
    if (!isBack || _isClaiming || _source.empty() || !std::ranges::all_of(_source, &ServiceState::isEnabled)) return;
    _isClaiming = true;
    std::vector<std::string> sourceTypes;
    for (const ServiceState& source : _source) sourceTypes.push_back(source.sourceType);
    const auto complete = [this] { Complete(); };
    try {
        ServiceUtils::LoadDependency<CRMService, CRMService>().RedeemGift(complete, complete, sourceTypes);
    } catch (const std::exception& exception) {
        Log().Error("Gifts cannot be claimed.", exception);
        Complete();
    }
}

void CRMStateListenerService::Complete() {
    _isClaiming = false;
    for (const ServiceState& source : std::vector(_source)) {
        source.completer();
    }
}

}  // namespace ZazaVediv::Framework
