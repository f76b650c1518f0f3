#include "Framework/Services/Compliance/ComplianceService.h"

#include "Engine/Core/Application.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Services/Compliance/CompliancePages.h"
#include "Framework/Services/Compliance/Translator.h"

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;

void ComplianceService::Awake() {
    Translator::FollowGame();
    _dialogs = ComplianceDialogController::Create();
    _reports.emplace(*_persistence, *_user, *_coreCompliance);
    _analytics.emplace(*_persistence, *_dialogs);
    CompliancePages::FollowLinks(*_dialogs);

    const ComplianceTools tools{*_persistence, _dialogs, *_reports, *_analytics};
    _terms.emplace(tools);
    _ageGate.emplace(tools, *_user, *_qApi, OnAgeGateVerified);
    _consent.emplace(tools, *_instruments, OnGDPRConsentChanged, OnCCPAConsentChanged);
    _personalData.emplace(tools, *_ageGate, _onDeleteDataFromDevice);
    _policyChange.emplace(tools);
    const auto timeScale =
        Framework::Context::GetInstance().Read<float>(Section::Name, Section::KeyRollbackTimeScaleValue);
    if (!timeScale)
        Log().Warn("Context has not been initialised with rollback time scale value. It will be set to 1f.");
    _rollbackTimeScale = timeScale.value_or(1);
}

// Asks what follows from the stored answers, then lets the game begin. What the servers say about new terms and the
// player's country counts from the moment that it arrives: while he reads the first question, or over the game.
void ComplianceService::Start() {
    // Only a player who may have to pass the age gate waits for a server: until his country is known, or cannot be
    // found out.
    _isHeldBack = _ageGate->MayStopPlayer();
    _terms->Ask();
    if (!_isHeldBack) _consent->Ask();
    // Only after _terms->Ask(), which shows the terms again to players of whom no locale is stored.
    for (const char* key : {Persistency::OriginalLocale, Persistency::LastLocale}) {
        _persistence->SetString(key, ApplicationInfo::CurrentLocale());
    }
    _queueCompleted = _dialogs->OnQueueCompleted.Subscribe(
        this, [this] { _isHeldBack ? _dialogs->ShowLoading() : CompleteProcess(); });
    _dialogs->Dequeue();

    _terms->CheckLegalVersion();
    _ageGate->Ask([this] {
        if (!std::exchange(_isHeldBack, false)) return _dialogs->Continue();
        _consent->Ask();
        if (_dialogs->CurrentDialogType() == DialogType::None) _dialogs->HideLoading();  // he has been waiting
    });
}

// The player has answered everything. The game begins in the next frame, without waiting for the servers.
void ComplianceService::CompleteProcess() {
    _queueCompleted.Leave();
    SyncAll();
    _consent->AskAfterPauses();
    Engine::NextFrame([self = Engine::Ref(this)] {
        if (self) self->OnBootChecksCompleted.Raise({self->GetGDPRConsentStatus()});
    });
}

// The server refuses all reports until it knows that the player has accepted the terms.
void ComplianceService::SyncAll() {
    if (!_persistence->GetBool(Persistency::TermsOfServicesStatus)) return;
    _reports->EnsureTermsOfServiceSynced([this](bool succeeded) {
        if (!succeeded) return;
        _reports->SyncGDPRStatusIfNecessary();
        _reports->SyncCCPAStatusIfNecessary();
        _reports->SyncCCPAStatusWithAdjustIfNecessary();
        _terms->SyncLegalVersionOnce();
        _reports->SyncAgeGateIfNecessary();
    });
}

void ComplianceService::Destroy() {
    if (_dialogs) _dialogs->Object().Destroy();
}

}  // namespace ZazaVediv::Framework
