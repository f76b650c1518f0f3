/*
 * On each opening the text is put together in the language of the moment, placed at its start
 * height and hidden for 0.3 seconds, then rolled upwards. The end of the roll, the button and the
 * back key all leave through the same handler.
 */
#include "Game/Interface/Profile/CreditsMenu.h"

#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

using Engine::Tween;

namespace {

constexpr float kStartHeight = -2250, kEndHeight = 4000;
constexpr float kSeconds = 26;

// Names are the same everywhere; headings and last words are terms: "{key_CreditsFonts}".
std::string Credits() {
    std::string credits;
    // "By {key_CreditsFonts}!" splits into "By " and "key_CreditsFonts}!". The first has no
    // closing brace and is copied; the second gives the translated term and then "!".
    for (const std::string& part : Engine::Text::Split(Engine::Assets::Read("Data/credits.txt"), '{')) {
        const size_t end = part.find('}');
        credits += end == part.npos ? part : Engine::Localisation::Get(part.substr(0, end)) + part.substr(end + 1);
    }
    return credits;
}

}  // namespace

void CreditsMenu::OnCreate() { Build->text = "v" + Framework::ApplicationInfo::Version(); }

void CreditsMenu::OnStart() { OnTap(*this, {BackButton}, &CreditsMenu::OnGoBackButtonClicked); }

void CreditsMenu::OnEnable() {
    UiUtils::UpdateCredits(Credits());
    creditsRectTransform->SetAnchoredPosition({0, kStartHeight});
    creditsRectTransform->SetActive(false);
    // The pause and the roll share _rolling, so OnDisable stops whichever is under way.
    _rolling = Tween::Call(this, 0.3f, [this] { LoadCredits(); });
}

void CreditsMenu::LoadCredits() {
    creditsRectTransform->SetActive(true);
    _rolling = Tween::MoveAnchored(*creditsRectTransform, {0, kEndHeight}, kSeconds);
    _rolling.OnComplete([this] { OnGoBackButtonClicked(); });
}

void CreditsMenu::OnGoBackButtonClicked() {
    PlayTap();
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
