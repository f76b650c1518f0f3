#pragma once

#include <array>
#include <memory>
#include <string>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Game/Player/HeroUnitData.h"

namespace Engine {
class Button;
class Image;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// Shows during a battle which hero of each row joins the next volley. A tap tells more about the hero.
class HeroManager : public Engine::Component {
  public:
    FIELDS(HeroManager, frontlineButton, backsideButton, frontlineImage, backsideImage, frontlinePower, backsidePower,
           frontlineAnim, backsideAnim, powerFrontline, powerBackside)

  protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

  private:
    struct Slot {
        HeroUnitType row;
        Engine::Ref<Engine::Button> button;
        Engine::Ref<Engine::Image> image;
        Engine::Ref<Engine::Label> power;
        Engine::Ref<Engine::SceneObject> animation;  // plays whenever it is switched on
        Engine::Ref<Engine::SceneObject> powerHolder;
        bool isDrawn = false;  // among several heroes
        std::shared_ptr<HeroUnitData> hero;
        std::string listener;
    };
    void Show(Slot& slot, std::shared_ptr<HeroUnitData> hero);
    // For the moment of the animation.
    void ClosePowers();

    Engine::Ref<Engine::Button> frontlineButton, backsideButton;
    Engine::Ref<Engine::Image> frontlineImage, backsideImage;
    Engine::Ref<Engine::Label> frontlinePower, backsidePower;
    Engine::Ref<Engine::SceneObject> frontlineAnim, backsideAnim, powerFrontline, powerBackside;
    std::array<Slot, 2> _slots;
};

}  // namespace ZazaVediv::Plonko
