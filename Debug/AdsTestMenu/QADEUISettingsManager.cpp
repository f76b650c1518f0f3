/*
 * Turns a table of preference keys into options that testers can change, and carries the stored
 * values to the menu and the ads engine. Options builds the list once; its entries read the
 * current value when asked and write a new one at once. The place of banners lives only in a
 * static member, so it does not outlast the program. Load copies stored switches into the flags in
 * Commons, and SetSettingsFromPrefs hands the rest of what it knows to QADEManager.
 */
#include "Debug/AdsTestMenu/QADEUISettingsManager.h"

#include "Ads/Engine/QADEManager.h"
#include "Debug/AdsTestMenu/Commons.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Engine/Platform/PreferenceStore.h"

namespace Tarvo::Ads::DebugMenu {
namespace {

using Engine::EnumName, Engine::PreferenceStore;
using ZazaVediv::Plonko::Debug::DebugOption;
using ClientOption = QADEManager::ClientOption;

const std::string kEnvironment = "QADE.EnvironmentDropDownValue", kMediator = "QADE.Mediator";

// An on/off setting: where it is stored, what the menu calls it, what counts while nothing is
// stored, and a flag in memory that has to change with it, or null if there is none.
struct Switch {
    const char* key;
    const char* name;
    bool isOnAtFirst;
    bool* follower;  // in the menu
};
constexpr const char* kSdkEnabled = "QADE.QadeSDKEnabled";
// The order here is the order in the menu, after the three choices. Options keep references to
// these entries, so the table has to live as long as the program.
constexpr Switch kSwitches[] = {
    {"QADE.DevelopmentModeEnabled", "Development mode", true, nullptr},
    {"QADE.ContinueLoadingI12", "Keep interstitials", true, nullptr},
    {"QADE.AutomatedInAppPurchaseTrackingEnabled", "Track purchases", false, nullptr},
    {"QADE.NetworksTestModeEnabled", "Networks in test mode", true, nullptr},
    {"QADE.AutomationDialogEnabled", "Dialogs for automation", true, &Commons::ShowAutomationDialog},
    {"QADE.UseSafeAreaOnlyForBannersEnabled", "Banners in safe area", true, &Commons::UseSafeAreaForBanners},
    {kSdkEnabled, "Start the SDK", true, nullptr},
};

// The bool serves as the default number, 1 or 0. Any stored number but 0 counts as on.
bool IsOn(const Switch& setting) { return PreferenceStore::Instance().GetInt(setting.key, setting.isOnAtFirst) != 0; }

// Saves with each change, so that a value chosen just before a restart, as SetMediator asks for,
// is found afterwards.
void Store(const std::string& key, PreferenceStore::Entry value) {
    PreferenceStore::Instance().Set(key, std::move(value));
    PreferenceStore::Instance().Save();
}

void Toast(const std::string& message) { Commons::ShowDebugUI(Commons::DebugUIType::Toast, message); }

// Exactly as it is written.
template <class Enum>
Enum Parse(const std::string& name) {
    // Turning the value back into its name rejects a text that differs from the enumerator's
    // spelling, even where the lookup would let it pass.
    const auto value = Engine::EnumFromName<Enum>(name);
    if (!value || EnumName(*value) != name) throw Engine::FormatError("\"" + name + "\" is no such value");
    return *value;
}

void SetEnvironment(const std::string& name) {
    Store(kEnvironment, name);
    // Without a running engine the name is only stored; SetSettingsFromPrefs applies it later.
    if (auto* manager = QADEManager::Instance()) manager->SetEnvironment(Parse<AdsRunner::QAPEnvironment>(name));
    Toast("Environment changed to " + name);
}

std::string Mediator() { return PreferenceStore::Instance().GetString(kMediator, "gam"); }

void SetMediator(const std::string& name) {
    // Choosing the current mediator again stores nothing and asks for no restart.
    if (name == Mediator()) return;
    Store(kMediator, name);
    if (auto* manager = QADEManager::Instance()) manager->SetDefaultMediator(Parse<AdsRunner::Mediator>(name));
    Toast("Mediator changed to " + name + ". Restart the app to use the new mediator.");
}

std::vector<DebugOption> AllOptions() {
    using enum DebugOption::Kind;
    std::vector<DebugOption> options = {
        {"Environment",
         Choice,
         [] { return PreferenceStore::Instance().GetString(kEnvironment, "production"); },
         SetEnvironment,
         {"staging", "production"}},
        {"Mediator", Choice, Mediator, SetMediator, {"gam", "helium", "admob"}},
        {"Place of banners",
         Choice,
         [] { return EnumName(QADEUISettingsManager::bannerPosition); },
         [](const std::string& name) { QADEUISettingsManager::bannerPosition = Parse<BannerPosition>(name); },
         {"BottomCenter", "TopCenter", "Centered"}}};
    for (const Switch& setting : kSwitches) {
        const auto write = [&setting](const std::string& value) {
            // Only the exact text "True" turns a switch on; any other text turns it off.
            const bool isOn = value == "True";
            if (setting.follower) *setting.follower = isOn;
            Store(setting.key, isOn ? 1 : 0);
        };
        options.push_back(
            {setting.name, Choice, [&setting] { return Engine::Text::Of(IsOn(setting)); }, write, {"False", "True"}});
    }
    return options;
}

}  // namespace

const std::vector<DebugOption>& QADEUISettingsManager::Options() {
    static const std::vector<DebugOption> options = AllOptions();
    return options;
}

// The default of 1 repeats isOnAtFirst in the table's entry for this key, so the two have to
// change together.
bool QADEUISettingsManager::isQadeSDKEnabled() { return PreferenceStore::Instance().GetInt(kSdkEnabled, 1) != 0; }

void QADEUISettingsManager::Load() {
    for (const Switch& setting : kSwitches) {
        if (setting.follower) *setting.follower = IsOn(setting);
    }
}

void QADEUISettingsManager::SetSettingsFromPrefs() {
    const PreferenceStore& store = PreferenceStore::Instance();
    QADEManager& manager = Engine::Need(QADEManager::Instance(), "the ads engine");
    // A key that was never stored is skipped, so the engine keeps its own value instead of getting
    // the menu's default.
    if (store.Has(kEnvironment)) {
        manager.SetEnvironment(Parse<AdsRunner::QAPEnvironment>(store.GetString(kEnvironment)));
    }
    if (store.Has(kMediator)) manager.SetDefaultMediator(Parse<AdsRunner::Mediator>(store.GetString(kMediator)));
    // This SDK has no word for the tracking of purchases, and its development mode is the program's own.
    for (const auto& [key, option] : {std::pair{"QADE.ContinueLoadingI12", ClientOption::ContinueLoadingI12Enabled},
                                      {"QADE.NetworksTestModeEnabled", ClientOption::NetworksTestModeEnabled}}) {
        if (store.Has(key)) manager.SetOption(option, store.GetInt(key) != 0);
    }
}

}  // namespace Tarvo::Ads::DebugMenu
