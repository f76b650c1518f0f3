#pragma once

#include "Game/Interface/Results/RewardMenu.h"

namespace Engine {
class Button;
class Image;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// A badge of the tournament, with the rank on those that several ranks share.
class BadgeViewController : public Engine::Component {
  public:
    // Nothing is shown when there is no such badge.
    void Init(int badgeId);

    FIELDS(BadgeViewController, Rank)

  private:
    Engine::Ref<Engine::Label> Rank;
};

// The player has gained a badge: it grows, and its diamonds fly home.
class BadgeGainPopup : public RewardMenu {
  public:
    void OnMenuWillAppear() override;
    void OnMenuDidDisappear() override;
    void OnBackButtonClicked() override { OnOkButtonClicked(); }

    FIELDS_AND_BASE(BadgeGainPopup, RewardMenu, BadgeName, badge, _light, OkButton, ShareButton, Diamond, diamondIcon)

  protected:
    void OnStart() override;
    void OnSkip() override;

  private:
    void SecondAnimPart();
    void ShowReward(bool shown);
    void OnOkButtonClicked();
    void OnShareButtonClicked();

    Engine::Ref<Engine::Label> BadgeName;
    Engine::Ref<BadgeViewController> badge;
    Engine::Ref<Engine::SceneObject> _light, Diamond, diamondIcon;
    Engine::Ref<Engine::Button> OkButton, ShareButton;
    bool shareMenuShown = false;  // all stays as it is meanwhile
};

}  // namespace ZazaVediv::Plonko
