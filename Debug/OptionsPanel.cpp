/*
 * Builds a row for each option and turns taps, keys and typed text into uses of options. They meet
 * in Use, which either writes a value or puts the option's name into the search field to wait for
 * one. Success comes back through PropertyChanged, failure as an exception, and both end as a
 * message. The groups stand in the order of DebugPanelOptions::Categories, and Filter relies on
 * that.
 */
#include "Debug/OptionsPanel.h"

#include <algorithm>

#include "Debug/AdsTestMenu/TestDemo.h"
#include "Debug/DebugPanelOptions.h"
#include "Debug/DebugScripts.h"
#include "Debug/OptionRow.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Game/Player/PlayerUtils.h"

namespace ZazaVediv::Plonko::Debug {

using namespace Engine;

namespace {

constexpr Color kSaid{0.6f, 0.65f, 0.72f, 1}, kWrong{1, 0.5f, 0.45f, 1};

// "gold 5000"
struct Wish {
    std::string name, value;

    explicit Wish(const std::string& typed) {
        const std::string text(Text::Trim(typed));
        // Without a blank, find gives npos, which is cut to the length: "gold" has an empty value.
        // Only the first blank splits, so a value may hold more of them.
        const size_t end = std::min(text.find(' '), text.size());
        name = Text::Lower(text.substr(0, end));
        value = Text::Trim(text.substr(end));
    }
};

// The second text must be in lower case already. An empty one is found everywhere, so an empty
// search shows all rows.
bool Contains(const std::string& text, const std::string& lower) {
    return Text::Lower(text).find(lower) != std::string::npos;
}

}  // namespace

void OptionsPanel::Install() {
    RegisterDebugScripts();
    Scene::Survive(SceneTemplate::Load("Debug/OptionsPanel").Instantiate());
}

void OptionsPanel::OnCreate() {
    // Both columns are about as long.
    const auto& categories = DebugPanelOptions::Instance().Categories();
    size_t options = 0, placed = 0;
    for (const DebugCategory& category : categories) options += category.options.size();
    for (const DebugCategory& category : categories) {
        // A category goes left while less than half of the options are placed. Sizes 4, 3 and 5
        // make a half of 6: the first two start at 0 and 4 and go left, the third starts at 7 and
        // goes right.
        Add(category, placed < options / 2 ? *left : *right);
        placed += category.options.size();
    }

    handle->OnClick.Subscribe(this, [this] { SetShown(true); }).Keep();
    closeButton->OnClick.Subscribe(this, [this] { SetShown(false); }).Keep();
    const auto testAds = [this] {
        SetShown(false);
        Tarvo::Ads::DebugMenu::TestDemo::Open();
    };
    adsButton->OnClick.Subscribe(this, testAds).Keep();
    search->OnChange.Subscribe(this, [this](const std::string&) { Filter(); }).Keep();
    Input::OnKey.Subscribe(this, [this](Key key) { Take(key); }).Keep();
    // Listens to the event instead of reporting in Write, so that options used by scripts are told
    // here too.
    const auto tell = [this](const DebugPanelOptions& options, const std::string& name) {
        const DebugOption& option = options.Get(name);
        Say(option.read ? name + " is " + option.read() + " now." : name + ": done.", kSaid);
    };
    DebugPanelOptions::Instance().PropertyChanged.Subscribe(this, tell).Keep();
    Filter();
}

void OptionsPanel::Add(const DebugCategory& category, SceneObject& column) {
    Group& group = _groups.emplace_back();
    group.title = SceneTemplate::Load("Debug/Category").Instantiate(&column);
    group.title->GetInChildren<Label>()->text = category.name;
    for (const DebugOption& option : category.options) {
        OptionRow& row = *SceneTemplate::Load("Debug/Option").Instantiate(&column).Get<OptionRow>();
        row.Object().name = option.name;
        row.Show(option);
        row.OnChosen.Subscribe(this, [this, &row] { Use(row, ""); }).Keep();
        row.OnStep.Subscribe(this, [this, &row](const std::string& value) { Use(row, value); }).Keep();
        group.rows.push_back(row);
    }
}

void OptionsPanel::OnFrame() {
    // Asks on each frame until the panel was shown or hidden once. Opening it by hand before that
    // counts, so it doesn't pop up again.
    if (!_wasShown && PlayerUtils::HasGame()) SetShown(true);
    // Repeated on each frame, so that typing still reaches the search after a tap elsewhere.
    if (board->IsActive()) search->Focus();
}

void OptionsPanel::SetShown(bool shown) {
    _wasShown = true;
    // Past this line the board really changes, so the keyboard claim is made and released together
    // with it.
    if (board->IsActiveSelf() == shown) return;
    if (shown) _keyboard.emplace();
    else _keyboard.reset();
    board->SetActive(shown);
    handle->Object().SetActive(!shown);
    Say("Tab: next    Enter: use    Escape: back    F12: open and close", kSaid);
}

void OptionsPanel::Take(Key key) {
    // Comes before the test below, since this key must also work while the board is closed.
    if (key == Key::F12) return SetShown(!board->IsActive());
    if (!board->IsActive()) return;
    Input::TakeKey(key);
    if (key == Key::Tab) MarkNext();
    // Nothing is marked when no row matches, and Enter then does nothing. "gold 5000" passes 5000;
    // "gold" alone passes an empty value, which acts like a tap.
    if (key == Key::Enter && _marked) Use(*_marked, Wish(search->Text()).value);
    // The first Escape clears the text, and the next one closes the board.
    if (key == Key::Escape) search->Text().empty() ? SetShown(false) : search->SetText("");
}

// Looks for the name in those of options and categories.
void OptionsPanel::Filter() {
    const Wish wish(search->Text());
    hint->Object().SetActive(search->Text().empty());
    const auto& categories = DebugPanelOptions::Instance().Categories();
    for (size_t i = 0; i < _groups.size(); ++i) {
        // A match in the category's name shows all of its rows, whatever they are called.
        const bool isWhole = Contains(categories[i].name, wish.name);
        bool isAny = false;
        for (const auto& row : _groups[i].rows) {
            const bool isFound = isWhole || Contains(row->Option().name, wish.name);
            row->Object().SetActive(isFound);
            isAny |= isFound;
        }
        _groups[i].title->SetActive(isAny);
    }
    // With no name typed all rows are visible, so the present mark can stay.
    if (wish.name.empty()) return Mark(_marked.Get());
    const auto found = FoundRows();
    // A full match wins over the order of rows: "gold" marks Gold even if a longer name containing
    // it stands higher.
    const auto exact = std::ranges::find_if(
        found, [&](const OptionRow* row) { return Text::EqualNoCase(row->Option().name, wish.name); });
    Mark(exact != found.end() ? *exact : found.empty() ? nullptr : found.front());
}

std::vector<OptionRow*> OptionsPanel::FoundRows() const {
    std::vector<OptionRow*> found;
    for (const Group& group : _groups) {
        for (const auto& row : group.rows) {
            // Asks for the row's own flag, the one that Filter sets, and not whether the board
            // around it is open.
            if (row->Object().IsActiveSelf()) found.push_back(row.Get());
        }
    }
    return found;
}

void OptionsPanel::Mark(OptionRow* row) {
    _marked = row;
    for (const Group& group : _groups) {
        for (const auto& each : group.rows) each->Mark(each.Get() == row);
    }
}

void OptionsPanel::MarkNext() {
    const auto found = FoundRows();
    if (found.empty()) return;
    // Goes back to the first row after the last one, and also starts there when the marked row was
    // filtered out.
    const auto now = std::ranges::find(found, _marked.Get());
    Mark(now == found.end() || now + 1 == found.end() ? found.front() : now[1]);
}

void OptionsPanel::Use(OptionRow& row, const std::string& value) {
    const DebugOption& option = row.Option();
    // Marked before the write, because Write empties the search and Filter then keeps the mark;
    // Enter can use the same option again.
    Mark(&row);
    // A given value is written whatever the kind. Without one, a button is used, a choice moves
    // on, and a number has to wait for typing.
    if (!value.empty() || option.kind == DebugOption::Kind::Button) {
        Write(option, value);
    } else if (option.kind == DebugOption::Kind::Choice) {
        Write(option, option.NextChoice());
    } else {
        search->SetText(option.name + " ");  // for its value
    }
}

void OptionsPanel::Write(const DebugOption& option, const std::string& value) {
    try {
        DebugPanelOptions::Instance().Use(option.name, value);
        // Reached only when the option took the value. After an exception the text stays, so that
        // it can be corrected.
        search->SetText("");
    } catch (const std::exception& error) {
        Say(option.name + ": " + error.what(), kWrong);
    }
}

void OptionsPanel::Say(const std::string& text, Color color) {
    message->text = text;
    message->color = color;
}

}  // namespace ZazaVediv::Plonko::Debug
