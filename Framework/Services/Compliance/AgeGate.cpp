/*
 * Finds out whether the player must tell his age, and raises the verified event when nothing
 * stands in his way. Ask looks up his country, then verifies him or promotes a dialog. His answer
 * comes back through the dialogs' event, is stored and reported, and leads to verification or to
 * the hard gate. Country and answer are kept in the persistence, so a later start can fall back on
 * them when the lookup fails.
 */
#include "Framework/Services/Compliance/AgeGate.h"

#include <algorithm>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/NotedTime.h"
#include "Engine/Core/Text.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Services/PublicApi/QApiRecords.h"

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;

AgeGate::AgeGate(const ComplianceTools& tools, IUserService& user, IQApiService& qApi, Engine::Event<>& onVerified)
    : _tools(tools), _user(user), _qApi(qApi), _onVerified(onVerified) {
    const auto onUpdateAgeRequest = [this] {
        _tools.analytics.SendAgeGateEvent("hard_age_gate", "update_age");
        _tools.dialogs->Promote(AgeCollection());
    };
    _tools.dialogs->OnUpdateAgeRequest.Subscribe(this, onUpdateAgeRequest).Keep();
    _tools.dialogs->OnAgeCollectionResult.Subscribe(this, [this](auto& age) { OnAgeCollectionResult(age); }).Keep();
}

bool AgeGate::IsAgeGateApplies() const {
    // A lookup that succeeded in this session wins; until then the stored result serves.
    return _isAgeGateAppliesInCurrentSession.value_or(_tools.persistence.GetBool(Persistency::IsSubjectToAgeGate));
}

bool AgeGate::IsSubjectToHardAgeGate() const {
    return std::ranges::count(HardAgeOptions, _tools.persistence.GetString(Persistency::Age)) > 0;
}

// A stored "13-17" still counts as open, so that player meets the gate again at the next Ask,
// while "18-34" closes the question.
bool AgeGate::IsAgeOpen() const { return !_tools.persistence.HasKey(Persistency::Age) || IsSubjectToHardAgeGate(); }

bool AgeGate::MayStopPlayer() const {
    const bool isPlaceKnown = _tools.persistence.HasKey(Persistency::IsSubjectToAgeGate);
    // An unknown place counts as one where he may be stopped.
    return IsAgeOpen() && (!isPlaceKnown || _tools.persistence.GetBool(Persistency::IsSubjectToAgeGate));
}

void AgeGate::Ask(Engine::Callback<void()> onComplete) {
    CheckIfAgeGateApplies([=, this](bool applies) {
        if (!applies || !IsAgeOpen()) InvokeAgeGateVerified();
        else _tools.dialogs->Promote(IsSubjectToHardAgeGate() ? HardAge() : AgeCollection());
        // Runs once the dialog is promoted or the player verified; it does not wait for his
        // answer.
        onComplete();
    });
}

void AgeGate::CheckIfAgeGateApplies(Engine::Callback<void(bool)> onComplete) {
    // With that server left out, the known result is used and no lookup is made.
    if (Servers::Get().publicApi.IsLeftOut()) return onComplete(IsAgeGateApplies());
    // What was true at an earlier start stands until somebody knows better. Without one, nobody is asked.
    const auto fallBack = [this, onComplete] {
        const bool isKnown = _tools.persistence.HasKey(Persistency::IsSubjectToAgeGate);
        Log().Warn("Failed Age Gate Location API.{0}", isKnown ? " Using local cache value" : "");
        if (!isKnown) Log().Error("Cannot get Age Gate status from online. Game initialization resumes...");
        onComplete(_tools.persistence.GetBool(Persistency::IsSubjectToAgeGate));
    };
    if (!_tools.reports.IsServerReachable()) {
        Log().Warn("Internet is not reachable.");
        return fallBack();
    }
    const auto onSuccess = [=, this](const QGetLocationResponse& response) {
        // Trimmed and lowered to match the list: " GB" becomes "gb". A reply without a country is
        // treated like a failed one.
        const std::string country = Engine::Text::Lower(Engine::Text::Trim(response.countryCode));
        if (country.empty()) return fallBack();
        const bool applies = std::ranges::count(CountryCodes, country) > 0;
        _isAgeGateAppliesInCurrentSession = applies;
        _tools.persistence.SetBool(Persistency::IsSubjectToAgeGate, applies, true);
        _tools.persistence.SetString(Persistency::AgeCountry, country, true);
        onComplete(applies);
    };
    const auto onError = [=](const URApiError& error) {
        Log().Warn("API Error: {0} {1}", Engine::EnumName(error.errorType), error.errorMessage);
        fallBack();
    };
    _qApi.GetLocation(onSuccess, onError);
}

DialogRequest AgeGate::AgeCollection() const {
    return {DialogType::AgeGateAgeCollection, {.ageOptions = {Options.begin(), Options.end()}}};
}

DialogRequest AgeGate::HardAge() const {
    int64_t entry = _tools.persistence.GetLong(Persistency::AgeEntryUtcDate);
    // An entry ahead of the clock would make the wait longer than the cool-down period, so the
    // mended time is stored too.
    if (Engine::MendIfAhead(entry)) _tools.persistence.SetLong(Persistency::AgeEntryUtcDate, entry, true);
    // An answer given at 1000000 and looked at when the clock says 1050000 leaves 1000000 + 86400
    // - 1050000 = 36400 seconds. The result is zero or less once the period is over.
    const int64_t timeLeft = entry + CoolDownPeriod - Engine::DateTime::UtcNow().UnixSeconds();
    return {DialogType::AgeGateHardAge, {.ageUser = _user.GetUserId(), .ageCooldownPeriodTimeLeft = timeLeft}};
}

void AgeGate::OnAgeCollectionResult(const std::string& ageOption) {
    _tools.analytics.SendAgeGateEvent("age_verification_required", "continue", ageOption);
    _tools.persistence.SetString(Persistency::Age, ageOption, true);
    _tools.persistence.SetLong(Persistency::AgeEntryUtcDate, Engine::DateTime::UtcNow().UnixSeconds(), true);
    // Without this, SyncAgeGateIfNecessary would take a corrected answer for one already reported.
    _tools.reports.Reset(Persistency::AgeSynced);
    // The age is sent after the terms have reached the server. If they fail, its mark stays
    // cleared and a later sync can send it.
    _tools.reports.EnsureTermsOfServiceSynced([this](bool succeeded) {
        if (succeeded) _tools.reports.SyncAgeGateIfNecessary();
    });
    if (IsSubjectToHardAgeGate()) _tools.dialogs->Promote(HardAge());
    else InvokeAgeGateVerified();
}

void AgeGate::InvokeAgeGateVerified() {
    // Ask and a corrected answer can both lead here; listeners hear of it once.
    if (_isAgeGateVerified) return;
    _isAgeGateVerified = true;
    _onVerified.Raise();
}

}  // namespace ZazaVediv::Framework
