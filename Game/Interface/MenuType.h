#pragma once

namespace MenuSystem {

// The screens by the numbers under which they are known. Some have no screen; presenting one throws.
enum class MenuType {
    Main,
    InGame,
    Pause,
    Store,
    Forge,
    Barracks,
    StageCompleted,
    StageFailed,
    Wall,
    Generic,
    Settings,
    Tutorial,
    PurchaseSuccess,
    PurchaseFailed,
    LowLevel,
    Credits,
    LevelUp,
    MaxLevel,
    TryAgain,
    Entrance,
    InGamePurchaseFailed,
    MagicWell,
    HeroInfo,
    StageFailedChestGained,
    ChestPopUp,
    ChestOpenPopUp,
    StagePassed,
    MagicWellLock,
    LanguagePopUp,
    NameChangePopup,
    BadgeGainPopup,
    NoConnectionPopup,
    TournamentSummary,
    Share,
    GiftChestOpenPopUp,
    SagaMap,
    HatSelectPopup,
    LimitedTimeOfferPopup,
    RestorePurchasesPopup,
    PurchaseInformation,
    NoReminders
};

}  // namespace MenuSystem
