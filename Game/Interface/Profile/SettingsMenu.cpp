/*
 * Connects its buttons once, at the start. Music and sound go to the shared toggle, while the
 * other buttons go through Report, which plays an effect and sends the button's name to the
 * analytics.
 */
#include "Game/Interface/Profile/SettingsMenu.h"

#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/SettingsType.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"

namespace ZazaVediv::Plonko {

static void Report(std::string_view type) {
    GameServices::GetAudioService().PlayEffect("play");
    AnalyticsUtils::SendUIEvent(type, "settings_menu");
}

void SettingsMenu::OnStart() {
    OnTap(*this, {SettingsCloseButton}, &SettingsMenu::Close);
    OnTap(*this, {MusicButton}, [] { ToggleSettingsBool(SettingsType::MUSIC); });
    OnTap(*this, {SoundButton}, [] { ToggleSettingsBool(SettingsType::SFX); });
    OnTap(*this, {AboutButton}, [] { Report("about"); });
    OnTap(*this, {RestorePurchaseButton}, [] { Report("restore_purchase"); });
}

void SettingsMenu::Close() {
    Report("close");
    // Asks for the main screen by its type instead of popping, so closing does not depend on what
    // lay below.
    Manager().PresentMenu(MenuSystem::MenuType::Main);
}

}  // namespace ZazaVediv::Plonko
