#pragma once

#include <optional>
#include <string>

#include "Engine/Core/Geometry.h"

namespace Engine {

// The machine as the game sees it. Whatever the window's size, the screen is that of a phone.
struct Device {
    std::string model;
    std::string operatingSystem;
    std::string locale;  // "en_US"
    int screenWidth = 1080;
    int screenHeight = 1920;
    float dotsPerInch = 420;  // 0 when unknown
    // The part that is free of rounded corners and cameras, in pixels from the lower left corner; the whole screen when
    // it is not set.
    std::optional<Rect> safeArea;

    Rect Screen() const { return {0, 0, static_cast<float>(screenWidth), static_cast<float>(screenHeight)}; }
    Rect SafeArea() const { return safeArea.value_or(Screen()); }

    // The player's language by its two letters.
    std::string Language() const { return locale.substr(0, locale.find('_')); }

    // Read at first use. Tests may change it.
    static Device& Instance();
};

}  // namespace Engine
