// Plays the real game from a script, at full speed on a clock of its own: the same script and seed go the same way
// every time. Commands come one a line from a file or the standard input; # begins a comment. Answers are printed a
// line each, and the first command that fails ends the run with a status other than 0.

#include <array>
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <functional>
#include <iostream>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Debug/DebugPanelOptions.h"
#include "Debug/OptionsPanel.h"
#include "Engine/Core/Application.h"
#include "Engine/Core/Clock.h"
#include "Engine/Core/DateTime.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/TouchRouter.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/FolderClaim.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Game/Battle/GameController.h"
#include "Game/Content/TutorialData.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/Tutorials/ShownTutorial.h"
#include "Game/Interface/Village/MainMenu.h"
#include "Game/Main.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Start.h"
#include "Game/Tutorials/TutorialController.h"
#include "Game/Values/UiUtils.h"
#include "Tests/Support/AnswerHelp.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/FrameMeter.h"
#include "Tests/Support/FullDisk.h"
#include "Tests/Support/PresetArmy.h"
#include "Tests/Support/SoundRecorder.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;
namespace Framework = ZazaVediv::Framework;
namespace Plonko = ZazaVediv::Plonko;
using Words = std::vector<std::string>;

namespace {

// Reads a script line by line and turns each command into touches, keys, frames or checks on the
// running game. Execute looks the command up in a table and calls its function. Nearly everything
// that takes time ends in Run, the one place where the game's clock moves on, so the speed of the
// machine does not matter. A failed check is an exception, which Play reports with the line before
// it stops. The main function has to set clock, seed and folders before the game starts.
constexpr const char* kUsage = R"(game_drive [options] [SCRIPT]
  --seed N          the course of all that is random (1)
  --data FOLDER     where the player's data lies, kept from run to run (none: a new player, nothing is kept)
  --size WxH        of the screen (1080x1920)
  --time ISO        the date and time at the start (2027-01-01T12:00:00Z)
  --locale xx_XX    of the player's system, which decides what he is asked first (the machine's)
  --ask             leave these questions to the script; else they are accepted before it begins
  --debug           with the tools of testers, whose panel is open at first
  --window          show a window
  --sound FILE.wav  record all that is heard
  --frames FILE     draw every frame, and add to the file what each one cost
  --log             print the whole log, not only what went wrong

  wait FRAMES                 let the game run; a second has 60 frames
  press NAME                  tap on an object by its name, or "Screen/NAME"; fails when another one takes the tap,
                              or when it has come too short a time ago to be meant
  tap X Y                     places are layout units from the lower left corner
  drag X Y X Y FRAMES
  hold X Y X Y FRAMES         as drag, but the finger stays down until "release"
  point X Y                   the mouse rests there, with no finger down
  wheel NOTCHES               is turned there, away from the player
  turn                        lets the game run until the player may aim
  fight VOLLEYS               shoots until the stage is over; fails when it takes more volleys
  learn TUTORIAL              follows all tutorials until that one is learnt; fails when a light misses its button
  roam STEPS                  does anything at all, and fails when that leaves no way back to a shot; try many seeds
  army STAGE                  gives the player what somebody has who reaches that stage
  option NAME [VALUE]         does what testers can do, or gives a value to what they can change
  options                     their names and values
  open SCREEN                 shows a screen, or a dialog about privacy, without the way that leads there
  key Escape, Enter, Tab...
  type TEXT
  minimise, restore, focus on|off, quit
  disk full, disk free        whether anything can be written
  resize WIDTH HEIGHT         of the hidden screen, while the game runs
  value PATH                  what the screens show under that path
  stored KEY                  what is stored of the player
  expect value|stored X TEXT  fails when it is not that text
  tree [NAME]                 the active objects, indented
  shot FILE.png
)";

// 1/60 s of the game, and of its clock.
SetClock gameClock(0);
// Decides how Run draws its frames. With a window, --size and the resize command have no effect.
bool hasWindow = false;
std::optional<SoundRecorder> recorder;
// Globals are destroyed in reverse order, so the full disk below is gone before the meter is. Keep
// these two in this order.
std::optional<FrameMeter> meter;   // writes in the end, when the disk
std::optional<FullDisk> fullDisk;  // has room again
std::string commandLine;           // which is being executed

