/*
 * Shows a card about the game for some seconds and tells how far the player got. Open draws a card
 * at random from the JSON list and fills the template; OnFrame then counts the time, and OnEarned
 * reports when it is full. Outcomes go out through _tell while the card is still up, whereas
 * leaving merely ends the interlude.
 */
#include "Ads/HouseSdk/AdCard.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Assets.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Input/Input.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Localisation/TermText.h"
#include "Engine/Loop/Interlude.h"
#include "Engine/Records/Json.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/Widgets/Button.h"

namespace Tarvo::Ads::House {

using Engine::Localisation;

constexpr Engine::Vec2 kPictureRoom{620, 560};

// A card stays if it names no offer, if isOfferOpen is not set, or if that says yes. The file is
// read anew on each call, so the answer follows the game's state.
std::vector<CardContent> AdCard::Contents() {
    auto contents = Engine::FromOwnJson<std::vector<CardContent>>(Engine::Assets::Read("Data/adcards.json"));
    std::erase_if(contents, [](const CardContent& card) {
        return !card.offer.empty() && isOfferOpen && !isOfferOpen(card.offer);
    });
    return contents;
}

CardContent AdCard::Draw() {
    const auto contents = Contents();
    // at() throws when no card is left, so the list needs one without an offer.
    return contents.at(Engine::Random::Looks().Int(0, static_cast<int>(contents.size())));
}

void AdCard::Open(Engine::SceneObject& cover, float seconds, bool isRewarded, Tell tell) {
    Engine::RegisterScripts<AdCard>();
    auto& card = *Engine::SceneTemplate::Load("Screens/AdCard").Instantiate(&cover).Get<AdCard>();
    // These come before Show, which reads _seconds and _isRewarded for the countdown.
    card._seconds = seconds;
    card._isRewarded = isRewarded;
    card._tell = std::move(tell);
    card.Show(Draw());
}

void AdCard::Show(const CardContent& content) {
    backdrop->style.color = content.color;
    picture->sprite = Engine::Sprite::Load(content.picture);
    const Engine::Vec2 size = picture->sprite.Size();
    // A 1240 x 700 picture is scaled by min(0.5, 0.8) to 620 x 350.
    picture->Object().SetSize(size * std::min(kPictureRoom.x / size.x, kPictureRoom.y / size.y));
    title->SetTerm(content.titleTerm);
    text->SetTerm(content.textTerm);
    ShowSecondsLeft();
}

void AdCard::OnStart() {
    _tell(Outcome::LeftEarly);  // from here on it is seen
    closeButton->OnClick.Subscribe(this, [this] { AskToLeave(); }).Keep();
    collectButton->OnClick.Subscribe(this, [this] { Leave(); }).Keep();
    leaveButton->OnClick.Subscribe(this, [this] { Leave(); }).Keep();
    stayButton->OnClick.Subscribe(this, [this] { question->SetActive(false); }).Keep();
}

void AdCard::OnFrame() {
    // Read before the keys are handled, so Enter and the countdown go by the state at the start of
    // the frame.
    const bool isAsking = question->IsActive();
    if (Engine::Input::DidKeyGoDown(Engine::Key::Escape)) isAsking ? question->SetActive(false) : AskToLeave();
    if (Engine::Input::DidKeyGoDown(Engine::Key::Enter)) {
        if (auto* main = Engine::Button::Find(isAsking ? *question : Object(), "main")) main->OnPointerClick({});
    }
    // Time stands still while the question is open; once it is full this returns early, so
    // OnEarned runs a single time.
    if (isAsking || _seen >= _seconds) return;
    _seen += Engine::Time::Delta();
    ShowSecondsLeft();
    if (_seen >= _seconds) OnEarned();
}

void AdCard::ShowSecondsLeft() {
    // Rounds up, so 5 seconds begin with 5 and turn to 4 after one. The 0.001 keeps a rounding
    // remainder, such as 4.0000005, from still showing 5.
    const int left = static_cast<int>(std::ceil(std::max(_seconds - _seen - 0.001f, 0.0f)));
    const char* term = _isRewarded ? "key_AdRewardIn" : "key_AdEndsIn";
    countdown->text = Engine::Text::Format(Localisation::Get(term), left);
    countdownBar->style.fill = std::min(_seen / _seconds, 1.0f);
}

void AdCard::OnEarned() {
    _tell(Outcome::SeenToItsEnd);
    countdown->text = Localisation::Get(_isRewarded ? "key_AdRewardEarned" : "key_AdOver");
    collectText->SetTerm(_isRewarded ? "key_AdCollect" : "key_Continue");
    collectButton->Object().SetActive(true);
    reward->SetActive(_isRewarded);
}

// Without a reward there is nothing to lose.
void AdCard::AskToLeave() {
    if (!_isRewarded || _seen >= _seconds) return Leave();
    question->SetActive(true);
}

void AdCard::Leave() { Engine::Interlude::End(); }

}  // namespace Tarvo::Ads::House
