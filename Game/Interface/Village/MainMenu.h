#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "Game/Interface/Menu.h"
#include "Game/Interface/ToggleSprites.h"

namespace Engine {
class Button;
class Image;
}  // namespace Engine

namespace ZazaVediv::Plonko {

class LevelPopup;
class TutorialController;
enum class SettingsType;

// The village between the stages: from here the player goes to battle, to the commander's buildings, to the store and
// to the treasury, and changes the settings. It also runs the tutorials that are not about the battle.
class MainMenu : public MenuSystem::Menu {
  public:
    MainMenu();
    ~MainMenu() override;

    // Made when the screen is first shown; nullptr before.
    static std::unique_ptr<TutorialController> tutorialController;
    static bool IsTutorialRunning();

    void OnMenuWillAppear() override;
    void OnMenuWillDisappear() override;
    void OnMenuDidAppear() override;
    void OnMenuDidDisappear() override;
    bool HandleBackButton() override;
    // Closes the settings, or else sends the whole game to the background.
    void OnBackButtonClicked() override;

    FIELDS_AND_BASE(MainMenu, Menu, PlayButton, BarracksButton, StoreButton, ShinyStoreButton, GoldButton,
                    DiamondButton, WallButton, SettingsButton, MusicButton, SoundButton, ReminderButton, AboutButton,
                    SupportButton, PolicyButton, LanguageButton, MagicWellButton, MagicWellLockButton, TreasuryButton,
                    LimitedTimeOfferButton, HatSelectButton, RestorePurchaseButton, SettingsButtons, MagicWellBadge,
                    WallBadge, BarracksBadge, settingsContainer, settingsList, settingsImage, magicWellLock, levelPopup,
                    animatedSprites, limitedTimeOfferButtonContainer, SoundSprites, MusicSprites, ReminderSprites,
                    BackgroundSprites)

  protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

  private:
    using Button = Engine::Ref<Engine::Button>;
    using Object = Engine::Ref<Engine::SceneObject>;

    void ListenToButtons();
    void OnMenuButtonClicked(MenuSystem::MenuType screen, std::string_view eventType);
    void OnStoreButtonClicked(std::string_view eventType);
    void OnPlayButtonClicked();
    void StartStage();
    void OnMagicWellButtonClicked();
    void OnRestorePurchaseButtonClicked();

    static void TellTutorials();  // what the player can do here, and that he is here
    void SetButtonsActive(bool isActive);
    void UpdateUI();
    void ShowReminderSwitch();
    void ToggleStoreButton(bool isShiny);
    bool IsShinyButtonDue() const;
    void ToggleSettings(bool open);
    void Toggle(SettingsType type);
    void CheckForStarterPack();

    Button PlayButton, BarracksButton, StoreButton, ShinyStoreButton, GoldButton, DiamondButton, WallButton,
        SettingsButton, MusicButton, SoundButton, ReminderButton, AboutButton, SupportButton, PolicyButton,
        LanguageButton, MagicWellButton, MagicWellLockButton, TreasuryButton, LimitedTimeOfferButton, HatSelectButton,
        RestorePurchaseButton;
    std::vector<Object> SettingsButtons;  // in the settings' drawer, in the order in which they pop up
    Object MagicWellBadge, WallBadge, BarracksBadge;
    Object settingsContainer, settingsList, settingsImage;
    Object magicWellLock, animatedSprites, limitedTimeOfferButtonContainer;
    Engine::Ref<LevelPopup> levelPopup;
    ToggleSprites SoundSprites, MusicSprites, ReminderSprites, BackgroundSprites;

    bool _isActive = false;  // whether taps that lead to other screens count
    bool _isSettingsOn = false;
    float _timePassedForLimitedTimeOffer = 0;
    float _hideBannerTimer = 0;
};

}  // namespace ZazaVediv::Plonko