// Ends early once the game is quitting, so commands that come after "quit" run no more frames.
void Run(int frames) {
    for (int i = 0; i < frames && !Application::IsQuitting(); ++i) {
        // The clock moves before the frame, which so sees the new time.
        gameClock.Advance(1.0 / 60);
        // The meter runs the frame in place of the loop and notes which command it belonged to.
        if (meter) meter->RunFrame(commandLine);
        else Loop::RunFrame(hasWindow);
        if (recorder) recorder->TakeFrame();
    }
}

float Number(const std::string& word) {
    const auto number = Text::ToNumber(word);
    if (!number) throw InvalidArgument("\"" + word + "\" is no number");
    // Commands that need a whole number cut off the fraction: 2.9 frames are 2.
    return static_cast<float>(*number);
}

// The finger stays down for three frames, and one more lets the game notice that it is gone, so a
// tap takes four.
void Tap(Vec2 place) {
    Input::Press(place);
    Run(3);
    Input::Release();
    Run(1);
}

// Leaves the finger down, which Drag or the command "release" has to end. It takes one frame more
// than it is given, for the touch itself.
void Hold(Vec2 from, Vec2 to, int frames) {
    Input::Press(from);
    Run(1);
    for (int i = 1; i <= frames; ++i) {
        // Equal steps, the last of which lands exactly on the goal: 120 units in 12 frames are 10
        // each. With no frames the finger stays where it came down.
        Input::Move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
        Run(1);
    }
}

void Release() {
    Input::Release();
    Run(1);
}

void Drag(Vec2 from, Vec2 to, int frames) {
    Hold(from, to, frames);
    Release();
}

// What is to be seen of the army follows when the village comes into view.
void GiveArmy(int stage) {
    GivePresetArmy(stage);
    Plonko::UiUtils::UpdateContext();
    Plonko::PlayerUtils::UpdateContext();
}

// Any of the dialogs about privacy, with something in it.
void Show(Framework::DialogType type) {
    using Framework::ComplianceDialogController;
    // Filled in for all kinds of dialog at once, as any of them may be asked for.
    Framework::DialogOptions options;
    options.showWithAllowDeny = true;
    options.confirmationEmail = "me@example.org";
    options.ageOptions = {"13-17", "18-34", "35-49", "50+"};
    options.ageUser = "d41d8cd98f00b204e9800998ecf8427e";
    options.ageCooldownPeriodTimeLeft = 86399;
    options.header = "ToSPolicyChange_X7_Header";
    options.subHeader = "ToSPolicyChange_X7_SubHeader";
    options.linkText = "ToSPolicyChange_X7_LinkText";
    options.body = {"ToSPolicyChange_X7_Body1", "ToSPolicyChange_X7_Body2"};
    Need(Scene::Root().GetInChildren<ComplianceDialogController>(true), "the privacy service")
        .ShowDialog({type, options});
    Run(2);
}

void Open(const std::string& screen) {
    // Dialogs are looked up first, so a name that both lists know opens the dialog.
    if (const auto dialog = EnumFromName<Framework::DialogType>(screen)) return Show(*dialog);
    const auto type = EnumFromName<MenuSystem::MenuType>(screen);
    if (!type) throw InvalidArgument("there is no screen \"" + screen + "\"");
    Plonko::Main::Instance().Menus().PresentMenu(*type);
    // Two frames, so that the screen is there when the next command looks for something on it.
    Run(2);
}

// The screen of the battle is in front.
bool IsInBattle() { return Plonko::Main::Instance().Menus().ActiveMenu()->Type() == MenuSystem::MenuType::InGame; }

