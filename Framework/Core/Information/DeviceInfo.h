#pragma once

#include <string>

namespace ZazaVediv::Framework {

enum class Platform { Unknown, Editor, Ios, Android, Amazon };

// Which device the program runs on. To the game and its servers it is always an Android phone.
class DeviceInfo {
  public:
    static Framework::Platform Platform() { return Framework::Platform::Android; }
    static Framework::Platform PlatformForRestRequests() { return Framework::Platform::Android; }
    static std::string Model();
    // Whether the screen has a notch.
    static bool IsPhoneX() { return false; }
    // The language of the device by its English name, "German"; "Unknown" when it is none that servers know.
    static std::string SystemLanguage();
    // Whether devices know a language by that name.
    static bool IsSystemLanguage(std::string_view name);
    // A screen of more than six inches.
    static bool IsTablet();
};

}  // namespace ZazaVediv::Framework
