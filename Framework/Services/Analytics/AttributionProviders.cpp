/*
 * Decides which attribution provider an installation keeps and which kind of adapter stands for
 * it. Choose compares the dates of the requested and the stored provider, while
 * ChooseAttributionAdapter goes by run mode, platform and consent.
 */
#include "Framework/Services/Analytics/AttributionProviders.h"

#include <algorithm>

#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

const std::vector<AttributionProvider>& AttributionProvider::All() {
    static const std::vector<AttributionProvider> all = {
        {"AppsFlyer", Engine::DateTime({2021, 8, 1}, Engine::DateTime::Kind::Utc)}};
    return all;
}

std::string AttributionProvider::Choose(const std::string& requested, const std::string& stored, bool isOlderForced,
                                        const std::vector<AttributionProvider>& all) {
    // The list must not be empty, because an unknown id falls back to its first entry.
    const auto find = [&](const std::string& id) -> const AttributionProvider& {
        const auto found = std::ranges::find(all, id, &AttributionProvider::id);
        return found == all.end() ? all.front() : *found;
    };
    const AttributionProvider& wanted = find(requested);
    // With nothing stored, both are the same provider and the next line returns it.
    const AttributionProvider& former = stored.empty() ? wanted : find(stored);
    if (wanted.id == former.id) return wanted.id;

    const Logger& log = Logger::Of<AttributionProvider>();
    // With A since 2021 and B since 2023, stored A and requested B gives B. Stored B and requested
    // A stays B, unless force is set.
    if (wanted.since > former.since) {
        log.Warn("Switching to a newer version of Tracking Attribution Provider from '{0}' to '{1}'", former.id,
                 wanted.id);
        return wanted.id;
    }
    if (isOlderForced && wanted.since < former.since) {
        log.Warn("Forced to use an older version of Tracking Attribution Provider '{0}' over '{1}'.", wanted.id,
                 former.id);
        return wanted.id;
    }
    log.Error(
        "Switching back to an older version of Tracking Attribution Provider as in this case '{0}' over '{1}', cannot "
        "be allowed. Use context to force it, if you really need that.",
        wanted.id, former.id);
    return former.id;
}

AttributionAdapterKind ChooseAttributionAdapter(ATTAttributionAdapterRunMode mode, Platform platform,
                                                bool isTrackingAuthorized) {
    using enum AttributionAdapterKind;
    if (mode == ATTAttributionAdapterRunMode::Normal) return Partner;
    if (platform == Platform::Editor) return Mock;
    if (platform != Platform::Ios) return Partner;
    // On iOS, Off with consent gives Partner and without it None; RunOffline and RunDisabled give
    // None either way.
    return mode == ATTAttributionAdapterRunMode::Off && isTrackingAuthorized ? Partner : None;
}

}  // namespace ZazaVediv::Framework
