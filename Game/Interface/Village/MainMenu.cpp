/*
 * Runs the village screen. OnStart wires the taps and subscriptions and makes the tutorial
 * controller; after that each visit goes through OnMenuWillAppear, which turns the buttons on, and
 * OnMenuDidAppear, which settles the store button, the level popup and the tutorials, until the
 * two disappearing methods undo it. UpdateUI redraws badges, switches and the well from the
 * player's data and the services, so whatever changes these has to call it afterwards. OnFrame
 * drives the tutorials and two timers, and _isActive decides whether a tap may still lead to a
 * battle or a building.
 */
#include "Game/Interface/Village/MainMenu.h"

#include "Engine/Core/Application.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include "Engine/Input/CanvasGroup.h"
#include "Engine/Input/Input.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/Privacy/IComplianceService.h"
#include "Framework/Services/StoreSystem/IStore.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/INotification.h"
#include "Game/Core/IReviewRequestService.h"
#include "Game/Core/Util.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/SettingsType.h"
#include "Game/Interface/Store/PurchaseInformationController.h"
#include "Game/Interface/Taps.h"
#include "Game/Interface/Village/LevelPopup.h"
#include "Game/Main.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsUpgrades.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Player/UnitUtils.h"
#include "Game/Services/OfferProvider.h"
#include "Game/Tutorials/TutorialController.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

using Engine::Tween;
using MenuSystem::MenuType;

namespace {

constexpr const char* kCanShowShinyButton = "can_show_shiny_button";
constexpr const char* kShinyButtonShown = "shiny_button_shown";
constexpr int kMostShinyButtons = 3;
// The drawer of the settings; it opens as far as its buttons reach.
constexpr float kClosedHeight = 165;
// Shared by the buttons' stagger, the drawer's resizing and the turning of its image, so a change
// here keeps the three in step.
constexpr float kDrawerSeconds = 0.2f;

void ReportTap(std::string_view type) { AnalyticsUtils::SendUIEvent(type, "main_menu"); }
void ReportSettingsTap(std::string_view type) { AnalyticsUtils::SendUIEvent(type, "settings_menu"); }
void HideBanner() { GameServices::GetAdManager().HideBanner(); }
bool IsAvailable(UpgradeInfo info) { return info == UpgradeInfo::AVAILABLE; }

}  // namespace

std::unique_ptr<TutorialController> MainMenu::tutorialController;

MainMenu::MainMenu() = default;
MainMenu::~MainMenu() = default;

// Without a controller the answer is false, so other screens may ask before this one has started.
// The unit rows refuse a sale by it, and the magic well holds back its hero popup.
bool MainMenu::IsTutorialRunning() { return tutorialController && tutorialController->IsRunning(); }

void MainMenu::OnCreate() {
    Group()->blocksInput = true;
    // The buttons stay dead until OnMenuWillAppear turns them on.
    SetButtonsActive(false);
}

void MainMenu::ListenToButtons() {
    const auto tap = [this](const Button& button, auto action) { OnTap(*this, {button}, action); };
    tap(PlayButton, [this] { OnPlayButtonClicked(); });
    tap(BarracksButton, [this] { OnMenuButtonClicked(MenuType::Barracks, "barracks"); });
    tap(WallButton, [this] { OnMenuButtonClicked(MenuType::Wall, "wall"); });
    tap(StoreButton, [this] { OnStoreButtonClicked("shop_store"); });
    // Both store buttons do the same, for ToggleStoreButton shows one of them in place of the
    // other.
    tap(ShinyStoreButton, [this] { OnStoreButtonClicked("shop_store"); });
    tap(GoldButton, [this] { OnStoreButtonClicked("coin_store"); });
    tap(DiamondButton, [this] { OnStoreButtonClicked("diamond_store"); });
    // The well and its lock share one handler, which chooses the screen by the well's level.
    OnTap(*this, {MagicWellButton, MagicWellLockButton}, &MainMenu::OnMagicWellButtonClicked);
    tap(TreasuryButton, [this] {
        HideBanner();
        PlayTap();
        Manager().PresentMenu(MenuType::ChestPopUp);
    });
    tap(LimitedTimeOfferButton, [this] {
        Manager().PresentMenu(MenuType::LimitedTimeOfferPopup);
        AnalyticsUtils::SendOfferEvent("starterPack", "click");
    });
    tap(HatSelectButton, [this] {
        Manager().PresentMenu(MenuType::HatSelectPopup);
        ReportTap("hat_select_popup");
    });
    tap(RestorePurchaseButton, [this] { OnRestorePurchaseButtonClicked(); });

    tap(SettingsButton, [this] {
        HideBanner();
        PlayTap();
        ToggleSettings(!_isSettingsOn);
    });
    tap(MusicButton, [this] { Toggle(SettingsType::MUSIC); });
    tap(SoundButton, [this] { Toggle(SettingsType::SFX); });
    tap(ReminderButton, [this] { Toggle(SettingsType::NOTIFICATIONS_ENABLED); });
    tap(AboutButton, [this] {
        PlayTap();
        ReportSettingsTap("about");
        Manager().PresentMenu(MenuType::Credits);
    });
    tap(SupportButton, [] {
        PlayTap();
        Util::SendMail();
        ReportSettingsTap("support");
    });
    tap(PolicyButton, [] {
        GameServices::GetComplianceService().ShowPrivacyPolicySettings();
        ReportSettingsTap("privacy_settings");
    });
    tap(LanguageButton, [this] { Manager().PresentMenu(MenuType::LanguagePopUp); });
}

