#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Core/DateTime.h"

namespace Engine {

// A message that the player's desktop shows beside his other windows.
struct Notification {
    int id = 0;  // of two with the same one only the later is there
    std::string title;
    std::string text;
    std::string icon;     // a sprite by its path
    TimeSpan repetition;  // how long until it comes again; 0: it comes once

    std::string smallIcon;    // another sprite, where the desktop shows two
    std::string sound;        // a file of Assets/Sounds; the desktop's own when there is none
    bool alertsOnce = false;  // coming again it makes no sound
};

// Tells the player something while he does not look at the program: it is minimised, or he works in another window.
// What falls due while he does look, or while the program does not run, is not shown; of several that fall due at once
// he sees the latest. A click on a message brings the window back, and when he looks at it all messages go.
class Notifications {
  public:
    static void Schedule(Notification notification, TimeSpan delay);
    // Takes back a message that has not been shown yet.
    static void Cancel(int id);
    static void CancelAll();
    // Takes back all messages, also those that are still on the screen.
    static void ClearAll();

    // The player's own switch: false keeps back all that falls due, whoever scheduled it.
    static inline bool areWanted = true;

    // Whether the desktop shows this program's messages. Some desktops have no server for them.
    enum class Permission { Granted, Denied, DeniedForGood };
    static void AskForPermission(std::function<void(Permission)> onAnswer);

    struct Waiting {
        Notification notification;
        DateTime due;  // in UTC
        TimeSpan delay;
    };
    static const std::vector<Waiting>& All();
    // For tests: the answer in place of the desktop's.
    static inline std::function<Permission()> permission;

  private:
    friend class Loop;
    // Shows what has fallen due, unless the player looks at the program.
    static void RunFrame(bool isLookedAt);
    static void Reset();
};

}  // namespace Engine
