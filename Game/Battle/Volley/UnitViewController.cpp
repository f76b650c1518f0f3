/*
 * Dresses a ball by its power level and adds its share to the common flight: a sound on entry and,
 * from the first ball to return, a new place for the indicator.
 */
#include "Game/Battle/Volley/UnitViewController.h"

#include "Engine/Core/Random.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/Constants.h"
#include "Game/Content/UnitVisualFactory.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko {

void UnitViewController::Show() {
    FlyingViewController::Show();
    const int level = Entity(Linked()).unit().data.powerLevel;
    const UnitVisualFactory& looks = UnitVisualFactory::Instance();
    baseSprite->sprite = looks.GetUnitVisual(level);
    trail->colors = looks.GetUnitColor(level);
    const UnitTrail& shape = looks.GetUnitTrail(level);
    trail->sprite = Engine::Sprite::Load(shape.sprite);
    trail->life = shape.life;
    trail->speed = shape.speed;
    trail->size = shape.size;
}

void UnitViewController::EnterPlay() {
    // Sound variation draws from Looks, while the choice of heroes draws from Rules.
    Engine::Random& looks = Engine::Random::Looks();
    const float volume = looks.Float(0.9f, 1.1f);
    GameServices::GetAudioService().PlayEffect("magic", volume, looks.Float(0.9f, 1.1f));
}

void UnitViewController::ComeBack() {
    // The flag is shared by all balls, so only the first to return gets past this line until
    // UnitSystem clears it.
    if (std::exchange(didFirstUnitComeBack, true)) return;
    const Engine::Vec3 ground = Constants::MAGE_DEFAULT_POSITION;
    // Only x comes from the ball.
    Pools::sharedInstance().game->ReplaceIndicatorPosition({Object().Position().x, ground.y, ground.z});
}

}  // namespace ZazaVediv::Plonko
