#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/SpriteRenderer.h"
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
    Engine::Ref<Engine::SceneObject> visualContainer, shield;

    FIELDS(EnemyViewController, healthBarFill, healthBarBorder, healthText, damageText, visualContainer, shield)

    static EnemyViewController& Of(const Entity& enemy);

    void Show() override;
    void Reset() override;

    void SetVisual(const std::string& key, const EnemyData& enemyData);
    void SetHealthBarColor(Engine::Color color) { healthBarFill->color = color; }
    void AddShield() { shield->SetActive(true); }

    void ShowHealth(int value, int full);
    void PlayDamageAnimation(int value) { ShowNumber("-" + std::to_string(value), {0, 0, 0, 1}); }
    void SetHealText(int value) { ShowNumber("+" + std::to_string(value), Engine::Color::FromHex(0x5da300ff)); }

    // Effects that hang on the enemy, such as a cloud of poison; they go when it does.
    void AddParticleToList(Engine::SceneObject* effect) { _particles.Add(effect); }
    void ReturnParticles() { _particles.Return(); }

    // Nothing hits a ghost.
    void SetGhostMode(bool isGhost);

  private:
    void ShowNumber(std::string text, Engine::Color color);

    Engine::Ref<Engine::SceneObject> _visual;
    Effects::Shown _particles;
    Engine::Tween _textTween;
    float _initialFontSize = 0;
};

}  // namespace ZazaVediv::Plonko
