/*
 * Makes the interface's component classes known to the engine and installs the function that shows
 * tutorials. The classes are passed as template arguments, so the headers that define them have to
 * be included here. A new class needs its header above and its name in one of the lists. The lists
 * are split by the part of the game they serve, and each goes through the same call.
 */
#include "Game/Interface/InterfaceScripts.h"

#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/StillPicture.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Game/Battle/StageEnd/ChestMenu.h"
#include "Game/Interface/AnimationDestroyer.h"
#include "Game/Interface/Battle/HeroManager.h"
#include "Game/Interface/Battle/InGameMenu.h"
#include "Game/Interface/Battle/OptimizedPowerUpRow.h"
#include "Game/Interface/Battle/PauseMenu.h"
#include "Game/Interface/Battle/PowerUpManager.h"
#include "Game/Interface/Clouds.h"
#include "Game/Interface/DataBinding/ListBinding.h"
#include "Game/Interface/IndicatorPanel.h"
#include "Game/Interface/Map/MapGateAnimator.h"
#include "Game/Interface/Map/SagaMapController.h"
#include "Game/Interface/Map/SagaMapMenu.h"
#include "Game/Interface/Map/SagaMapPoint.h"
#include "Game/Interface/Map/SagaMapRegion.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/MessagePopup.h"
#include "Game/Interface/NotOpenedNote.h"
#include "Game/Interface/PagedScrollRect.h"
#include "Game/Interface/ParticleAnimator.h"
#include "Game/Interface/Profile/CreditsMenu.h"
#include "Game/Interface/Profile/HatSelectPopup.h"
#include "Game/Interface/Profile/LanguagePopUp.h"
#include "Game/Interface/Profile/NameChangePopup.h"
#include "Game/Interface/Profile/SettingsMenu.h"
#include "Game/Interface/Profile/UserIdDisplayer.h"
#include "Game/Interface/Profile/VersionController.h"
#include "Game/Interface/Results/BadgeGainPopup.h"
#include "Game/Interface/Results/ChestOpenPopUp.h"
#include "Game/Interface/Results/ChestPopUp.h"
#include "Game/Interface/Results/StageCompletedMenu.h"
#include "Game/Interface/Results/StageEndMenus.h"
#include "Game/Interface/SavingNotice.h"
#include "Game/Interface/ScrollRectClamp.h"
#include "Game/Interface/Share/ShareImages.h"
#include "Game/Interface/Share/ShareMenu.h"
#include "Game/Interface/Store/InGamePurchaseErrorSuccessPopUp.h"
#include "Game/Interface/Store/LimitedTimeOfferPopup.h"
#include "Game/Interface/Store/PurchaseInformationController.h"
#include "Game/Interface/Store/PurchaseInformationPopup.h"
#include "Game/Interface/Store/StoreItemButtonController.h"
#include "Game/Interface/Store/StoreMenu.h"
#include "Game/Interface/Tutorials/ShownTutorial.h"
#include "Game/Interface/Tutorials/TutorialPanel.h"
#include "Game/Interface/Village/ArmyManager.h"
#include "Game/Interface/Village/BarracksMenu.h"
#include "Game/Interface/Village/HeroInfoPopup.h"
#include "Game/Interface/Village/HeroUnitButtons.h"
#include "Game/Interface/Village/LevelPopup.h"
#include "Game/Interface/Village/MagicWellMenu.h"
#include "Game/Interface/Village/MainMenu.h"
#include "Game/Interface/Village/PlayButtonDownUpHandler.h"
#include "Game/Interface/Village/UnitRow.h"
#include "Game/Interface/Village/WallMenu.h"
#include "Game/Main.h"

namespace ZazaVediv::Plonko {

// Menu and some of its neighbours live in MenuSystem, while classes such as IndicatorPanel are
// found in the surrounding namespace; the using directive lets both stand in the lists without a
// prefix. Each class appears in one list only, so a class that moves to another group has to be
// taken out of its old one.
void RegisterInterfaceScripts() {
    using namespace MenuSystem;
    // What screens are made of, and what stands around them
    Engine::RegisterScripts<Engine::Canvas, Engine::StillPicture, AnimationDestroyer, IndicatorPanel, PagedScrollRect,
                            ScrollRectClamp, ParticleAnimator, MenuManager, Menu, MessagePopup, NotOpenedNote,
                            SavingNotice, CloudsController, CloudsAnimator, TutorialPanel,
                            PurchaseInformationController, PurchaseInformationPopup, Main>();
    // The village
    Engine::RegisterScripts<MainMenu, PlayButtonDownUpHandler, LevelPopup, BarracksMenu, WallMenu, MagicWellMenu,
                            HeroInfoPopup, HeroUnitInfoButton, HeroUnitUpgradeButton, ArmyManager, UnitRow>();
    // The store
    Engine::RegisterScripts<StoreMenu, StoreItemButtonController, LimitedTimeOfferPopup,
                            InGamePurchaseErrorSuccessPopUp>();
    // Pictures for friends
    Engine::RegisterScripts<ShareMenu, ShareContent, StageCompleteShareImage, EarnBadgeShareImage, LabPopupShareImage,
                            ChestHuntEndShareImage, ChestHuntPopupShareImage, AcademyPopupShareImage>();
    // The map of all stages
    Engine::RegisterScripts<SagaMapMenu, SagaMapController, SagaMapRegion, SagaMapPoint, MapGateAnimator>();
    // The player's own
    Engine::RegisterScripts<HatSelectPopup, HatSelectListItem, LanguagePopUp, CreditsMenu, NameChangePopup,
                            SettingsMenu, UserIdDisplayer, VersionController>();
    // The battle, and what comes of it
    Engine::RegisterScripts<InGameMenu, PowerUpManager, OptimizedPowerUpRow, ChestMenu, HeroManager, PauseMenu,
                            StagePassedMenu, StageFailedMenu, StageFailedChestGainedMenu, TryAgainPopUp,
                            StageCompletedMenu, ChestPopUp, ChestOpenPopUp, GiftChestOpenPopUp, BadgeGainPopup,
                            BadgeViewController>();

    // Show is a replaceable function on TutorialView, and this assignment makes ShownTutorial the
    // class behind it. Code that asks for a tutorial thus needs to know TutorialView alone. The
    // lambda captures nothing, so it depends on no object that could be gone when it is called.
    // The return type is written out because the two outcomes below must both become a pointer to
    // the base class.
    TutorialView::Show = [](const TutorialData& tutorial) -> std::unique_ptr<TutorialView> {
        // CanBeShown is asked first, so no view is built for a tutorial that cannot appear now.
        // The result is then nullptr, which callers have to expect. Otherwise the new view belongs
        // to the caller, and it is destroyed when the caller lets go of the pointer.
        return ShownTutorial::CanBeShown(tutorial) ? std::make_unique<ShownTutorial>(tutorial) : nullptr;
    };
}

}  // namespace ZazaVediv::Plonko
