#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Image;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

class BadgeViewController;
struct HeroUnitData;

// What the player has achieved, laid out as a picture for friends. Each kind fills itself with the values of the
// moment.
class ShareImage : public Engine::Component {
  public:
    // The hero is whom the picture is about, if it is about one.
    virtual void Setup(const HeroUnitData* hero) = 0;
    // Whether it is offered now.
    virtual bool MeetsRequirements() const { return true; }
    virtual std::string GetShareText() const;

    FIELDS(ShareImage, text)

  protected:
    using Label = Engine::Ref<Engine::Label>;
    using Image = Engine::Ref<Engine::Image>;

    std::string text;  // the term of what is said with it
};

// The stage that was just completed. One kind is for stages whose chest held a new ball.
class StageCompleteShareImage : public ShareImage {
  public:
    void Setup(const HeroUnitData*) override;
    bool MeetsRequirements() const override;
    // {{STAGE}} and {{STARS_LS}} in the text are the stage, and the stars that it brought.
    std::string GetShareText() const override;

    FIELDS_AND_BASE(StageCompleteShareImage, ShareImage, OPT(hasNewSpell), OPT(spell), OPT(starCount), OPT(stage))

  private:
    bool hasNewSpell = false;
    Image spell;
    Label starCount, stage;
};

// The badge that was just earned. One kind is for the best so far only.
class EarnBadgeShareImage : public ShareImage {
  public:
    void Setup(const HeroUnitData*) override;
    bool MeetsRequirements() const override;

    FIELDS_AND_BASE(EarnBadgeShareImage, ShareImage, OPT(currentBadgeChanged), badge, badgeName)

  private:
    bool currentBadgeChanged = false;
    Engine::Ref<BadgeViewController> badge;
    Label badgeName;
};

// The whole army.
class LabPopupShareImage : public ShareImage {
  public:
    void Setup(const HeroUnitData*) override;

    FIELDS_AND_BASE(LabPopupShareImage, ShareImage, frontlineUnits, backsideUnits, totalDamage)

  private:
    std::vector<Image> frontlineUnits, backsideUnits;
    Label totalDamage;
};

// Two for a hunt after chests, with the player's flag. There is no hunt, so they are never offered.
class ChestHuntEndShareImage : public ShareImage {
  public:
    void Setup(const HeroUnitData*) override;
    bool MeetsRequirements() const override { return false; }

    FIELDS_AND_BASE(ChestHuntEndShareImage, ShareImage, OPT(flag))

  private:
    Image flag;
};

class ChestHuntPopupShareImage : public ChestHuntEndShareImage {
  public:
    void Setup(const HeroUnitData*) override;

    FIELDS_AND_BASE(ChestHuntPopupShareImage, ChestHuntEndShareImage, OPT(starCount))

  private:
    Label starCount;
};

class AcademyPopupShareImage : public ShareImage {
  public:
    void Setup(const HeroUnitData* hero) override;

    FIELDS_AND_BASE(AcademyPopupShareImage, ShareImage, spell, totalAttackPower)

  private:
    Image spell;
    Label totalAttackPower;
};

}  // namespace ZazaVediv::Plonko
