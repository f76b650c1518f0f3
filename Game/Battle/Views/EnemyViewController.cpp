/*
 * Dresses a pooled enemy object for one entity and strips it again for the next. SetVisual hangs a
 * second pooled object, the look, beneath it; Reset or LeaveLook gives that one back. Damage and
 * healing share one text, whose tween is cancelled whenever a new number comes.
 */
#include "Game/Battle/Views/EnemyViewController.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Animator.h"
#include "Game/Content/EnemyVisualFactory.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Entities/Components.h"

namespace ZazaVediv::Plonko {

// Throws std::bad_cast if the entity's view is of another kind.
EnemyViewController& EnemyViewController::Of(const Entity& enemy) {
    return dynamic_cast<EnemyViewController&>(*enemy.view().controller);
}

void EnemyViewController::Show() {
    ViewController::Show();
    // Read while the text is at rest: ShowNumber and Reset both go back to this size.
    _initialFontSize = damageText->fontSize;
    damageText->Object().SetActive(false);
}

void EnemyViewController::Reset() {
    ObjectPool::GetInstance().ReturnObject(_visual.Get());
    _visual = nullptr;
    shield->SetActive(false);
    danger->SetActive(false);
    ReturnParticles();
    ViewController::Reset();
    damageText->Object().SetActive(false);
    // Cancelled before the size is restored, or the tween would go on changing the font of an
    // object already given back.
    _textTween.Cancel();
    damageText->fontSize = _initialFontSize;
    _recentDamage = 0;
}

void EnemyViewController::SetVisual(const std::string& key, const EnemyData& enemyData) {
    _visual = ObjectPool::GetInstance().GetObject(key);
    _visual->SetParent(&*visualContainer, Engine::SceneObject::Keep::WorldPlace);
    _visual->SetLocalPosition({});
    // A width of 1 gives a scale of 0.75, a width of 2 gives 1.5.
    _visual->SetLocalScale(0.75f * static_cast<float>(enemyData.size.width));
    _visual->SetActive(true);
    // Animate searches the children for an animator, so the look must hang here already.
    if (enemyData.type == "superstrong") Animate("land");
    // Those that came together don't breathe as one.
    for (Engine::Animator* animator : _visual->GetAllInChildren<Engine::Animator>()) {
        animator->Play("wait", Engine::Random::Looks().Float(0, 1));
    }

    const EnemyVisualFactory& looks = EnemyVisualFactory::Instance();
    healthBarBorder->color = looks.GetEnemyHealthBarBorderColor(enemyData.type);
    healthText->outlineColor = looks.GetEnemyHealthBarRichTextMaterial(enemyData.type);
    healthText->fontSize = looks.GetEnemyHealthTextSize(enemyData.type);
}

void EnemyViewController::WarnOfIt() {
    danger->SetActive(true);
    Animate("ready");
}

void EnemyViewController::Fall(bool hasGold) {
    if (!_visual) return;
    _visual->Find("gold")->SetActive(hasGold);
    Animate("fall");
}

void EnemyViewController::LeaveLook(float seconds) {
    if (!_visual) return;
    _visual->SetParent(Object().Parent(), Engine::SceneObject::Keep::WorldPlace);
    // Emptying _visual here keeps Reset from giving the same look back a second time while it is
    // still playing.
    Effects::ReturnAfter(std::exchange(_visual, nullptr).Get(), seconds);
}

void EnemyViewController::ShowHealth(int value, int full) {
    // Divided as floats: 30 of 40 gives 0.75, where whole numbers would give 0. The full health
    // must not be zero.
    const float share = static_cast<float>(value) / static_cast<float>(full);
    Engine::SceneObject& bar = healthBarFill->Object();
    bar.SetLocalScale({share, bar.LocalScale().y, 1});
    healthText->text = Engine::Localisation::Number(value);
}

void EnemyViewController::AddParticleToList(Engine::SceneObject* effect) {
    if (!effect) return;
    effect->SetParent(&Object(), Engine::SceneObject::Keep::WorldPlace);
}

void EnemyViewController::ReturnParticles() {
    // What else hangs on the enemy is not from the pool, and stays.
    const auto& hanging = Object().Children();
    // Runs from the back, so a child that leaves the list does not shift those still to come. An
    // empty list ends at once.
    for (size_t i = hanging.size(); i-- > 0;) ObjectPool::GetInstance().ReturnObject(hanging[i].get());
}

void EnemyViewController::SetGhostMode(bool isGhost) {
    Animate(isGhost ? "special" : "idle");
    Collider().SetEnabled(!isGhost);
}

void EnemyViewController::PlayDamageAnimation(int value) {
    // Hits of 5 and then 3 show -5 and then -8, if the second comes before the first number has
    // gone. A heal in between does not clear the sum.
    _recentDamage += value;
    ShowNumber("-" + Engine::Localisation::Number(_recentDamage), {0, 0, 0, 1});
}

// A number swells and is gone, within the enemy's width, for there are others beside it. The next one takes its place
// at once.
void EnemyViewController::ShowNumber(std::string text, Engine::Color color) {
    damageText->text = std::move(text);
    damageText->color = color;
    damageText->outlineColor = {1, 1, 1, 1};
    damageText->Object().SetActive(true);
    _textTween.Cancel();
    damageText->fontSize = _initialFontSize;
    // The enemy's width in the text's own scale, less the outline.
    const float room = Object().Size().x / damageText->Object().LocalScale().x - damageText->outline;
    // Measured at the initial size, which is why that is restored first. With size 40, room 90 and
    // a text 75 wide the factor is 1.2: it swells from 40 to 48. With room 60 the factor is 0.8,
    // and it goes from 28.8 to 32.
    const float largest = _initialFontSize * std::min(1.5f, room / damageText->MeasuredSize().x);
    damageText->fontSize = std::min(_initialFontSize, largest * 0.9f);
    _textTween = Engine::Tween::Value(this, damageText->fontSize, largest, 0.3f,
                                      [this](float size) { damageText->fontSize = size; })
                     .PingPong()
                     .OnComplete([this] {
                         damageText->Object().SetActive(false);
                         _recentDamage = 0;
                     });
}

}  // namespace ZazaVediv::Plonko
