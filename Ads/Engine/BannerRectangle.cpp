/*
 * Works out where a banner goes from the size, density and safe area of the device's screen. At
 * first picks a size in points for a phone or a tablet, scales it to pixels and then places it for
 * the wanted position. The device's areas count y from the bottom, whereas the result counts it
 * from the top, so the vertical positions are turned over.
 */
#include "Ads/Engine/BannerRectangle.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Platform/Device.h"

namespace Tarvo::Ads {
namespace {

// More inches make a tablet.
constexpr float kMaxPhoneSize = 7;

// Pixels of a point, by the steps in which phones come.
float ScaleFor(float dotsPerInch) {
    // The densities are upper bounds in rising order, and the first one that is not exceeded wins.
    // 300 dots per inch gives 2, and anything above 480 gives 4.
    constexpr struct { float dotsPerInch, scale; } kSteps[] = {{120, 0.75f}, {160, 1}, {240, 1.5f}, {320, 2}, {480, 3}};
    for (const auto& step : kSteps) {
        if (dotsPerInch <= step.dotsPerInch) return step.scale;
    }
    return 4;
}

}  // namespace

bool BannerRectangle::IsTablet() {
    const Engine::Device& device = Engine::Device::Instance();
    const float diagonal = std::hypot(static_cast<float>(device.screenWidth), static_cast<float>(device.screenHeight));
    // Pixels divided by dots per inch give inches: 1080 by 2400 at 400 is about 6.6, a phone. When
    // the density is not known, 96 keeps the division from failing.
    return diagonal / (device.dotsPerInch > 0 ? device.dotsPerInch : 96) > kMaxPhoneSize;
}

BannerRectangle BannerRectangle::At(BannerPosition position, bool useSafeAreaOnly) {
    const Engine::Device& device = Engine::Device::Instance();
    const float scale = ScaleFor(device.dotsPerInch);

    BannerRectangle place;
    place.bannerWidth = IsTablet() ? 728 : 320;
    place.bannerHeight = IsTablet() ? 90 : 50;
    // The width is cut to the screen, while the height keeps its scaled value. At a scale of 3 a
    // phone banner is 960 by 150 pixels, and on a screen 1080 wide its x is 540 - 480 = 60.
    place.width = std::min(static_cast<int>(scale * static_cast<float>(place.bannerWidth)), device.screenWidth);
    place.height = static_cast<int>(scale * static_cast<float>(place.bannerHeight));
    place.x = device.screenWidth / 2 - place.width / 2;
    const Engine::Rect area = useSafeAreaOnly ? device.SafeArea() : device.Screen();
    switch (position) {
        // On a screen 2400 high whose area ends at 2300, the top banner gets y = 100. If the area
        // starts at 60, a bottom banner 150 high gets 2400 - 150 - 60 = 2190. The centered one
        // goes by the whole screen, whatever the area is.
        case BannerPosition::TopCenter: place.y = device.screenHeight - static_cast<int>(area.Max().y); break;
        case BannerPosition::Centered: place.y = device.screenHeight / 2 - place.height / 2; break;
        case BannerPosition::BottomCenter:
            place.y = device.screenHeight - place.height - static_cast<int>(area.y);
            break;
    }
    Engine::Log::Plain("CalculateDimensions Banner X {0} Y {1}", place.x, place.y);
    return place;
}

std::string BannerRectangle::ToText() const {
    const Engine::Device& device = Engine::Device::Instance();
    return Engine::Text::Format(
        "BannerRectangle: \nScreen DPI: {0} screen size : (w = {1}, h = {2}) screen size in points: (w = {1}, h = "
        "{2})\n"
        "Rectangle: (X = {3}, Y = {4}, Width = {5}, Height = {6})",
        device.dotsPerInch, device.screenWidth, device.screenHeight, x, y, width, height);
}

}  // namespace Tarvo::Ads
