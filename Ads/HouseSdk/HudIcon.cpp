/*
 * Offers the first card as an icon for the HUD. HudIcon registers SendPicture with the local
 * servers and returns the address along with the card's texts; the picture is drawn when that
 * address is fetched. Both take the first card, not a random one, so that text and picture match.
 */
#include "Ads/HouseSdk/HudIcon.h"

#include <algorithm>

#include "Ads/HouseSdk/AdCard.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Network/LocalServers.h"
#include "Engine/Scene/SceneObject.h"

namespace Tarvo::Ads::House {
namespace {

constexpr const char* kOrigin = "https://ads.localhost";
constexpr int kSize = 192;  // pixels

Engine::HttpReply SendPicture(const Engine::HttpRequest&) {
    const CardContent card = AdCard::Contents().front();
    Engine::SceneObject& object = Engine::SceneObject::Create("HudIcon");
    auto& image = object.AddComponent<Engine::Image>();
    image.sprite = Engine::Sprite::Load(card.picture);
    image.SetNativeSize();
    const Engine::Vec2 size = object.Size();
    // Half the longer side, so that a 300 x 200 picture fits whole, with the card's colour above
    // and below.
    const Engine::Camera camera{{}, std::max(size.x, size.y) / 2};
    const auto png = camera.Render(object, kSize, kSize, card.color).EncodePng();
    object.DestroyNow();
    return {.status = 200, .body = std::string(png.begin(), png.end())};
}

}  // namespace

BrandedHudIcon HudIcon() {
    Engine::LocalServers::Add(kOrigin, SendPicture);
    const CardContent card = AdCard::Contents().front();
    return {.url = std::string(kOrigin) + "/icon.png",
            .title = Engine::Localisation::Get(card.titleTerm),
            .subtext = Engine::Localisation::Get(card.textTerm),
            .height = kSize,
            .width = kSize};
}

}  // namespace Tarvo::Ads::House
