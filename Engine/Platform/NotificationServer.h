#pragma once

#include <functional>

namespace Engine {

struct Notification;

// The desktop's notification server, reached over the session bus. All calls are asynchronous, and the connection is
// made only when there is something to say.
class NotificationServer {
  public:
    // Asks the desktop whether it has one, which may start it. Without a bus the answer comes inside the call.
    static void AskWhetherThere(std::function<void(bool isThere)> onAnswer);
    // Replaces the last message of the same id if that is still on the screen.
    static void Show(const Notification& notification);
    static void TakeBackAll();

    // Takes the server's answers and the player's clicks.
    static void RunFrame();
    static void Disconnect();

    // What a click on a message does: it brings the program's window back. Tests may listen.
    static std::function<void()> onClick;
};

}  // namespace Engine