void MainMenu::OnStart() {
    ListenToButtons();
    SupportButton->Object().SetActive(Util::HasSupport());
    PlayerUtils::OnPlayerLevelUp.Subscribe(this, [this] { UpdateUI(); }).Keep();
    const auto showPurchase = [this](const Framework::Product&) {
        // The product itself is not looked at. The offer goes if the pack already belongs to the
        // player when the event arrives.
        if (PlayerUtils::HasStarterPack()) limitedTimeOfferButtonContainer->SetActive(false);
        UpdateUI();  // its gold may pay for an upgrade
    };
    GameServices::GetStore().OnPurchaseProduct.Subscribe(this, showPurchase).Keep();
    INotification& reminders = GameServices::GetNotifications();
    // A change of the reminders redraws their own switch and leaves the rest of UpdateUI alone.
    reminders.OnChange.Subscribe(this, [this] { ShowReminderSwitch(); }).Keep();
    reminders.OnRefuse.Subscribe(this, [this] { Manager().PresentMenu(MenuType::NoReminders); }).Keep();
    UpdateUI();

    // This is a copy of the list, so the erasing below takes nothing from the player's own
    // tutorials.
    auto tutorials = PlayerUtils::GetTutorials();
    std::erase_if(tutorials, [](const auto& tutorial) { return tutorial->type != "meta"; });
    tutorialController = std::make_unique<TutorialController>(tutorials);
}

void MainMenu::OnFrame() {
    if (tutorialController) tutorialController->Update();
    // Whether the offer is seen or not: asking for its time is how its end is noticed.
    _timePassedForLimitedTimeOffer += Engine::Time::Delta();
    if (_timePassedForLimitedTimeOffer >= 1) {
        // Taking one second off instead of starting at zero keeps the remainder: at 1.02 the next
        // second begins with 0.02. After a frame of three seconds the following frames catch up,
        // one check each.
        _timePassedForLimitedTimeOffer -= 1;
        const auto offer = OfferProvider::Instance().GetOfferStatus(OfferProvider::OFFER_STARTER_PACK, false);
        UiUtils::UpdateLimitedTimeOfferTimeText(offer.timeLeft);
        if (!offer.isActive) limitedTimeOfferButtonContainer->SetActive(false);
    }
    // Hides the banner once, half a second after OnMenuWillAppear has set the timer to zero. Past
    // 0.5 the timer stands still until the next visit.
    if (_hideBannerTimer < 0.5f) {
        _hideBannerTimer += Engine::Time::UnscaledDelta();
        if (_hideBannerTimer >= 0.5f) HideBanner();
    }
}

// The screen comes and goes

void MainMenu::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    _hideBannerTimer = 0;
    if (PlayerUtils::GetCurrentStage() > 0) PlayerUtils::SetCanSeeAds(true, true);
    UiUtils::UpdateContext();
    animatedSprites->SetActive(true);
    WriteUi({{"commander.healthPercentage", 1}});
    if (PlayerUtils::CanSeeAds()) {
        Engine::Log::Plain("Main Menu : Prepare Rewarded Video");
        GameServices::GetAdManager().PrepareRewardedVideo();
    }
    // The trigger needs exactly five stars, and ChestHuntStep2 in the list and not yet completed.
    if (PlayerUtils::GetStars() == 5) {
        for (const auto& tutorial : PlayerUtils::GetTutorials()) {
            if (tutorial->id != "ChestHuntStep2" || tutorial->isCompleted) continue;
            TutorialController::context.AddTrigger("chest_hunt_step1");
        }
    }
    SetButtonsActive(true);
    // Needed on each visit, because OnMenuDidDisappear hides the offer's button.
    CheckForStarterPack();
}

