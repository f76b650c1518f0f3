#pragma once

#include <functional>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
class Image;
class TermText;
}  // namespace Engine

namespace Tarvo::Ads::House {

// What stands beside the game in place of a banner or of an icon: something of the game, on a strip.
class AdBanner : public Engine::Component {
  public:
    // On that part of the device's screen, from the lower left corner, until its object is destroyed.
    static AdBanner& Open(const Engine::Rect& place, std::function<void()> onClick);

    FIELDS(AdBanner, strip, ground, picture, title)

  private:
    void Place();

    Engine::Ref<Engine::Button> strip;
    Engine::Ref<Engine::Image> ground, picture;
    Engine::Ref<Engine::TermText> title;
    Engine::Rect _place;
};

}  // namespace Tarvo::Ads::House
