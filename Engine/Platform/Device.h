#pragma once

#include <string>

namespace Engine {

// What the program tells about itself and the machine. Whatever the window's size, the game sees a phone's screen.
struct Device {
    std::string version;        // "1.0.0"
    int versionCode = 0;        // grows with each version
    std::string applicationId;  // the name by which systems and stores know the program
    std::string model;
    std::string operatingSystem;
    std::string locale;  // "en_US"
    int screenWidth = 1080;
    int screenHeight = 1920;
    float dotsPerInch = 420;  // 0 when unknown

    // Read at first use. Tests may change it.
    static Device& Current();
};

}  // namespace Engine
