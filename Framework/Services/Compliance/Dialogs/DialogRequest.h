#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Framework/Services/Privacy/IComplianceService.h"

namespace ZazaVediv::Framework {

class ComplianceDialogController;

// Every dialog about privacy. Its layout is the file of that name in Assets/Screens/Privacy.
enum class DialogType {
    None,
    Notice,
    CCPAConsent,
    CCPAConsentConfirmation,
    GDPRConsent,
    PrivacySettings,
    ShowMyData,
    Confirmation,
    Success,
    DeleteMyData,
    DeleteMyDataConfirmation,
    DeletedData,
    Error,
    AgeGateAgeCollection,
    AgeGateHardAge,
    PolicyChangeTest,
    PolicyChange
};

// What a dialog has to know. Each looks at its own fields only.
struct DialogOptions {
    // The terms
    bool existingPlayerFirstTimeAfterTarvo = false;
    bool isLegalAmendedSinceClientAccepts = false;
    // Consents, and the settings that lead to them
    bool showWithAllowDeny = false;  // as a first question, not as a switch
    bool skipCcpaConsent = false;
    bool skipGdprConsent = false;
    ConsentStatus gdprConsentStatus = ConsentStatus::NoResponse;
    ConsentStatus ccpaConsentStatus = ConsentStatus::NoResponse;
    // The player's data
    std::string confirmationEmail;  // where a code was sent to
    bool showEnterEmailError = false;
    bool connectionError = false;
    std::string folderWithRest;  // of what could not be deleted
    // The player's age
    std::vector<std::string> ageOptions;  // none: those of the last time
    std::string ageOptionSelected;        // one of them, or none
    std::string ageUser;
    int64_t ageCooldownPeriodTimeLeft = 0;  // in seconds
    // New terms: the phrases that tell of them
    std::string header, subHeader, linkText;
    std::vector<std::string> body;
};

struct DialogRequest {
    DialogType type = DialogType::None;
    DialogOptions options;
    std::optional<DialogType> owner;   // who sent the player here, and may have him back
    Engine::Callback<void()> onShown;  // what it puts into the queue comes right after this dialog
    // Called when it is its turn, in the place of showing a dialog.
    std::function<void(ComplianceDialogController&)> callback;
};

}  // namespace ZazaVediv::Framework
