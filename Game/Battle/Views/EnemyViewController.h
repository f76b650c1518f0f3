#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/Views/ViewController.h"

namespace ZazaVediv::Plonko {

class Entity;
struct EnemyData;

// An enemy on the board: its look, which is a scene object of its own, its health and what happens to it.
class EnemyViewController : public ViewController {
  public:
    Engine::Ref<Engine::SpriteRenderer> healthBarFill, healthBarBorder;
    Engine::Ref<Engine::Label> healthText, damageText;
    Engine::Ref<Engine::SceneObject> visualContainer, shield, danger;

    FIELDS(EnemyViewController, healthBarFill, healthBarBorder, healthText, damageText, visualContainer, shield, danger)

    static EnemyViewController& Of(const Entity& enemy);

    void Show() override;
    void Reset() override;

    void SetVisual(const std::string& key, const EnemyData& enemyData);
    void SetHealthBarColor(Engine::Color color) { healthBarFill->color = color; }
    // It will hit the wall with its next step.
    void WarnOfIt();
    // A boss does not die at once, and may spill his gold meanwhile.
    void Fall(bool hasGold);
    // Its look stays for the rest of what it is doing, after the enemy itself is gone.
    void LeaveLook(float seconds);
    void AddShield() { shield->SetActive(true); }
    // It glitters.
    void AddChestFx() { AddParticleToList(Effects::Show("EnemyChestFX", Object().Position())); }

    void ShowHealth(int value, int full);
    // Hits within a moment add up to one number.
    void PlayDamageAnimation(int value);
    void SetHealText(int value) {
        ShowNumber("+" + Engine::Localisation::Number(value), Engine::Color::FromHex(0x5da300ff));
    }

    // Effects that hang on the enemy, such as a cloud of poison; they go when it does. nullptr is left alone.
    void AddParticleToList(Engine::SceneObject* effect);
    void ReturnParticles();

    // Nothing hits a ghost.
    void SetGhostMode(bool isGhost);

  private:
    void ShowNumber(std::string text, Engine::Color color);

    Engine::Ref<Engine::SceneObject> _visual;
    Engine::Tween _textTween;
    float _initialFontSize = 0;
    int _recentDamage = 0;  // what the number shows
};

}  // namespace ZazaVediv::Plonko
