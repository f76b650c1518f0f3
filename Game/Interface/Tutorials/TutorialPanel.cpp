/*
 * Dims the screen through one image, whose pixels form a mask with a rounded hole for each
 * highlight, and turns touches into events for the owner. The setters fill the panel after Show,
 * and each frame adds to the time in sight. OnPointerDown weighs that time, the highlights and
 * what lies beneath the panel, and then passes the touch on, raises events or makes the text hop.
 * Highlights are kept in the panel's own coordinates, so touches are converted to these first.
 */
#include "Game/Interface/Tutorials/TutorialPanel.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/TouchRouter.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Tween.h"
#include "Engine/SceneFiles/Animator.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/HopOnGrowth.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Player/HatFactory.h"

namespace ZazaVediv::Plonko {

using Engine::Pixels;
using Engine::Rect;
using Engine::Vec2;

namespace {

constexpr auto kDim = Engine::Color::FromHex(0x001225be);
constexpr float kCorner = 12;  // how far the corners of a highlight are rounded

// Somebody who reads fast takes so long. Whoever taps sooner has not read it.
float SecondsToRead(std::string_view text) {
    // A text of 84 letters below 0x2E80 takes 84 / 42 = 2 seconds; 42 characters from there on
    // count as 105 letters, so 2.5 seconds. An empty text takes none.
    constexpr float kLettersPerSecond = 42, kLettersInOneFromAsia = 2.5f;
    constexpr char32_t kFirstFromAsia = 0x2E80;
    float letters = 0;
    while (!text.empty()) {
        letters += Engine::Text::TakeCharacter(text) < kFirstFromAsia ? 1 : kLettersInOneFromAsia;
    }
    return letters / kLettersPerSecond;
}

// Makes a hole with rounded corners; what lies outside of the mask is left out.
void CutOut(const Rect& hole, Pixels& mask) {
    const float corner = std::min({kCorner, hole.width / 2, hole.height / 2});
    const int bottom = std::max(0, static_cast<int>(hole.y));
    const int top = std::min(mask.Height(), static_cast<int>(hole.Max().y));
    for (int y = bottom; y < top; ++y) {
        // From the middle of this row to the nearer end of the hole. Near an end the circle of the
        // corner pushes both sides in: with a corner of 12 and toEnd 0.5, up is 11.5 and the inset
        // 12 - sqrt(144 - 132.25), about 8.6. From toEnd 12 on it is 0.
        const float toEnd = std::min(y + 0.5f - hole.y, hole.Max().y - y - 0.5f);
        const float up = std::max(0.0f, corner - toEnd);
        const float inset = corner - std::sqrt(corner * corner - up * up);
        const int left = std::clamp(static_cast<int>(hole.x + inset), 0, mask.Width());
        // Bounded by left, so a hole beside the mask gives an empty range and not a reversed one.
        const int right = std::clamp(static_cast<int>(hole.Max().x - inset), left, mask.Width());
        // The mask's rows run from the top down while y counts from the bottom up.
        const auto row = mask.Rows().begin() + static_cast<ptrdiff_t>(mask.Height() - 1 - y) * mask.Width();
        std::fill(row + left, row + right, 0);
    }
}

}  // namespace

TutorialPanel& TutorialPanel::Show() {
    auto* screens = Engine::Scene::FindComponent<MenuSystem::MenuManager>();
    Engine::SceneObject& parent = Engine::Need(screens, "what holds the screens").Object();
    return *Engine::SceneTemplate::Load("Prefab/TutorialPanel").Instantiate(&parent).Get<TutorialPanel>();
}

// The dark goes by and by, and together with that of the next step, which comes meanwhile, it is as dark as before.
void TutorialPanel::Destroy() {
    Engine::SceneObject& dark = image->Object();
    // Moved out first, so that the dark outlives the panel destroyed below. It then needs the
    // panel's alpha as its own.
    dark.SetParent(Object().Parent(), Engine::SceneObject::Keep::LocalPlace);
    dark.alpha = Object().alpha;
    Engine::Tween::Alpha(dark, 0, 0.2f).Ease(Engine::Ease::InCubic).IgnoreTimeScale().OnComplete([&dark] {
        dark.Destroy();
    });
    Object().Destroy();
}

void TutorialPanel::ComeLate() { Object().Get<Engine::Animator>()->Play("late"); }

void TutorialPanel::OnCreate() {
    // Dims the whole screen until the first highlight, when DrawMask puts the colour into the
    // pixels instead.
    image->style.color = kDim;
    if (const HatData* worn = HatFactory::Instance().GetHat(HatFactory::Instance().SelectedHatId())) {
        hat->sprite = Engine::Sprite::Load(worn->hatImage);
    }
    nextButton->OnClick.Subscribe(this, [this] { ButtonClick(); }).Keep();
}

void TutorialPanel::SetText(const std::string& value) { text->text = value; }
void TutorialPanel::SetPopupPosition(Vec2 position) { popupTransform->SetAnchoredPosition(position); }

void TutorialPanel::SetAimShootPopUpActive(bool active) {
    AimShootPopUp->SetActive(active);
    popupTransform->SetActive(!active);
}

void TutorialPanel::SetHighlight(const Rect& highlight) {
    const Rect panel = Object().LocalRect();
    // On a panel of 1080 x 1920 around its middle, panel.x is -540, so an x of 100 is kept as
    // -440. When the panel grows to a width of 1200, DrawMask cuts that hole at -440 + 600 = 160.
    _highlights.push_back({highlight.x + panel.x, highlight.y + panel.y, highlight.width, highlight.height});
    DrawMask();
}

void TutorialPanel::SetAnimationActive(bool active) { animationTransform->SetActive(active); }
void TutorialPanel::SetAnimationPosition(Vec2 position) {
    const Rect panel = Object().LocalRect();
    animationTransform->SetAnchoredPosition(position + Vec2{panel.x, panel.y});
}
void TutorialPanel::SetArrowActive(bool active) { arrowTransform->SetActive(active); }

void TutorialPanel::SetArrowPosition(Vec2 position, float rotation) {
    arrowTransform->SetAnchoredPosition(position);
    arrowTransform->SetRotation(rotation);
}

void TutorialPanel::PointAt(Vec2 worldPlace) {
    constexpr Vec2 kAbove{0, 120};
    SetArrowPosition(Object().WorldPlacement().Inverse().Apply(worldPlace) + kAbove, 0);
    SetArrowActive(true);
}

void TutorialPanel::SetButtonText(const std::string& value) { nextButtonText->text = value; }

void TutorialPanel::SetButtonSizeAndPosition(const Rect& place) {
    nextButton->Object().SetAnchoredPosition(place.Min());
    nextButton->Object().SetSize(place.Size());
}

void TutorialPanel::SetButtonState(bool shown) { nextButton->Object().SetActive(shown); }

void TutorialPanel::ButtonClick() {
    GameServices::GetAudioService().PlayEffect("uitap");
    OnButtonClick.Raise();
}

Engine::SceneObject* TutorialPanel::Below(Vec2 screenPlace) const {
    const auto targets = Engine::TouchRouter::TargetsAt(screenPlace);
    const auto below = std::ranges::find_if(targets, [&](const auto* each) { return each != &Object(); });
    return below == targets.end() ? nullptr : *below;
}

bool TutorialPanel::HasLitButton() const {
    return std::ranges::any_of(_highlights, [&](const Rect& each) {
        // Only the middle of a highlight is tried, so a button counts as lit when it lies there.
        const Engine::SceneObject* lit =
            Below(Engine::Screen::FromWorld(Object().WorldPlacement().Apply(each.Center())));
        return lit && lit->Get<Engine::Button>();
    });
}

void TutorialPanel::OnPointerDown(const Engine::Finger& finger) {
    const Vec2 place = Object().WorldPlacement().Inverse().Apply(finger.WorldPosition());
    const bool isLit = std::ranges::any_of(_highlights, [&](const Rect& each) { return each.Contains(place); });
    Engine::SceneObject* touched = isLit ? Below(finger.position) : nullptr;
    const bool isButton = touched && touched->Get<Engine::Button>();
    if (isButton && (Engine::TouchRouter::IsMeant() || HasBeenRead())) {
        // A handler of OnClickHighlight may destroy the button; the Ref tells afterwards whether
        // it is still there to be clicked.
        const Engine::Ref<Engine::SceneObject> button = *touched;
        OnClickHighlight.Raise();
        if (button) Engine::TouchRouter::Click(*button, finger);
        OnFingerDown.Raise();
        return;
    }
    Engine::TouchRouter::Take();  // whoever taps on and on means the text, and launches nothing
    // Lit, but with no target beneath: this is the field to aim on. The hidden aimLine also tells
    // OnPointerUp that a try is under way.
    if (isLit && !touched && AimShootPopUp->IsActiveSelf()) {
        // The very first try to aim counts. The player's own line takes the place of the one that shows him how.
        Engine::TouchRouter::LetThrough();
        aimLine->SetActive(false);
    } else if (isButton || !HasBeenRead()) {
        // No event is raised here, so the owner does not move on.
        Hop(*popupTransform, 0.06f, 0.25f).IgnoreTimeScale();  // look, there is a text
    } else {
        // With no lit button to press, a press anywhere stands for it. OnFingerDown or
        // OnClickOther follows; without highlights it is OnClickOther alone.
        if (!_highlights.empty() && !HasLitButton()) OnClickHighlight.Raise();
        (isLit ? OnFingerDown : OnClickOther).Raise();
    }
}

void TutorialPanel::OnPointerUp(const Engine::Finger& finger) {
    if (aimLine->IsActiveSelf()) return;  // nobody was trying
    aimLine->SetActive(true);
    // A short tap before the text could be read only brings the line back, while a drag counts at
    // any time.
    if (Engine::TouchRouter::IsDrag(finger) || HasBeenRead()) OnFingerDown.Raise();
}

bool TutorialPanel::HasBeenRead() const { return _secondsInSight >= SecondsToRead(text->text); }

// Everything behind the highlights keeps its place when the window changes; the mask has to cover the new rest.
void TutorialPanel::OnFrame() {
    // Counts only at full alpha, so a panel still fading in gains no reading time. Unscaled time
    // runs on while the game is stopped.
    if (Object().alpha == 1) _secondsInSight += Engine::Time::UnscaledDelta();
    if (!_highlights.empty() && Object().Size() != _maskSize) DrawMask();
}

void TutorialPanel::DrawMask() {
    _maskSize = Object().Size();
    const Rect panel = Object().LocalRect();
    Pixels mask(static_cast<int>(panel.width), static_cast<int>(panel.height), kDim);
    for (const Rect& each : _highlights) CutOut({each.x - panel.x, each.y - panel.y, each.width, each.height}, mask);
    image->sprite = Engine::Sprite::Of(std::move(mask));
    image->style.color = {};
}

}  // namespace ZazaVediv::Plonko