void MainMenu::OnMenuDidAppear() {
    Menu::OnMenuDidAppear();
    // Decided before the count is raised. With 2 stored the button still shines and 3 is written,
    // so the next visit finds it no longer due.
    const bool isShiny = IsShinyButtonDue();
    Framework::IPersistencyService& db = GameServices::GetDB();
    const int timesShown = db.GetInt(kShinyButtonShown, 0);
    Engine::Log::Plain("Shiny button shown: {0}", timesShown);
    if (isShiny) db.SetInt(kShinyButtonShown, timesShown + 1, true);
    ToggleStoreButton(isShiny);
    db.SetString("liveeventnamekey", "", true);
    // After a level-up the popup receives TellTutorials as its callback, so the tutorials hear of
    // this screen when the popup calls it, not at once.
    if (db.GetBool("hasleveledup", false)) levelPopup->Appear(&MainMenu::TellTutorials);
    else TellTutorials();
    // The unlocking comes before the level is read, so that a well opened just now can set the
    // trigger on this same visit. UpdateUI below then swaps the lock for the button.
    if (PlayerUtils::CanUnlockMagicWell()) PlayerUtils::UnlockMagicWell();
    if (PlayerUtils::GetMagicWellLevel() > 0) TutorialController::context.AddTrigger("magicwell_tutorial_started");
    IReviewRequestService& review = GameServices::GetReviewRequestService();
    if (review.ShouldAskForReview()) review.AskForReview();
    UpdateUI();
    // Counterpart of OnMenuWillDisappear, which turns the group off. It comes last, when the
    // widgets already show the current state.
    Group()->interactable = true;
}

// Static, because the level popup takes it as a callback without an object.
void MainMenu::TellTutorials() {
    TutorialContext& context = TutorialController::context;
    // One answer feeds two opposite triggers, so exactly one of them is set and a tutorial can
    // wait for either case.
    const bool canUpgrade = PlayerUtils::CanUpgradeBarracks();
    context.SetTrigger("army_upgrade_affordable", canUpgrade);
    context.SetTrigger("no_army_upgrade_affordable", !canUpgrade);
    context.SetTrigger("chest_waiting", PlayerUtils::GetChestCount() > 0);
    TutorialController::InitializeMainMenuTutorials(PlayerUtils::GetGame());
    context.AddTrigger("main_menu_visible");  // last, for a tutorial may begin with it
}

void MainMenu::OnMenuWillDisappear() {
    Menu::OnMenuWillDisappear();
    SetButtonsActive(false);
    levelPopup->Object().SetActive(false);
    // Asked first, for ToggleSettings(false) reports a closing to the analytics even if the drawer
    // is shut already.
    if (_isSettingsOn) ToggleSettings(false);
    Group()->interactable = false;
}

void MainMenu::OnMenuDidDisappear() {
    Menu::OnMenuDidDisappear();
    // Taken back so that tutorials waiting for the village do not begin on another screen.
    // TellTutorials adds it again on the next visit.
    TutorialController::context.RemoveTrigger("main_menu_visible");
    limitedTimeOfferButtonContainer->SetActive(false);
}

bool MainMenu::HandleBackButton() {
    OnBackButtonClicked();
    return true;
}

// Whoever presses Escape on and on means the screens that he closes.
void MainMenu::OnBackButtonClicked() {
    if (_isSettingsOn) {
        PlayTap();
        ToggleSettings(false);
    } else if (!Engine::Input::IsKeyPressedOn()) {
        Engine::Application::Minimise();
    }
}

