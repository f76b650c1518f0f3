/*
 * Puts one tutorial on the screen for as long as its object lives. CanBeShown is asked beforehand;
 * the constructor then stops time if the tutorial wants it, opens the panel, fills it with places
 * worked out by TutorialPlaces, and subscribes to the events that dismiss it. A dismissal only
 * sets a flag here. The destructor lets time run again, shows what was hidden and removes the
 * panel, while Close deals with the banner alone.
 */
#include "Game/Interface/Tutorials/ShownTutorial.h"

#include <string>

#include "Engine/Core/Time.h"
#include "Engine/Input/Input.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Services/Privacy/IComplianceService.h"
#include "Game/Battle/BattlePause.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/PowerUps/PowerUp.h"
#include "Game/Battle/Tutorials/FindMonster.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/Util.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/Clouds.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/Tutorials/TutorialPanel.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Player/Tickets.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {
namespace {

using Engine::Rect;
using Engine::Vec2;
using MenuSystem::MenuType;

// The size of screen for which the places in the tutorial data are meant; TutorialPlaces corrects
// them for the difference.
constexpr Vec2 kTableScreen{1080, 1920};
constexpr float kPopupWidth = 900;

// "UpgradeWall" is looked up as "key_tutorial_UpgradeWall".
std::string Term(const std::string& name) { return Engine::Localisation::Get("key_tutorial_" + name); }

Rect Moved(const Rect& rect, Vec2 by) { return {rect.x + by.x, rect.y + by.y, rect.width, rect.height}; }

MenuSystem::IMenuManager& Menus() {
    return Engine::Need(Engine::Scene::FindComponent<MenuSystem::IMenuManager>(), "the screen manager");
}

bool IsInFront(MenuType type) {
    const MenuSystem::Menu* menu = Menus().ActiveMenu();
    return menu && menu->Type() == type;
}

// Upgrades that a tutorial leads to cost no more than the player has.
struct GuidedUpgrade {
    std::string_view tutorial;
    const char* ticket;
};
constexpr GuidedUpgrade kGuidedUpgrades[] = {
    {"UpgradeWall", "wall"}, {"FrontlineUpgrade", "first_unit_upgrade"}, {"BacklineUpgrade3", "second_unit_upgrade"}};

}  // namespace

TutorialPlaces::TutorialPlaces(const TutorialData& tutorial, Vec2 screen) {
    const Vec2 extra = screen - kTableScreen;
    // Popup, arrow and button are placed from the middle of the screen, or from one of its edges.
    const auto place = [&](Vec2 at, float width) -> Vec2 {
        // How far from the middle of the screen an element's own middle lies when it touches the
        // edge. On a screen 1200 wide, a popup of 900 gives 150. With x = 20 and aligned to the
        // left, its middle lands at -130 and its left side at -580, which is 20 from the edge at
        // -600. Aligned to the right it mirrors this at 130.
        const float edge = (screen.x - width) / 2;
        if (tutorial.isAlignedToLeft) return {at.x - edge, at.y + extra.y};
        if (tutorial.isAlignedToRight) return {edge - at.x, at.y + extra.y};
        // Without alignment the place is already measured from the middle and fits any screen as
        // it is.
        return at;
    };
    popup = place(tutorial.popupPosition, kPopupWidth);
    // The arrow counts as having no width, so its distance is measured from the edge to its own
    // point.
    arrow = place(tutorial.arrowPosition, 0);
    const Rect& own = tutorial.buttonRect;
    const Vec2 buttonAt = place({own.x, own.y}, own.width);
    button = {buttonAt.x, buttonAt.y, own.width, own.height};

    // Highlights and finger are placed from the lower left corner.
    const Vec2 shift = tutorial.isAlignedToLeft ? Vec2{} : tutorial.isAlignedToRight ? extra : extra / 2;
    // On a screen of 1200 by 2000, extra is 120 by 80. Places aligned to the left stay, those
    // aligned to the right move by 120 and 80, and the others by half, 60 and 40.
    animation = tutorial.animationPosition + shift;
    for (const Rect& highlight : tutorial.highlightRects) highlights.push_back(Moved(highlight, shift));
}

bool ShownTutorial::CanBeShown(const TutorialData& tutorial) {
    if (CloudsController::IsOn() || Menus().IsChanging()) return false;
    // What the battle explains is seen there, and not before a strike that was asked for.
    if (tutorial.type == "game") {
        Pool* battle = Pools::sharedInstance().game.get();
        // The battle is tested for null before it is passed on as a reference.
        if (!IsInFront(MenuType::InGame) || !battle || PowerUp::IsUnderWay(*battle)) return false;
    }
    // A tutorial about a monster has to wait until one of its kind is found, because the panel
    // will point at it.
    return tutorial.monster == MonsterKind::none || FindMonster(tutorial.monster);
}

