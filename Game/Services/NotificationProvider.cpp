/*
 * Keeps reminders scheduled for the time when the game is closed, together with the player's wish
 * and the system's permission that govern them. Init reads both from the stored data and listens
 * for a pause or a lost focus; either leads through OnLeave to SetNotifications, which hands each
 * text to Send. Send schedules it and gives back the due time, which stays in _timestamps until
 * Destroy stores it. SetEnabled and AskForPermission change the two flags and raise OnChange.
 */
#include "Game/Services/NotificationProvider.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Ref.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Platform/Notifications.h"
#include "Engine/Platform/Product.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/LifeCycle/SceneAttachment.h"
#include "Game/Services/ChestService.h"

namespace ZazaVediv::Plonko {

using Engine::Log;
using Engine::Notifications;
using Engine::TimeSpan;

namespace {

constexpr const char* kEnabledKey = "NOTIFICATIONS_ENABLED";
constexpr const char* kRefusedKey = "ANDROID_PERMISSION_DENIED_AND_DO_NOT_ASK_AGAIN";
constexpr int kChestId = 10, kDailyChallengeId = 100;

// Each has three texts.
constexpr struct {
    // The ids must differ from one another and from kChestId and kDailyChallengeId. A row's index
    // is also its place in _timestamps, so a fourth row needs a fourth place there.
    int id;
    int days;
    const char* timestampKey;
    const char* terms;
} kReminders[] = {
    {1, 1, "n_day1timestamp", "key_NotificationDayOne_"},
    {3, 3, "n_day3timestamp", "key_NotificationDayThree_"},
    {7, 7, "n_day7timestamp", "key_NotificationDaySeven_"},
};

}  // namespace

void NotificationProvider::Init() {
    Notifications::areWanted = _isEnabled = _db->GetBool(kEnabledKey, true);
    // A plain denial is not stored, so the next start takes the permission as given until the
    // system is asked again.
    _isPermitted = !_db->GetBool(kRefusedKey);
    for (size_t i = 0; i < std::size(kReminders); ++i) _timestamps[i] = _db->GetLong(kReminders[i].timestampKey);
    Notifications::ClearAll();
    _pausing = Framework::SceneAttachment::AddPauseListener(this, [this](bool paused) {
        if (paused) OnLeave();
    });
    // On a desktop most players do not minimise a window but go on in another one.
    _leaving = Framework::AppLifeCycleManager::OnLooseFocus.Subscribe(this, [this] { OnLeave(); });
}

void NotificationProvider::OnLeave() {
    if (_isEnabled) SetNotifications();
}

void NotificationProvider::SetNotifications() {
    Log::Plain("[NotificationProvider] Notifications are set");
    Notifications::Cancel(kChestId);  // that of an earlier time may have been opened since
    for (size_t i = 0; i < std::size(kReminders); ++i) {
        const auto& reminder = kReminders[i];
        // Draws 1, 2 or 3, which gives for example key_NotificationDayOne_2.
        const std::string term = reminder.terms + std::to_string(Engine::Random::Looks().Int(1, 4));
        _timestamps[i] = Send(reminder.id, Engine::Localisation::Get(term), TimeSpan::Days(reminder.days));
    }
    const ChestService& chests = ChestService::Instance();
    if (chests.GetChestStatus() != ChestStatus::UNLOCKING) return;
    _timestamps[0] = Send(kChestId, Engine::Localisation::Get("key_NotificationChestReady"),
                          TimeSpan::Seconds(chests.SecondsLeft()));
}

int64_t NotificationProvider::Send(int id, const std::string& text, TimeSpan delay) {
    const std::string& title = Engine::Product::Instance().name;
    Notifications::Schedule({.id = id, .title = title, .text = text, .icon = "Icons/ic_launcher"}, delay);
    return (Engine::DateTime::UtcNow() + delay).UnixSeconds();
}

void NotificationProvider::SetDailyLevelNotifications(double minutes) {
    const TimeSpan delay = TimeSpan::Minutes(minutes);
    Log::Plain("Notif time{0}", (Engine::DateTime::Now() + delay).Format("MM/dd/yyyy HH:mm:ss"));
    Send(kDailyChallengeId, "New Levels are available", delay);
}

void NotificationProvider::SetEnabled(bool enabled) {
    Log::Plain("{0} {1}", enabled, _isEnabled);
    // Stands before the return below: reminders are enabled by default, so a player without the
    // permission would otherwise not be asked when switching them on.
    if (enabled && !_isPermitted) AskForPermission(true);
    if (enabled == _isEnabled) return;
    Log::Plain("[NotificationProvider] {0} notifications!", enabled ? "Enabling" : "Disabling");
    Notifications::areWanted = _isEnabled = enabled;
    _db->SetBool(kEnabledKey, enabled, true);
    if (!enabled) Notifications::CancelAll();
    OnChange.Raise();
}

void NotificationProvider::AskForPermission(bool byPlayer) {
    if (_db->GetBool(kRefusedKey)) return;
    Notifications::AskForPermission([self = Engine::Ref(*this), byPlayer](Notifications::Permission answer) {
        using enum Notifications::Permission;
        // The answer may come after the provider is gone.
        if (!self) return;
        if (answer == DeniedForGood) self->_db->SetBool(kRefusedKey, true, true);
        self->_isPermitted = answer == Granted;
        self->OnChange.Raise();
        if (byPlayer && !self->_isPermitted) self->OnRefuse.Raise();
    });
}

void NotificationProvider::Destroy() {
    // Left first, so that a pause or a lost focus cannot schedule once more during the shutdown.
    // SetNotifications still needs ChestService, and must run before the loop, which stores the
    // times it has set.
    _pausing.Leave();
    _leaving.Leave();
    SetNotifications();
    for (size_t i = 0; i < std::size(kReminders); ++i) {
        _db->SetLong(kReminders[i].timestampKey, _timestamps[i], i + 1 == std::size(kReminders));
    }
}

}  // namespace ZazaVediv::Plonko
