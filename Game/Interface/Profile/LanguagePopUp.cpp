/*
 * Builds a page for each language and lets the paged view keep track of the one in sight. A page
 * and its language are tied by index alone, so the pages must lie in the order of the list.
 * Leaving reads that index back and sets the language.
 */
#include "Game/Interface/Profile/LanguagePopUp.h"

#include <algorithm>

#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/PagedScrollRect.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"

namespace ZazaVediv::Plonko {

using Engine::Localisation;

void LanguagePopUp::OnStart() { OnTap(*this, {OkButtonStage, CancelButtonStage}, &LanguagePopUp::OnOkButtonClicked); }

void LanguagePopUp::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    const std::vector<std::string>& languages = Localisation::Languages();
    Engine::SceneObject& pages = scrollSnap->Content();
    // Pages from an earlier opening stay: with five languages the first opening adds five, the
    // next starts at 5 and adds none.
    for (size_t i = pages.Children().size(); i < languages.size(); ++i) {
        auto& page = Engine::SceneTemplate::Load("Prefab/LanguagePage").Instantiate(&pages);
        page.GetInChildren<Engine::Label>()->text = Localisation::OwnName(languages[i]);
    }
    // The language in use has to be in the list, for its place there is the starting page.
    const auto current = std::ranges::find(languages, Localisation::Language());
    scrollSnap->Init(static_cast<int>(languages.size()), static_cast<int>(current - languages.begin()));
}

void LanguagePopUp::OnOkButtonClicked() {
    const std::string& name = Localisation::Languages().at(scrollSnap->CurrentPage());
    Localisation::SetLanguage(name);
    AnalyticsUtils::SendLanguageChangeEvent(name);
    PlayTap();
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
