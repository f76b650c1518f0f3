#pragma once

#include <string>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Tween.h"

namespace Engine {
class Button;
class Image;
class Label;
class SceneObject;
}  // namespace Engine

namespace ZazaVediv::Plonko {

struct RewardedOffer;

// One power-up of the battle's screen. A tap opens a tooltip that offers a strike for diamonds or for watching a video.
// It works while the battle waits for the player's aim and there are enemies.
class OptimizedPowerUpRow : public Engine::Component {
  public:
    bool HasCharge() const;
    void SetUsable(bool usable);

    bool IsToolTipOn() const { return isToolTipOn; }
    void CloseToolTip(float seconds = 0.2f);
    void ToggleSettings(bool open);

    void OnPowerUpClicked();
    void Buy();
    void onWatchRewardedButtonClicked();

    FIELDS(OptimizedPowerUpRow, cost, icon, buy, openToolTip, WatchRewardedButton, toolTipContainer, highLightObject,
           powerUpIdInt, powerUp)

  protected:
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override { UpdateUI(); }

  private:
    void UpdateUI();
    void ShowPrice();
    bool IsAffordable() const;
    RewardedOffer Offer() const;
    void ScaleToolTip(float seconds);
    void Strike();

    Engine::Ref<Engine::Label> cost;
    Engine::Ref<Engine::Image> icon;
    Engine::Ref<Engine::Button> buy, openToolTip, WatchRewardedButton;
    Engine::Ref<Engine::SceneObject> toolTipContainer, highLightObject;
    int powerUpIdInt = 0;  // its number in the table of power-ups
    std::string powerUp;   // its name, and that of the ticket for a free strike

    bool isToolTipOn = false;
    double lastClick = 0;
    Engine::Tween _scaling;
};

}  // namespace ZazaVediv::Plonko
