#include <algorithm>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/NotedTime.h"
#include "Engine/Core/Text.h"
#include "Framework/Core/Network/UnifiedRest/URApiUtils.h"
#include "Framework/Services/Compliance/ComplianceService.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Framework/Services/PublicApi/IQApiService.h"
#include "Framework/Services/PublicApi/QApiRecords.h"
#include "Framework/Services/User/IUserService.h"

// The part of the privacy service that keeps children out where the law wants it: in the United Kingdom.

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;

static bool IsHardAge(std::string_view ageOption) { return std::ranges::count(AgeGate::HardAgeOptions, ageOption) > 0; }

bool ComplianceService::IsAgeGateApplies() const {
    return _isAgeGateAppliesInCurrentSession.value_or(_persistence->GetBool(Persistency::IsSubjectToAgeGate));
}

bool ComplianceService::IsSubjectToHardAgeGate() const { return IsHardAge(_persistence->GetString(Persistency::Age)); }

void ComplianceService::CheckIfAgeGateApplies(std::function<void(bool)> onComplete) {
    // What was true at an earlier start stands until somebody knows better. Without one, nobody is asked.
    const auto fallBack = [this, onComplete] {
        const bool isKnown = _persistence->HasKey(Persistency::IsSubjectToAgeGate);
        Log().Warn("Failed Age Gate Location API.{0}", isKnown ? " Using local cache value" : "");
        onComplete(_persistence->GetBool(Persistency::IsSubjectToAgeGate));
    };
    if (!_reports->IsServerReachable()) return fallBack();
    const auto onSuccess = [=, this](const QGetLocationResponse& response) {
        const std::string country = Engine::Text::Lower(Engine::Text::Trim(response.countryCode));
        if (country.empty()) return fallBack();
        const bool applies = std::ranges::count(AgeGate::CountryCodes, country) > 0;
        _isAgeGateAppliesInCurrentSession = applies;
        _persistence->SetBool(Persistency::IsSubjectToAgeGate, applies, true);
        _persistence->SetString(Persistency::AgeCountry, country, true);
        onComplete(applies);
    };
    const auto onError = [=, this](const URApiError& error) {
        Log().Warn("API Error: {0} {1}", Engine::EnumName(error.errorType), error.errorMessage);
        fallBack();
    };
    _qApi->GetLocation(onSuccess, onError);
}

bool ComplianceService::IsAgeOpen() const {
    return !_persistence->HasKey(Persistency::Age) || IsSubjectToHardAgeGate();
}

// His age comes right after what he is reading now, and before his consent.
void ComplianceService::AskForAge(bool applies) {
    if (!applies || !IsAgeOpen()) InvokeAgeGateVerified();
    else _dialogs->Promote(IsSubjectToHardAgeGate() ? HardAge() : AgeCollection());
    if (!std::exchange(_isHeldBack, false)) return _dialogs->Continue();
    AskForConsent();
    if (_dialogs->CurrentDialogType() == DialogType::None) _dialogs->HideLoading();  // he has been waiting
}

DialogRequest ComplianceService::AgeCollection() const {
    return {DialogType::AgeGateAgeCollection, {.ageOptions = {AgeGate::Options.begin(), AgeGate::Options.end()}}};
}

DialogRequest ComplianceService::HardAge() const {
    int64_t entry = _persistence->GetLong(Persistency::AgeEntryUtcDate);
    if (Engine::MendIfAhead(entry)) _persistence->SetLong(Persistency::AgeEntryUtcDate, entry, true);
    const int64_t timeLeft = entry + AgeGate::CoolDownPeriod - Engine::DateTime::UtcNow().UnixSeconds();
    return {DialogType::AgeGateHardAge, {.ageUser = _user->GetUserId(), .ageCooldownPeriodTimeLeft = timeLeft}};
}

void ComplianceService::SubscribeToAgeDialogs() {
    _dialogs->OnAgeSelected
        .Subscribe(this,
                   [this](const std::string& age) { SendAgeGateEvent("age_verification_required", "enter_age", age); })
        .Keep();
    _dialogs->OnAgeCollectionResult.Subscribe(this, [this](const std::string& age) { OnAgeCollectionResult(age); })
        .Keep();
    const auto onUpdateAgeRequest = [this] {
        SendAgeGateEvent("hard_age_gate", "update_age");
        _dialogs->Promote(AgeCollection());
    };
    _dialogs->OnUpdateAgeRequest.Subscribe(this, onUpdateAgeRequest).Keep();
    _dialogs->OnHardAgeExpired.Subscribe(this, [this] { SendAgeGateEvent("age_gate_expired", "visible"); }).Keep();
}

void ComplianceService::OnAgeCollectionResult(const std::string& ageOption) {
    SendAgeGateEvent("age_verification_required", "continue", ageOption);
    _persistence->SetString(Persistency::Age, ageOption, true);
    _persistence->SetLong(Persistency::AgeEntryUtcDate, Engine::DateTime::UtcNow().UnixSeconds(), true);
    _reports->Reset(Persistency::AgeSynced);
    _reports->EnsureTermsOfServiceSynced([this](bool succeeded) {
        if (succeeded) _reports->SyncAgeGateIfNecessary();
    });
    if (IsHardAge(ageOption)) _dialogs->Promote(HardAge());
    else InvokeAgeGateVerified();
}

void ComplianceService::InvokeAgeGateVerified() {
    if (_isAgeGateVerified) return;
    _isAgeGateVerified = true;
    OnAgeGateVerified.Raise();
}

}  // namespace ZazaVediv::Framework
