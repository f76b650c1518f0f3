#pragma once

namespace ZazaVediv::Plonko {

enum class SettingsType { SFX, MUSIC, ADS_ENABLED, NOTIFICATIONS_ENABLED };

// The player switches sound effects or music on or off. The others have no switch.
void ToggleSettingsBool(SettingsType type);

}  // namespace ZazaVediv::Plonko
