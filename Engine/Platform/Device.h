#pragma once

#include <string>

namespace Engine {

// What the program tells about the machine. Whatever the window's size, the game sees a phone's screen.
struct Device {
    std::string model;
    std::string operatingSystem;
    std::string locale;  // "en_US"
    int screenWidth = 1080;
    int screenHeight = 1920;
    float dotsPerInch = 420;  // 0 when unknown

    // The player's language by its two letters.
    std::string Language() const { return locale.substr(0, locale.find('_')); }

    // Read at first use. Tests may change it.
    static Device& Current();
};

}  // namespace Engine
