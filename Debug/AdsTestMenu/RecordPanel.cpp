/*
 * Shows names and values in two columns of text, and collects what to show from the SDK. The
 * static functions build the lines and Open displays them, so a panel shows the state at the time
 * the lines were made. LastImpression joins two sources: the details held by AdsRunner and the
 * revenue stored in the preferences for the same impression.
 */
#include "Debug/AdsTestMenu/RecordPanel.h"

#include <algorithm>
#include <cstdio>
#include <optional>

#include "Ads/Engine/AdsRunner.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Records/Json.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"

namespace Tarvo::Ads::DebugMenu {
namespace {

// Under the key is an object with one member, named by the impression.
std::optional<AdRevenueDetails> RetrieveRevenueData(const char* key, const std::string& impressionId) {
    // The text is JSON within JSON: the outer object maps an id to a string, and that string is
    // parsed again as the revenue. A missing key reads as an empty object, so it ends like a
    // different id or a broken text, with no revenue.
    try {
        const std::string stored = Engine::PreferenceStore::Instance().GetString(key, "{}");
        for (const auto& [id, revenue] : Engine::FromJson<Engine::OrderedMap<std::string>>(stored)) {
            if (id == impressionId) return Engine::FromJson<AdRevenueDetails>(revenue);
        }
    } catch (const Engine::FormatError&) {
        // Then nobody knows.
    }
    return std::nullopt;
}

// "1.234500E-004"
std::string Scientific(double number) {
    char text[32];
    std::snprintf(text, sizeof text, "%.6E", number);
    std::string written = text;
    // Skips the E and its sign to reach the exponent, which is filled up to three digits. In
    // "1.234500E-04" the E is at 8 and the digits start at 10, so two of the 12 characters are
    // left and one zero goes in.
    const size_t digits = written.find('E') + 2;
    if (written.size() - digits < 3) written.insert(digits, 3 - (written.size() - digits), '0');
    return written;
}

}  // namespace

void RecordPanel::OnCreate() {
    closeButton->OnClick.Subscribe(this, [this] { Object().SetActive(false); }).Keep();
}

void RecordPanel::Open(const std::string& i_title, const Lines& lines) {
    Object().SetActive(true);
    title->text = i_title;
    // Both labels grow by one line for each pair, which keeps a name level with its value.
    names->text = values->text = "";
    for (const auto& [name, value] : lines) {
        names->text += name + "\n";
        values->text += value + "\n";
    }
}

RecordPanel::Lines RecordPanel::LastImpression(bool isBanner) {
    const auto found =
        isBanner ? AdsRunner::GetLastBannerImpressionDetails() : AdsRunner::GetLastFullScreenImpressionDetails();
    // Before any impression a default record stands in, so the panel still has all its rows.
    const AdImpressionDetails ad = found.value_or(AdImpressionDetails{});
    const auto revenue = RetrieveRevenueData(
        isBanner ? AdImpressionData::kBannerRevenueKey : AdImpressionData::kFullScreenRevenueKey, ad.impressionId);
    return {{"Impression", ad.impressionId},
            {"Slot", ad.slotName},
            {"Type of slot", ad.slotType},
            {"Type of creative", ad.creativeType},
            {"Line item", ad.lineItemId},
            {"Creative", ad.creativeId},
            {"Provider", ad.providerId},
            {"Network", ad.network},
            {"Date of attempt", ad.attemptDate},
            {"Ad group", ad.adGroupId},
            {"Revenue", revenue ? Scientific(revenue->revenue) : ""},
            {"Currency", revenue ? revenue->currencyType : ""}};
}

RecordPanel::Lines RecordPanel::PrivacyPolicy() {
    const auto policy = AdsRunner::GetPrivacyPolicy();
    if (!policy) return {{"Known to the SDK", "nothing"}};
    using Engine::Text::Of;
    return {{"Subject to GDPR", Of(policy->isSubjectToGDPR)},
            {"GDPR consent", Of(policy->gdprConsent)},
            {"CCPA consent", Of(policy->ccpaConsent)}};
}

}  // namespace Tarvo::Ads::DebugMenu
