/*
 * Flips one of the player's settings in the service that holds it, and reports the change for
 * sound and music. ADS_ENABLED matches no branch and changes nothing.
 */
#include "Game/Interface/SettingsType.h"

#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/INotification.h"
#include "Game/Player/AnalyticsUtils.h"

namespace ZazaVediv::Plonko {

void ToggleSettingsBool(SettingsType type) {
    IMusicAudio& audio = GameServices::GetAudioService();
    if (type == SettingsType::SFX) {
        audio.ToggleAudio();
        // Asked after the toggle, so the event names the new state: switching audible sound off
        // sends "sound_off".
        AnalyticsUtils::SendUIEvent(audio.IsMuted() ? "sound_off" : "sound_on", "settings_menu");
    } else if (type == SettingsType::MUSIC) {
        audio.ToggleMusic();
        AnalyticsUtils::SendUIEvent(audio.IsMusicMuted() ? "music_off" : "music_on", "settings_menu");
    } else if (type == SettingsType::NOTIFICATIONS_ENABLED) {
        INotification& notifications = GameServices::GetNotifications();
        notifications.SetEnabled(!notifications.IsEnabled());
    }
}

}  // namespace ZazaVediv::Plonko