void MainMenu::SetButtonsActive(bool isActive) {
    // The flag is kept beside the widgets' own state because StartStage can be called back after
    // the tap, when the buttons may have been turned off meanwhile.
    _isActive = isActive;
    for (const Button& button : {PlayButton, BarracksButton, StoreButton, ShinyStoreButton, GoldButton, DiamondButton,
                                 WallButton, SettingsButton, MagicWellButton, MagicWellLockButton, TreasuryButton}) {
        button->SetInteractable(isActive);
    }
    // These are plain scene objects, so each one has to carry a button component; the result is
    // used without a check.
    for (const Object& button : SettingsButtons) button->Get<Engine::Button>()->SetInteractable(isActive);
}

void MainMenu::UpdateUI() {
    HideBanner();
    BarracksBadge->SetActive(PlayerUtils::CanUpgradeBarracks());
    WallBadge->SetActive(IsAvailable(PlayerUtils::CanUpgradeWall()));
    // One badge stands for two things: the well can be dug deeper, or a hero can be upgraded.
    MagicWellBadge->SetActive(IsAvailable(PlayerUtils::CanUpgradeMagicWell()) || UnitUtils::CanUpgradeHeroes());
    const IMusicAudio& audio = GameServices::GetAudioService();
    // The audio service tells what is muted while the switches show what is on, hence the
    // negations.
    ShowSwitch(*SoundButton, !audio.IsMuted(), SoundSprites, BackgroundSprites);
    ShowSwitch(*MusicButton, !audio.IsMusicMuted(), MusicSprites, BackgroundSprites);
    ShowReminderSwitch();
    // Level 0 means that the well is still locked. Either the lock or the button is visible, not
    // both.
    const bool hasMagicWell = PlayerUtils::GetMagicWellLevel() > 0;
    magicWellLock->SetActive(!hasMagicWell);
    MagicWellButton->Object().SetActive(hasMagicWell);
    PlayerUtils::UpdateContext();
}

void MainMenu::ShowReminderSwitch() {
    ShowSwitch(*ReminderButton, GameServices::GetNotifications().IsEnabled(), ReminderSprites, BackgroundSprites);
}

// Roads to other screens

void MainMenu::OnMenuButtonClicked(MenuType screen, std::string_view eventType) {
    // A tap that comes while the screen is leaving is dropped without sound, screen or report.
    if (!_isActive) return;
    PlayTap();
    Manager().PresentMenu(screen);
    ReportTap(eventType);
}

void MainMenu::OnStoreButtonClicked(std::string_view eventType) {
    OnMenuButtonClicked(MenuType::Store, eventType);
    // Kept in the stored data, so the button stays plain on later visits too, until the flag is
    // set again.
    GameServices::GetDB().SetBool(kCanShowShinyButton, false, true);
    ToggleStoreButton(false);
    AnalyticsUtils::SendStoreFunnelEvent("store_open", "main_menu");
}

void MainMenu::OnPlayButtonClicked() {
    // A deferred purchase is dealt with first, and the stage starts from the callback.
    MenuSystem::PurchaseInformationController::Instance().CheckAndHandleDeferredPurchase([this] { StartStage(); });
}

// The first stage starts by itself.
void MainMenu::StartStage() {
    if (PlayerUtils::GetCurrentStage() == 1 || !_isActive) return;
    // Clears _isActive, so a second tap whose callback arrives later ends at the check above.
    SetButtonsActive(false);
    // The battle's screen replaces this one once the clouds have closed.
    Main::Instance().PlayBehindClouds();
    ReportTap("play");
    GameServices::GetAudioService().PlayEffect("play");
}

void MainMenu::OnMagicWellButtonClicked() {
    HideBanner();
    PlayTap();
    ReportTap("magic_well");
    Manager().PresentMenu(PlayerUtils::GetMagicWellLevel() > 0 ? MenuType::MagicWell : MenuType::MagicWellLock);
}

// The player lacks something that is bought once and for all.
static bool MayRestorePurchases() {
    // One missing purchase is enough: a player with the starter pack and the ad removal but
    // without SkipRV still gets the button.
    return !PlayerUtils::HasStarterPack() || !PlayerUtils::HasRemoveAds() || !PlayerUtils::HasSkipRV();
}

void MainMenu::OnRestorePurchaseButtonClicked() {
    UiUtils::UpdateRestorePurchasesPopup("");
    Manager().PresentMenu(MenuType::RestorePurchasesPopup);
    // The callback captures nothing of the menu, so the answer may come after the menu has gone.
    GameServices::GetStore().RestorePurchases(
        [](bool success) { UiUtils::UpdateRestorePurchasesPopup(success ? "success" : "fail"); });
    ReportTap("restore_purchase");
}

