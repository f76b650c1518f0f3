/*
 * Fills the share pictures from the player's data and decides which of them may be offered.
 * ShareMenu asks MeetsRequirements first, then calls Setup, which writes numbers and sprites into
 * the picture's own parts, and last GetShareText for the words beside it. Labels and images marked
 * OPT in the header may be missing from a layout, so they are tested before use; the others have
 * to be there.
 */
#include "Game/Interface/Share/ShareImages.h"

#include <algorithm>

#include "Engine/Core/Text.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Content/UnitVisualFactory.h"
#include "Game/Core/CalcUtils.h"
#include "Game/Core/GameServices.h"
#include "Game/Interface/Results/BadgeGainPopup.h"
#include "Game/Player/HeroUnitData.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/TournamentUtils.h"
#include "Game/Player/UnitUtils.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {
namespace {

// The current stage is the one still to be won: when it is 12, the completed one is 11.
int CompletedStage() { return PlayerUtils::GetCurrentStage() - 1; }

int StrongestLevel(UnitType row) {
    const std::vector<UnitData> units = UnitUtils::GetUnits(row);
    // Taking the first unit relies on GetUnits putting the strongest at the front. An empty row
    // counts as level 1, so that there is a unit to show.
    return units.empty() ? 1 : units.front().powerLevel;
}

}  // namespace

std::string ShareImage::GetShareText() const { return Engine::Localisation::Get(text); }

void StageCompleteShareImage::Setup(const HeroUnitData*) {
    if (starCount) starCount->text = Engine::Localisation::Number(CalcUtils::CalculateTP(CompletedStage()));
    if (stage) stage->text = Engine::Localisation::Number(CompletedStage());
    if (!spell) return;
    // One ball stands for both rows: levels 7 and 9 show the visual of level 9.
    const int level = std::max(StrongestLevel(UnitType::Frontline), StrongestLevel(UnitType::Backside));
    spell->sprite = UnitVisualFactory::Instance().GetUnitVisual(level);
}

bool StageCompleteShareImage::MeetsRequirements() const {
    // A layout without hasNewSpell is offered at any time. One with it needs the stored flag, and
    // a flag that was never stored counts as false.
    return !hasNewSpell || GameServices::GetDB().GetBool("has_new_spell", false);
}

std::string StageCompleteShareImage::GetShareText() const {
    using Engine::Text::Replace;
    // Worked out as in Setup, so the text and the label in the picture give the same number.
    const int stars = CalcUtils::CalculateTP(CompletedStage());
    const std::string withStars =
        Replace(ShareImage::GetShareText(), "{{STARS_LS}}", Engine::Localisation::Number(stars));
    return Replace(withStars, "{{STAGE}}", Engine::Localisation::Number(CompletedStage()));
}

void EarnBadgeShareImage::Setup(const HeroUnitData*) {
    // -1 stands for no badge stored yet.
    const int id = GameServices::GetDB().GetInt("lastbadge", -1);
    badgeName->text = TournamentUtils::GetBadgeNameTranslated(id);
    // An id without an index leaves the badge as the layout has it; only the name is set for it.
    if (TournamentUtils::GetBadgeIndex(id) >= 0) badge->Init(id);
}

bool EarnBadgeShareImage::MeetsRequirements() const {
    // As with the stage pictures, only the layout that is marked for it depends on the stored
    // flag.
    return !currentBadgeChanged || GameServices::GetDB().GetBool("highest_badge_earned", false);
}

// An army may have more units than there are places; the first ones stand for all.
void LabPopupShareImage::Setup(const HeroUnitData*) {
    const auto show = [](const std::vector<Image>& places, UnitType row) {
        const std::vector<UnitData> units = UnitUtils::GetUnits(row);
        for (size_t i = 0; i < places.size(); ++i) {
            // With five places and three units, places 0 to 2 are shown and 3 and 4 are hidden.
            // With seven units the last two are left out.
            places[i]->Object().SetActive(i < units.size());
            if (i >= units.size()) continue;
            places[i]->sprite = UnitVisualFactory::Instance().GetUnitVisual(units[i].powerLevel);
        }
    };
    show(frontlineUnits, UnitType::Frontline);
    show(backsideUnits, UnitType::Backside);
    totalDamage->text = Engine::Localisation::Number(PlayerUtils::GetTotalArmyDamage());
}

void ChestHuntEndShareImage::Setup(const HeroUnitData*) {
    const Engine::Sprite own = UiUtils::GetFlag();
    // Without a flag of the player's own, the sprite in the layout stays.
    if (flag && own) flag->sprite = own;
}

void ChestHuntPopupShareImage::Setup(const HeroUnitData* hero) {
    ChestHuntEndShareImage::Setup(hero);
    if (starCount) starCount->text = Engine::Localisation::Number(PlayerUtils::GetStars());
}

void AcademyPopupShareImage::Setup(const HeroUnitData* hero) {
    // Here the hero is required, while the other pictures do without. ShareMenu passes one only
    // for the kind "academy", so this script belongs in that folder's layout.
    const HeroUnitData& shown = Engine::Need(hero, "the hero of the picture");
    spell->sprite = Engine::Sprite::Load(shown.icon);
    totalAttackPower->text = Engine::Localisation::Number(shown.Damage());
}

}  // namespace ZazaVediv::Plonko