bool IsTurn(Plonko::GameStatus turn) {
    Plonko::Pool& battle = *Plonko::Pools::sharedInstance().game;
    // Outside a battle there may be no status at all, and then it is nobody's turn.
    return battle.hasGameStatus() && battle.gameStatus().value == turn;
}
bool IsTurnOfPlayer() { return IsTurn(Plonko::GameStatus::WAITING_INPUT); }

void PrintOptions() {
    for (const auto& category : Plonko::Debug::DebugPanelOptions::Instance().Categories()) {
        std::printf("%s\n", category.name.c_str());
        for (const auto& option : category.options) {
            // Options that have nothing to read are printed with their name alone.
            std::printf("  %s %s\n", option.name.c_str(), option.read ? option.read().c_str() : "");
        }
    }
}

Rect PlaceOnScreen(const SceneObject& object) {
    // Two opposite corners are converted and span the rectangle, which fits objects that are not
    // rotated.
    const Rect own = object.LocalRect();
    const Vec2 from = Screen::FromWorld(object.WorldPlacement().Apply(own.Min()));
    const Vec2 to = Screen::FromWorld(object.WorldPlacement().Apply(own.Max()));
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

// The tutorial that is shown, in the village or in a battle.
const Plonko::TutorialData* ShownTutorial() {
    // The addresses of the controllers are listed, not the controllers, because either may be null
    // at the time. The village is asked first.
    for (const auto* tutorials : {&Plonko::MainMenu::tutorialController, &Plonko::GameController::tutorialController}) {
        if (*tutorials && (*tutorials)->IsRunning()) return (*tutorials)->ActiveTutorial();
    }
    return nullptr;
}

// Fails when the light does not lie around a button with a narrow margin.
void CheckLight(const Rect& light, const std::string& tutorial) {
    constexpr float kMargin = 40;
    // The light is judged by what would take a tap in its middle. The first target there that is a
    // button is the one it should surround.
    const auto targets = TouchRouter::TargetsAt(light.Center());
    const auto button = std::ranges::find_if(targets, [](const SceneObject* each) { return each->Get<Button>(); });
    if (button == targets.end()) throw InvalidOperation(tutorial + " lights up no button");
    const Rect place = PlaceOnScreen(**button);
    // One distance for each side of the button. A button from 100 to 300 in a light from 80 to 330
    // has 20 and 30, which is fine. A light that begins at 110 gives -10 and cuts into it.
    const Vec2 below = place.Min() - light.Min(), above = light.Max() - place.Max();
    for (const float margin : {below.x, below.y, above.x, above.y}) {
        if (margin < 0 || margin > kMargin) throw InvalidOperation(tutorial + " misses " + (*button)->name);
    }
}

// Reads the tutorial and does what it asks for, in the light if there is any.
void Follow(const Plonko::TutorialData& tutorial) {
    // Two and a half seconds, as for somebody who reads.
    Run(150);
    const auto lights = Plonko::TutorialPlaces(tutorial, Screen::Size()).highlights;
    if (tutorial.dismissWhen == "tap_highlight") CheckLight(lights.at(0), tutorial.id);
    // Without a light a tap in the middle of the screen has to do.
    Tap(lights.empty() ? Screen::Size() / 2 : lights[0].Center());
    // Another tutorial may follow at once, so only the same one still being there is a failure.
    if (ShownTutorial() == &tutorial) throw InvalidOperation(tutorial.id + " does not end");
}

void Learn(const std::string& id) {
    for (int frames = 0;; ++frames) {
        // Counts rounds, not frames: following a tutorial takes many frames but is one round.
        if (frames > 1000) throw InvalidOperation("nobody teaches that");
        Run(1);
        const Plonko::TutorialData* shown = ShownTutorial();
        if (!shown) continue;
        Follow(*shown);
        // Other tutorials on the way are followed too, since the wanted one may come only after
        // them.
        if (shown->id == id) return;
    }
}

// Follows the tutorials that hold the battle up. The stage may end meanwhile.
void AwaitTurn() {
    for (int frames = 0; IsInBattle(); ++frames) {
        if (frames > 10'000) throw InvalidOperation("the turn never comes back to the player");
        const Plonko::TutorialData* shown = ShownTutorial();
        // Looked at before the turn, because the status may already be that of the player while a
        // tutorial still holds the battle. Tutorials that do not pause it are left alone.
        if (shown && shown->pauseGame) Follow(*shown);
        else if (IsTurnOfPlayer()) return;
        else Run(1);
    }
}

void Fight(int volleys) {
    // The sides alternate, so that the volleys do not all go to the same part of the field.
    constexpr std::array kAims = {-340.0f, 340.0f, -160.0f, 160.0f, 0.0f};  // from the middle of the screen
    const Vec2 middle = Screen::Size() / 2;
    for (int i = 0; IsInBattle(); ++i) {
        if (i > volleys) throw InvalidOperation("the stage is not over yet");
        AwaitTurn();
        // The stage may have ended during the wait, so this is asked again. On a screen of 1080 by
        // 1920 the first drag leads from 540, 700 to 200, 1400.
        if (IsInBattle()) Drag(middle - Vec2{0, 260}, middle + Vec2{kAims[i % kAims.size()], 440}, 12);
    }
    Run(120);  // clouds
}

SceneObject& FindObject(const std::string& path) {
    SceneObject* object = &Scene::Root();
    // Each name is searched for at any depth below the one before, so "Screen/NAME" need not give
    // what lies between. The first match is final: if the next name is not below it, the search
    // fails, even when another object has the same name.
    for (const std::string& name : Text::Split(path, '/')) {
        SceneObject* found = nullptr;
        const std::function<void(SceneObject&)> search = [&](SceneObject& in) {
            for (const auto& child : in.Children()) {
                // An object that is not active hides all that is below it. Once something is
                // found, the remaining children are passed over.
                if (found || !child->IsActiveSelf()) continue;
                // The child itself is compared before its own children, so the upper one of two
                // nested objects with the same name is found.
                if (child->name == name) found = child.get();
                else search(*child);
            }
        };
        search(*object);
        if (!found) throw InvalidArgument("there is no active object \"" + path + "\"");
        object = found;
    }
    return *object;
}

bool IsWithin(const SceneObject* object, const SceneObject& above) {
    // Goes up from the object to the root. The object counts as being within itself.
    for (; object; object = object->Parent()) {
        if (object == &above) return true;
    }
    return false;
}

void Press(const std::string& name) {
    SceneObject& object = FindObject(name);
    const Vec2 place = PlaceOnScreen(object).Center();
    const auto targets = TouchRouter::TargetsAt(place);
    // Both checks come before the tap, so a press that fails here has not touched the game.
    if (targets.empty()) throw InvalidOperation("nothing takes a tap on \"" + name + "\"");
    // The foremost target takes the tap. It may also be a part of the named object, such as a
    // button inside a panel.
    if (!IsWithin(targets.front(), object)) {
        throw InvalidOperation("\"" + targets.front()->name + "\" lies over \"" + name + "\"");
    }
    Tap(place);
    // Can be asked only after the tap, as it is about the touch just made.
    if (!TouchRouter::IsMeant()) throw InvalidOperation("\"" + name + "\" has come too short a time ago to be meant");
}

// A tap anywhere or on a button, an aim, a key, a look at another window, or nothing.
void DoAnything(Random& whim) {
    const Vec2 size = Screen::Size(), anywhere{whim.Float(0, size.x), whim.Float(0, size.y)};
    switch (whim.Int(0, 10)) {
        case 0: return Tap(anywhere);
        case 1: return Drag({size.x / 2, 700}, anywhere, whim.Int(1, 12));
        case 2:
            Input::PressKey(Key::Escape);
            Run(1);
            return Loop::Pause(false);  // in the village it minimises
        // As if the player looked at another app and came straight back.
        case 3: Loop::Pause(true); return Loop::Pause(false);
        case 4:
        case 5: return Run(whim.Int(1, 200));
        default: break;
    }
    // Reached by the values without a case of their own, which makes a button the most frequent
    // choice.
    const auto buttons = Scene::FindComponents<Button>();
    if (buttons.empty()) return Run(1);
    // The button may be covered by something else. The tap is made all the same, and whatever lies
    // on top takes it.
    Tap(PlaceOnScreen(buttons[whim.Int(0, static_cast<int>(buttons.size()))]->Object()).Center());
}

void Roam(int steps) {
    // One number drawn from the game's generators seeds this one, so the choices made here do not
    // use up any more of theirs.
    Random whim(Random::Looks().Next());
    for (int i = 0; i < steps; ++i) DoAnything(whim);
    // First the player must get a turn and then a volley must be under way, which proves that a
    // shot was possible. Each of the two may take some 5000 actions, and those are the same random
    // ones as before.
    for (const Plonko::GameStatus turn : {Plonko::GameStatus::WAITING_INPUT, Plonko::GameStatus::PLAYER_ATTACKING}) {
        for (int i = 0; !IsTurn(turn); ++i) {
            if (i > 5000) throw InvalidOperation("there is no way back to a shot");
            DoAnything(whim);
        }
    }
}

void PrintTree(const SceneObject& object, int depth) {
    // Leaves out the whole branch, also the children that are active themselves.
    if (!object.IsActiveSelf()) return;
    const Vec3 at = object.Position();
    // The width of an empty text makes the indentation: depth 3 gives six blanks.
    std::printf("%*s%s (%.2f, %.2f)\n", depth * 2, "", object.name.c_str(), at.x, at.y);
    for (const auto& child : object.Children()) PrintTree(*child, depth + 1);
}

std::string Stored(const std::string& key) {
    const PreferenceStore& store = PreferenceStore::Instance();
    // A missing key gives an empty text, so "expect stored KEY" with nothing after it checks that
    // nothing is stored.
    if (!store.Has(key)) return "";
    // The kind of a stored value is not known here, so it is tried as a text, then as a number
    // with a fraction. What is empty and zero in these is read as a whole number, so a stored 0 is
    // answered as "0".
    if (const std::string text = store.GetString(key); !text.empty()) return text;
    if (const float number = store.GetFloat(key); number != 0) return Text::Of(number);
    return std::to_string(store.GetInt(key));
}

std::string Answer(const std::string& question, const std::string& about) {
    if (question == "value") return ZazaVediv::Plonko::ReadUi(about);
    if (question == "stored") return Stored(about);
    throw InvalidArgument("\"" + question + "\" is nothing that can be asked");
}

void Expect(const Words& words) {
    // Blanks in a row were already lost when the line was split, so an answer that contains two
    // together cannot be matched.
    const std::string expected = Text::Join(std::span(words).subspan(2), " ");
    const std::string answer = Answer(words[0], words[1]);
    if (answer != expected) throw InvalidOperation("it is \"" + answer + "\"");
}

struct Command {
    std::string_view name;
    // Words after the name. More are allowed: some commands join them to one text, others ignore
    // them.
    size_t leastWords;
    // A plain function pointer, so the lambdas in the table cannot capture anything. What they
    // share are the globals above.
    void (*run)(const Words& words);
};

// Names are compared as a whole and in this order. A new command needs a line in kUsage too, as
// that text is written by hand.
constexpr std::array kCommands = {
    Command{"wait", 1, [](const Words& w) { Run(static_cast<int>(Number(w[0]))); }},
    Command{"press", 1, [](const Words& w) { Press(Text::Join(w, " ")); }},
    Command{"tap", 2,
            [](const Words& w) {
                Tap({Number(w[0]), Number(w[1])});
            }},
    Command{"drag", 5,
            [](const Words& w) {
                Drag({Number(w[0]), Number(w[1])}, {Number(w[2]), Number(w[3])}, static_cast<int>(Number(w[4])));
            }},
    Command{"hold", 5,
            [](const Words& w) {
                Hold({Number(w[0]), Number(w[1])}, {Number(w[2]), Number(w[3])}, static_cast<int>(Number(w[4])));
            }},
    Command{"release", 0, [](const Words&) { Release(); }},
    Command{"point", 2,
            [](const Words& w) {
                // Moving without a press before it is what makes this the mouse and not a finger.
                Input::Move({Number(w[0]), Number(w[1])});
                Run(1);
            }},
    Command{"wheel", 1,
            [](const Words& w) {
                Input::TurnWheel({0, Number(w[0])});
                Run(1);
            }},
    Command{"army", 1, [](const Words& w) { GiveArmy(static_cast<int>(Number(w[0]))); }},
    Command{"option", 1,
            [](const Words& w) {
                // A missing value is passed on as an empty text.
                Plonko::Debug::DebugPanelOptions::Instance().Use(w[0], w.size() > 1 ? w[1] : "");
                Run(1);
            }},
    Command{"options", 0, [](const Words&) { PrintOptions(); }},
    Command{"open", 1, [](const Words& w) { Open(w[0]); }},
    Command{"turn", 0, [](const Words&) { AwaitTurn(); }},
    Command{"fight", 1, [](const Words& w) { Fight(static_cast<int>(Number(w[0]))); }},
    Command{"learn", 1, [](const Words& w) { Learn(w[0]); }},
    Command{"roam", 1, [](const Words& w) { Roam(static_cast<int>(Number(w[0]))); }},
    Command{"key", 1,
            [](const Words& w) {
                const auto key = EnumFromName<Key>(w[0]);
                if (!key) throw InvalidArgument("there is no key \"" + w[0] + "\"");
                Input::PressKey(*key);
                Run(1);
            }},
    Command{"type", 1,
            [](const Words& w) {
                Input::Type(Text::Join(w, " "));
                Run(1);
            }},
    Command{"minimise", 0, [](const Words&) { Loop::Pause(true); }},
    Command{"restore", 0, [](const Words&) { Loop::Pause(false); }},
    Command{"focus", 1, [](const Words& w) { Loop::Focus(w[0] == "on"); }},
    Command{"disk", 1, [](const Words& w) { w[0] == "full" ? void(fullDisk.emplace()) : fullDisk.reset(); }},
    Command{"resize", 2,
            [](const Words& w) {
                // The hidden screen is opened anew with the other size while the game keeps
                // running.
                if (!hasWindow) Screen::OpenHidden(static_cast<int>(Number(w[0])), static_cast<int>(Number(w[1])));
                Run(1);
            }},
    Command{"quit", 0, [](const Words&) { Loop::Close(); }},
    Command{"value", 1, [](const Words& w) { std::puts(Answer("value", w[0]).c_str()); }},
    Command{"stored", 1, [](const Words& w) { std::puts(Answer("stored", w[0]).c_str()); }},
    Command{"expect", 2, Expect},
    Command{"tree", 0, [](const Words& w) { PrintTree(w.empty() ? Scene::Root() : FindObject(w[0]), 0); }},
    Command{"shot", 1,
            [](const Words& w) {
                Screen::Shot(w[0]);
                // The path is the answer to this command, so whoever reads the output knows which
                // picture is ready.
                std::puts(w[0].c_str());
            }},
};

void Execute(const std::string& line) {
    Words words;
    for (std::string& word : Text::Split(line, ' ')) {
        // Several blanks in a row give empty words, which are dropped.
        if (!word.empty()) words.push_back(std::move(word));
    }
    // Needs at least one word, which Play ensures by passing over empty lines.
    const std::string name = words[0];
    words.erase(words.begin());
    for (const Command& command : kCommands) {
        if (command.name != name) continue;
        if (words.size() < command.leastWords) throw InvalidArgument("it needs more words");
        // The game may catch an exception itself and only log it. Comparing the count before and
        // after the command makes such a one fail the script too.
        const int exceptions = Log::Count(Log::Channel::Exception);
        command.run(words);
        // While the disk is full, exceptions are expected and do not count. This is read after the
        // command, so "disk full" is already covered by it.
        const bool isWell = fullDisk || Log::Count(Log::Channel::Exception) == exceptions;
        if (!isWell) throw InvalidOperation("an exception was logged");
        return;
    }
    throw InvalidArgument("there is no such command");
}

bool Play(std::istream& script) {
    std::string line;
    // Empty lines and comments are counted too, so the number matches the script.
    for (int number = 1; std::getline(script, line); ++number) {
        line = Text::Trim(line);
        if (line.empty() || line.starts_with('#')) continue;
        // Set before the command runs, as the meter reads it with each frame.
        commandLine = line;
        try {
            Execute(line);
        } catch (const std::exception& error) {
            std::fprintf(stderr, "line %d: %s: %s\n", number, line.c_str(), error.what());
            return false;
        }
    }
    return true;
}

}  // namespace

int main(int count, char** arguments) {
    AnswerHelp(count, arguments, kUsage);
    std::string script, data, time = "2027-01-01T12:00:00Z";
    int width = 1080, height = 1920;
    uint64_t seed = 1;
    bool isAsked = false, isDebug = false;
    for (int i = 1; i < count; ++i) {
        const std::string_view option = arguments[i];
        // A last word has nothing after it, and then the value is empty. Options that take a value
        // step over it themselves.
        const char* value = i + 1 < count ? arguments[i + 1] : "";
        if (option == "--window") hasWindow = true;
        else if (option == "--ask") isAsked = true;
        else if (option == "--debug") isDebug = true;
        else if (option == "--locale") Device::Instance().locale = value, ++i;
        else if (option == "--log") Log::PrintToConsole(Log::Console::All);
        else if (option == "--sound") recorder.emplace(value), ++i;
        else if (option == "--frames") meter.emplace(value), ++i;
        else if (option == "--seed") seed = std::strtoull(value, nullptr, 10), ++i;
        else if (option == "--data") data = value, ++i;
        else if (option == "--time") time = value, ++i;
        else if (option == "--size" && std::sscanf(value, "%dx%d", &width, &height) == 2) ++i;
        else if (!option.starts_with("-")) script = option;
        else return std::fputs(kUsage, stderr), 2;
    }
    const auto start = DateTime::FromIso(time);
    // Without a script this stays unopened, which is no error, as the commands then come from the
    // standard input.
    std::ifstream file(script);
    if (!start || (!script.empty() && !file)) return std::fputs(kUsage, stderr), 2;

    // The clock gets its date before the game reads it for the first time, or the start would
    // depend on the real day.
    gameClock.SetUtcTicks(start->Ticks());
    Clock::Use(&gameClock);
    Random::Seed(seed);
    static const TemporaryFolder passing;  // outlives the preferences, which are still written at the very end
    Folders::KeepAllIn(data.empty() ? passing.Path() : data);
    // Two programs that write to the same folder would spoil each other's data, so the second one
    // gives up.
    if (FolderClaim::Take(Folders::Data()) != FolderClaim::Answer::Taken) {
        return std::fprintf(stderr, "Another program uses %s.\n", data.c_str()), 2;
    }
    if (hasWindow) Screen::OpenWindow("Plonko");
    else {
        Screen::OpenHidden(width, height);
        // No sound device is needed without a window. The 0 leaves a driver alone that was already
        // chosen in the environment.
        setenv("SDL_AUDIODRIVER", "dummy", 0);
    }

    setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1);  // reminders are for players
    // Addresses are printed instead of opened, so a script can check them. The count of printed
    // characters tells the game that it worked.
    Desktop::opener = [](const std::string& address) { return std::printf("opened: %s\n", address.c_str()) > 0; };

    ZazaVediv::Plonko::StartGame();
    if (isDebug) Plonko::Debug::OptionsPanel::Install();
    // Comes before the script, whose first command so finds these questions already answered.
    if (!isAsked) AnswerFirstQuestions();
    const bool succeeded = Play(script.empty() ? std::cin : file);
    // A script that ended with "quit" has closed the game already, so it is only told. Otherwise
    // it is closed here.
    Application::IsQuitting() ? Loop::NotifyQuit() : Loop::Close();
    std::fflush(stdout);
    return succeeded ? 0 : 1;
}