// The store's button shines while the purchase that makes videos unnecessary is on offer and kCanShowShinyButton is
// set, which a tap resets: three times at most.

void MainMenu::ToggleStoreButton(bool isShiny) {
    StoreButton->Object().SetActive(!isShiny);
    ShinyStoreButton->Object().SetActive(isShiny);
}

bool MainMenu::IsShinyButtonDue() const {
    // Reads without raising the count; OnMenuDidAppear does that. With nothing stored the count is
    // 0 and the flag false, so the button stays plain until the flag is set.
    const Framework::IPersistencyService& db = GameServices::GetDB();
    return OfferProvider::Instance().IsSkipRVOffered() && db.GetInt(kShinyButtonShown, 0) < kMostShinyButtons &&
           db.GetBool(kCanShowShinyButton, false);
}

// The starter pack, for a day

void MainMenu::CheckForStarterPack() {
    // Hidden first, so that each early return below leaves no offer on the screen.
    limitedTimeOfferButtonContainer->SetActive(false);
    Framework::IStore& store = GameServices::GetStore();
    if (!store.DidFetchProducts()) {
        Engine::Log::Plain("Products did not fetch yet, will check for starter pack after fetching");
        // The products may arrive after the menu has gone, so a reference is held and tested
        // instead of a bare this. A failed fetch is not repeated here; the next visit tries again.
        const auto checkAgain = [menu = Engine::Ref(*this)](bool success) {
            if (success && menu) menu->CheckForStarterPack();
        };
        return store.FetchProducts(checkAgain);
    }
    if (PlayerUtils::HasStarterPack()) return;
    const auto offer = OfferProvider::Instance().GetOfferStatus(OfferProvider::OFFER_STARTER_PACK, true);
    if (!offer.isActive) return;
    limitedTimeOfferButtonContainer->SetActive(true);
    UiUtils::UpdateLimitedTimeOfferTimeText(offer.timeLeft);
    // Sent each time the button is brought up, so one offer may be reported on several visits.
    AnalyticsUtils::SendOfferEvent("starterPack", "visible");
}

// The settings

void MainMenu::ToggleSettings(bool open) {
    _isSettingsOn = open;
    // Opening counts as a tap on the main menu, closing as one in the settings.
    open ? ReportTap("settings") : ReportSettingsTap("close");
    if (open) GameServices::GetNotifications().RegisterNotificationService();  // its switch tells what is true now

    // One button after the other; the last one leaves first.
    const float step = kDrawerSeconds / static_cast<float>(SettingsButtons.size());
    for (size_t i = 0; i < SettingsButtons.size(); ++i) {
        Engine::SceneObject& button = *SettingsButtons[i];
        const float delay = step * static_cast<float>(i);
        // A drawer reopened in haste would otherwise have the old and the new scaling pulling at
        // the same button.
        Tween::CancelAll(button);
        const float scale = open ? 1 : 0;
        // With five buttons the step is 0.04 seconds. Opening, they wait 0, 0.04 and so on up to
        // 0.16; closing, the first waits 0.2 and the last 0.04.
        Tween::Scale(button, {scale, scale, 1}, 0.05f).Delay(open ? delay : kDrawerSeconds - delay);
    }
    RestorePurchaseButton->Object().SetActive(open && MayRestorePurchases());

    // Both go on from where a quick finger has stopped them.
    const float height = open ? settingsList->Size().y : kClosedHeight;
    Tween::CancelAll(*settingsContainer);
    // Opening, the drawer follows the first button by 0.1 seconds and is done after 0.3; closing,
    // it starts at once.
    Tween::Resize(*settingsContainer, {settingsContainer->Size().x, height}, kDrawerSeconds).Delay(open ? 0.1f : 0);
    Tween::CancelAll(*settingsImage);
    // The turn is given as the difference to the target. Caught at -90 while closing, the image
    // turns by 90 back to 0; opened again from there, it turns by -90 to -180.
    Tween::Rotate(*settingsImage, (open ? -180.0f : 0) - settingsImage->LocalRotation(), kDrawerSeconds);
}

void MainMenu::Toggle(SettingsType type) {
    // The setting changes first, since UpdateUI reads the services anew to draw the switches.
    ToggleSettingsBool(type);
    UpdateUI();
}

}  // namespace ZazaVediv::Plonko
