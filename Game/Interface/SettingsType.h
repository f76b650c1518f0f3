#pragma once

namespace ZazaVediv::Plonko {

enum class SettingsType { SFX, MUSIC, ADS_ENABLED, NOTIFICATIONS_ENABLED };

// The player switches sound effects, music or reminders on or off. The others have no switch.
void ToggleSettingsBool(SettingsType type);

}  // namespace ZazaVediv::Plonko
