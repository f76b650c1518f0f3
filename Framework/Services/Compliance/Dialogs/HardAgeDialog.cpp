/*
 * Counts down the time until a player may correct his age, then swaps the counter for the update
 * button. RequestShow takes the seconds left from the options, OnFrame subtracts what the clock
 * has advanced since the last look, and ShowTimeLeft brings the widgets in line with the result.
 */
#include "Framework/Services/Compliance/Dialogs/HardAgeDialog.h"

#include <utility>

#include "Engine/Core/DateTime.h"
#include "Engine/Platform/Product.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"

namespace ZazaVediv::Framework {

void HardAgeDialog::OnCreate() {
    OnClick(hardAgeUpdateAgeButton, [this] { Controller().HideDialogWith(Controller().OnUpdateAgeRequest); });
}

bool HardAgeDialog::RequestShow(const DialogOptions& options) {
    _secondsLeft = options.ageCooldownPeriodTimeLeft;
    // With zero the button is there at once and OnHardAgeExpired is not raised.
    _isCounting = _secondsLeft != 0;
    _countedTo = Engine::DateTime::UtcNow().UnixSeconds();
    hardAgeBody->Show("AgeGate_HardAge_Body", Engine::Product::Instance().name);
    const std::string id = options.ageUser.empty() ? "N/A" : options.ageUser;
    hardAgeDeleteAccountAndInformal->Show("AgeGate_HardAge_DeleteAccountAndInformal", id);
    ShowTimeLeft();
    return CanvasAwareDialog::RequestShow(options);
}

void HardAgeDialog::OnFrame() {
    if (!_isCounting) return;
    if (_secondsLeft <= 0) {
        // Cleared before the event, so that a listener who asks IsExpired gets true, and the event
        // comes once per countdown.
        _isCounting = false;
        ShowTimeLeft();
        return Controller().OnHardAgeExpired.Raise();
    }
    // _countedTo moves even if the clock was set back. From 100 to 90 nothing is subtracted, and
    // at 91 one second is.
    const int64_t now = Engine::DateTime::UtcNow().UnixSeconds(), passed = now - std::exchange(_countedTo, now);
    if (passed <= 0) return;
    _secondsLeft -= passed;
    ShowTimeLeft();
}

void HardAgeDialog::ShowTimeLeft() {
    hardAgeCounter->Object().SetActive(_isCounting);
    hardAgeUpdateAgeButton->Object().SetActive(!_isCounting);
    hardAgeUpdateAgeInformal->Show(_isCounting ? "AgeGate_HardAge_UpdateCounterInformal"
                                               : "AgeGate_HardAge_UpdateAgeInformal");
    const auto digits = [](int64_t number) { return Engine::Text::Format("{0:00}", number); };
    const int64_t left = _secondsLeft > 0 ? _secondsLeft : 0;
    // 3725 seconds give "01", "02" and "05".
    hardAgeCounter->Show("AgeGate_HardAge_UpdateCounter", digits(left / 3600), digits(left % 3600 / 60),
                         digits(left % 60));
}

}  // namespace ZazaVediv::Framework
