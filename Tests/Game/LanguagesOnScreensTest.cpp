/*
 * Starts the game on a hidden screen with a stored player, then goes through the languages and
 * measures how much of its room each label's text takes. English goes first and leaves the largest
 * share seen at each place; the other languages are then held against those shares. Within one
 * language the menus come first, then texts put by hand into freshly loaded templates, then the
 * compliance dialogs. One lambda serves these three steps, and it records or compares according to
 * the language the loop has just set.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <map>

#include "Ads/HouseSdk/AdCard.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Localisation/Terms.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Framework/Services/Compliance/Dialogs/CanvasAwareDialog.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Main.h"
#include "Game/Start.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestScreens.h"

using namespace ZazaVediv::Plonko;
using namespace ZazaVediv::Framework;
using Engine::Label, Engine::Localisation, Engine::SceneObject;
using Tarvo::Ads::House::AdCard;

namespace {

// How much of its room the text takes, shrunk as far as it may be: above 1 it is cut or runs over its neighbours.
float Need(const Label& label) {
    const Engine::Vec2 room = label.Object().LocalRect().Size();
    // A label without area would lead to a division by zero; its 0 can never exceed a limit.
    if (room.x <= 0 || room.y <= 0) return 0;
    const Engine::Vec2 size = Engine::TextLayout(label.text, label, room).Size();
    // The tighter direction decides: a text of 110 by 20 in a room of 100 by 40 gives max(1.1,
    // 0.5) = 1.1.
    return std::max(size.x / room.x, size.y / room.y);
}

// Climbs to the topmost parent and joins the names with slashes on the way back. The path is the
// key under which English and the other languages meet, so labels with the same path share one
// entry.
std::string PathOf(const SceneObject& object) {
    return object.Parent() ? PathOf(*object.Parent()) + "/" + object.name : object.name;
}

// Some parts of a screen come only now and then.
void SwitchOnAllOf(SceneObject& object) {
    object.SetActive(true);
    for (const auto& child : object.Children()) SwitchOnAllOf(*child);
}

}  // namespace

// A text may need more room than it has only where the English one does so too.
TEST(LanguagesOnScreensTest, EveryTextFits) {
    const TemporaryFolder data;
    std::filesystem::copy_file("Tests/Roads/Stage40.preferences", data / "preferences");
    // The stored player must be in place and the folder chosen before StartGame, which is to start
    // from that data.
    Engine::Folders::KeepAllIn(data.Path());
    Engine::Screen::OpenHidden(1080, 1920);
    StartGame();
    AnswerFirstQuestions();
    RunFrames(60);

    SceneObject& cover = SceneObject::Create("cover");
    AdCard::Open(cover, 1, false, [](AdCard::Outcome) {});  // after one of them others can be made
    cover.DestroyNow();

    std::map<std::string, float> english;
    std::string language = "English";
    // Reads the language by reference, so it follows the loop below. A place where English took
    // 1.2 allows 1.2; one where it took 0.8, or was never seen, allows 1.01, which leaves a little
    // slack for rounding.
    const auto check = [&](const Label& label, const std::string& place) {
        const float need = Need(label);
        float& before = english[place];
        if (language == "English") before = std::max(before, need);
        else EXPECT_LE(need, std::max(before, 1.01f)) << language << ", " << place << ": " << label.text;
    };

    // Texts that come up one at a time, by the place where they do.
    const struct {
        const char* file;
        const char* label;
        std::vector<std::string> terms;  // by how they begin, and end after a star
    } visitors[] = {
        {"Prefab/TutorialPanel", "text", {"key_tutorial_"}},
        {"Screens/HeroInfo", "heroName", {"key_SpecialSpell*Title"}},
        {"Screens/HeroInfo", "heroInfo", {"key_SpecialSpell*Info"}},
        {"Screens/AdCard",
         "title",
         {"key_SpecialSpell*Title", "key_AdVikingTitle", "key_AdCrownTitle", "key_AdTipTitle"}},
        {"Screens/AdCard", "text", {"key_SpecialSpell*Info", "key_Ad*Info"}},
        {"Screens/SavingNotice", "message", {"key_NotSaved", "key_Record", "key_PlayedElsewhere"}},
    };
    const Engine::Terms terms = Engine::ReadTerms("Languages/English.txt");
    auto& menus = Main::Instance().Menus();
    std::vector<std::string> languages = Localisation::Languages();
    // English has to lead, since the other languages need its shares; the rest keep their order.
    std::ranges::stable_partition(languages, [](const std::string& each) { return each == "English"; });
    for (const std::string& each : languages) {
        language = each;
        Localisation::SetLanguage(language);
        for (const auto* menu : Engine::Scene::Root().GetAllInChildren<MenuSystem::Menu>(true)) {
            menus.PresentMenu(menu->Type());
            RunFrames(20);
            SwitchOnAllOf(menu->Object());
            RunFrames(1);
            for (const Label* label : Engine::Scene::Root().GetAllInChildren<Label>()) {
                check(*label, PathOf(label->Object()));
            }
            // Presenting a menu may end with another one on top, so a menu is popped only if it is
            // still the active one.
            if (menus.ActiveMenu()->Type() == menu->Type()) menus.Pop();
            RunFrames(3);
        }
        for (const auto& visitor : visitors) {
            SceneObject& shown = Engine::SceneTemplate::Load(visitor.file).Instantiate(&menus.Object());
            auto& label = *shown.Find(visitor.label)->Get<Label>();
            for (const auto& [term, text] : terms) {
                // A star splits a pattern into a beginning and an end: "key_SpecialSpell*Title"
                // takes terms that start with "key_SpecialSpell" and end with "Title". Without a
                // star the whole pattern is the beginning, so "key_Record" also takes longer
                // terms.
                const bool isShown = std::ranges::any_of(visitor.terms, [&](const std::string& pattern) {
                    const size_t star = pattern.find('*');
                    return term.starts_with(pattern.substr(0, star)) &&
                           (star == pattern.npos || term.ends_with(pattern.substr(star + 1)));
                });
                if (!isShown) continue;
                // The English file only supplies the names of the terms; the text itself comes
                // from the language now set.
                label.text = Localisation::Get(term);
                check(label, std::string(visitor.file) + " " + visitor.label);
            }
            shown.DestroyNow();
        }

        ComplianceDialogController& dialogs = ComplianceDialogController::Create();
        for (int type = 1; type <= static_cast<int>(DialogType::PolicyChange); ++type) {
            SceneObject& dialog = dialogs.GetDialog(static_cast<DialogType>(type)).Object();
            dialog.SetActive(true);
            dialogs.Object().SetActive(true);
            RunFrames(2);
            for (const Label* label : dialog.GetAllInChildren<Label>()) check(*label, PathOf(label->Object()));
            dialog.SetActive(false);
        }
        // The next language creates its own controller, so this one goes first.
        dialogs.Object().DestroyNow();
    }
}
