/*
 * Turns what happens in the privacy dialogs into analytics events, in one funnel for consent and
 * privacy and another for the age gate. The constructor subscribes to the dialogs, and its
 * handlers translate each event into a screen or type name and a step. Other classes call the two
 * Send methods directly for answers. Both end in Track, which finds the analytics service at that
 * moment.
 */
#include "Framework/Services/Compliance/ComplianceAnalytics.h"

#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Framework/Services/Compliance/Dialogs/HardAgeDialog.h"

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;

ComplianceAnalytics::ComplianceAnalytics(const IPersistencyService& persistence, ComplianceDialogController& dialogs)
    : _persistence(persistence) {
    // The dialog is asked at the time of the event, so the same tap is reported under
    // "hard_age_gate" before the wait is over and under "age_gate_expired" after it. The cast
    // throws if another kind of dialog is registered for this type.
    const auto sendHardAgeEvent = [this, &dialogs](const char* type) {
        const auto& dialog = dynamic_cast<HardAgeDialog&>(dialogs.GetDialog(DialogType::AgeGateHardAge));
        SendAgeGateEvent(dialog.IsExpired() ? "age_gate_expired" : "hard_age_gate", type);
    };
    // Captures the helper above by value, because handlers outlive the constructor in which it is
    // a local.
    const auto onShow = [=, this](DialogType type) {
        constexpr std::pair<DialogType, const char*> kNames[] = {
            {DialogType::Notice, "tos_notice"},
            {DialogType::CCPAConsent, "ccpa_consent_notice"},
            {DialogType::CCPAConsentConfirmation, "ccpa_consent_confirmation"},
            {DialogType::GDPRConsent, "consent_notice"},
            {DialogType::PrivacySettings, "privacy_settings"},
            {DialogType::ShowMyData, "show_my_data"},
            {DialogType::DeleteMyData, "delete_my_data"},
        };
        // A type that is neither in the table nor one of the two age dialogs is shown without an
        // event.
        for (const auto& [shown, name] : kNames) {
            if (shown == type) SendGdprEvent(name, "visible");
        }
        if (type == DialogType::AgeGateAgeCollection) SendAgeGateEvent("age_verification_required", "visible");
        if (type == DialogType::AgeGateHardAge) sendHardAgeEvent("visible");
    };
    const auto onHide = [this](DialogType type, bool closeAction) {
        // Hiding for another reason than the close action is not reported.
        if (closeAction && type == DialogType::PrivacySettings) SendGdprEvent("privacy_settings", "close");
    };
    const auto onAgeSelected = [this](const std::string& age) {
        SendAgeGateEvent("age_verification_required", "enter_age", age);
    };
    dialogs.OnShow.Subscribe(this, onShow).Keep();
    dialogs.OnHide.Subscribe(this, onHide).Keep();
    dialogs.OnAgeSelected.Subscribe(this, onAgeSelected).Keep();
    dialogs.OnHardAgeExpired.Subscribe(this, [this] { SendAgeGateEvent("age_gate_expired", "visible"); }).Keep();
    dialogs.OnTermsOfServiceOpenRequest.Subscribe(this, [this] { SendGdprEvent("tos_notice", "terms_of_services"); })
        .Keep();
    dialogs.OnCustomerSupportOpenRequest.Subscribe(this, [=] { sendHardAgeEvent("click_contact_tarvo_cs"); }).Keep();
    dialogs.OnDeleteDataRequestWithDialogType
        .Subscribe(this, [=](DialogType) { sendHardAgeEvent("click_delete_this_account"); })
        .Keep();
}

void ComplianceAnalytics::SendGdprEvent(const char* type, const char* step, const std::string& legalVersion) const {
    EventData data = {{"type", type}, {"step", step}, {"sdk_version", SdkVersion}};
    // The field is left out when there is no version, instead of being sent empty.
    if (!legalVersion.empty()) data.emplace_back("legal_version", legalVersion);
    Track("gdpr_funnel", data);
}

void ComplianceAnalytics::SendAgeGateEvent(const char* screen, const char* type, const std::string& ageInput) const {
    EventData data = {{"screen", screen}, {"type", type}};
    // A caller has to pass an age that is not stored yet: OnAgeCollectionResult reports the answer
    // before it saves it, and the stored value would still be the previous one.
    const std::string age = ageInput.empty() ? _persistence.GetString(Persistency::Age) : ageInput;
    if (!age.empty()) data.emplace_back("age_input", age);
    Track("uk_aadc_funnel", data);
}

// No dependency: the player has to be asked whether or not anybody counts it.
void ComplianceAnalytics::Track(const char* name, const EventData& data) const {
    const ServiceLocator& locator = ServiceLocator::Instance();
    if (locator.HasService<IAnalyticsService>()) locator.GetService<IAnalyticsService>().TrackEvent(name, data);
    else Log().Fatal("Service dependency did not work");
}

}  // namespace ZazaVediv::Framework
