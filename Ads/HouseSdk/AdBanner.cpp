/*
 * Stands a strip with a randomly drawn card beside the game. Open builds it under a canvas of its
 * own, then fits colour, picture and title to the given rectangle. Place reads that rectangle from
 * _place, at first from Open and again on each resize.
 */
#include "Ads/HouseSdk/AdBanner.h"

#include <algorithm>
#include <utility>

#include "Ads/HouseSdk/AdCard.h"
#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Localisation/TermText.h"
#include "Engine/Platform/Device.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/Widgets/Button.h"

namespace Tarvo::Ads::House {

constexpr int kSortingOrder = 30000;  // above the game, below what has to be answered

AdBanner& AdBanner::Open(const Engine::Rect& place, std::function<void()> onClick) {
    Engine::RegisterScripts<AdBanner>();
    Engine::SceneObject& canvas = Engine::SceneObject::Create("AdBanner");
    Engine::Scene::Survive(canvas);
    canvas.sortingOrder = kSortingOrder;
    canvas.AddComponent<Engine::Canvas>();
    // HouseSdk takes the strip away by destroying this object's parent, so the canvas must stay
    // directly above it.
    auto& banner = *Engine::SceneTemplate::Load("Screens/AdBanner").Instantiate(&canvas).Get<AdBanner>();

    banner._place = place;
    banner.strip->Object().SetSize(place.Size());
    banner.Place();
    Engine::Screen::OnResize.Subscribe(&banner, [&banner] { banner.Place(); }).Keep();
    banner.strip->OnClick.Subscribe(&banner, std::move(onClick)).Keep();

    const CardContent content = AdCard::Draw();
    banner.ground->style.color = content.color;
    banner.picture->sprite = Engine::Sprite::Load(content.picture);
    const Engine::Vec2 size = banner.picture->sprite.Size();
    const float room = place.height * 0.8f;
    // In a strip 100 high the room is 80, so a 160 x 200 picture is scaled by 0.4 to 64 x 80.
    banner.picture->Object().SetSize(size * std::min(room / size.x, room / size.y));
    // 100 x 100 counts as an icon, 320 x 50 does not.
    const bool isIcon = place.width < place.height * 2;
    if (isIcon) banner.picture->Object().SetAnchoredPosition({place.width / 2, 0});
    banner.title->Object().SetActive(!isIcon);
    banner.title->SetTerm(content.titleTerm);
    return banner;
}

// Wider windows show more at the sides, and the game may have made room below.
void AdBanner::Place() {
    const float middle = Engine::Device::Instance().Screen().Center().x;
    // With the screen's middle at 540, a strip centred at 482 gets x = -58.
    strip->Object().SetAnchoredPosition({_place.Center().x - middle, _place.y - Engine::Screen::RoomBelow()});
}

}  // namespace Tarvo::Ads::House