ShownTutorial::ShownTutorial(const TutorialData& tutorial) : _pausesGame(tutorial.pauseGame) {
    if (_pausesGame) {
        GameServices::GetComplianceService().OverrideRollbackTimeScaleValue(0);
        Engine::Time::SetScale(0);
        Engine::Input::Abandon();  // whoever was aiming does not shoot when he lets go
    }
    GameServices::GetAdManager().HideBanner();
    // Has to come before the calls below, which all work on this panel.
    _panel = TutorialPanel::Show();
    FillPanel(tutorial);
    for (const std::string& name : tutorial.hideUI) {
        Engine::SceneObject* object = Engine::Scene::Find(name);
        if (!object) continue;
        object->SetActive(false);
        // Kept for the destructor, which tests each reference again because the object may be gone
        // by then.
        _hidden.emplace_back(object);
    }
    ListenFor(tutorial);
    // Runs last, because it may open another screen and changes a panel that is already filled.
    RunSpecials(tutorial);
}

ShownTutorial::~ShownTutorial() {
    // A pause that was asked for at the same moment goes on.
    if (_pausesGame && !BattlePause::IsOn()) Engine::Time::SetScale(1);
    for (const auto& object : _hidden) {
        if (object) object->SetActive(true);
    }
    if (_panel) _panel->Destroy();
}

void ShownTutorial::Close() {
    // Outside the battle the banner stays hidden. The destructor does not bring it back, so
    // whoever ends a tutorial has to call this too.
    if (IsInFront(MenuType::InGame)) GameServices::GetAdManager().ShowBanner();
}

void ShownTutorial::FillPanel(const TutorialData& tutorial) {
    // The panel's own size is taken as the size of the screen, so it has to exist before the
    // places can be worked out.
    const TutorialPlaces places(tutorial, _panel->Object().Size());
    _panel->SetText(Term(tutorial.id));
    _panel->SetPopupPosition(places.popup);
    _panel->SetAimShootPopUpActive(tutorial.id == "AimShootTut");
    if (tutorial.showHighlight) {
        for (const Rect& highlight : places.highlights) _panel->SetHighlight(highlight);
    }
    _panel->SetAnimationActive(tutorial.showAnimation);
    _panel->SetAnimationPosition(places.animation);
    _panel->SetArrowActive(tutorial.hasArrow);
    _panel->SetArrowPosition(places.arrow, tutorial.arrowRotation);
    if (const Entity monster = FindMonster(tutorial.monster)) {
        // The monster's cell is read once, at this moment; a later move is not followed from here.
        _panel->PointAt(GridUtils::GetWorldGridPosition(monster.node().indices).XY());
    }
    if (tutorial.dismissWhen == "button_click") {
        // A buttonText of "next_" is looked up as "key_tutorial_next_button".
        _panel->SetButtonText(Term(tutorial.buttonText + "button"));
        // A width of 0 means that the tutorial gives no place for the button, and the panel keeps
        // its own.
        if (places.button.width > 0) _panel->SetButtonSizeAndPosition(places.button);
        _panel->SetButtonState(true);
    }
}

void ShownTutorial::ListenFor(const TutorialData& tutorial) {
    struct Way {
        std::string_view dismissWhen;
        Engine::Event<> TutorialPanel::*event;
    };
    // One word may stand in several rows: "tap_anywhere" listens to two events, and either
    // dismisses. A word that is not in the table subscribes to nothing, so no event would dismiss
    // that tutorial.
    constexpr Way kWays[] = {{"tap_anywhere", &TutorialPanel::OnClickOther},
                             {"tap_anywhere", &TutorialPanel::OnFingerDown},
                             {"tap_highlight", &TutorialPanel::OnClickHighlight},
                             {"finger_down", &TutorialPanel::OnFingerDown},
                             {"button_click", &TutorialPanel::OnButtonClick}};
    for (const Way& way : kWays) {
        // The loop goes on after a match, or the second row of "tap_anywhere" would be missed.
        if (way.dismissWhen != tutorial.dismissWhen) continue;
        ((*_panel).*way.event).Subscribe(this, [this] { _isDismissed = true; }).Keep();
    }
}

void ShownTutorial::RunSpecials(const TutorialData& tutorial) {
    // These two belong together: the buttons disabled by the first tutorial are enabled again by
    // the second.
    if (tutorial.id == "SpellSystemIntroduction") UiUtils::DisablePowerUpButtons();
    if (tutorial.id == "MeteorStrikeIntroduction") UiUtils::EnablePowerUpButtons();
    for (const GuidedUpgrade& guided : kGuidedUpgrades) {
        if (guided.tutorial != tutorial.id) continue;
        // The ticket has to be there before the context is updated, since the button takes its
        // look from that update.
        Tickets::Add(guided.ticket);
        PlayerUtils::UpdateContext();  // its button is no longer grey
    }
    // A wall screen that is already in front is not presented a second time.
    if (tutorial.id == "UpgradeWall" && !IsInFront(MenuType::Wall)) Menus().PresentMenu(MenuType::Wall);
    if (tutorial.id == "CloseWall") _panel->ComeLate();  // the wall is growing
    if (tutorial.id == "ChestIntroduction4") {
        // Its row may hide the panel itself, for the chest to be seen first.
        Util::DelayedCall(2, [panel = _panel] {
            if (panel) panel->Object().SetActive(true);
        });
    }
}

}  // namespace ZazaVediv::Plonko
