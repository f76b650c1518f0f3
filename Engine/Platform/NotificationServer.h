#pragma once

#include <functional>

namespace Engine {

struct Notification;

// The program of the desktop that shows messages, reached over the session bus. Nothing here waits for it, and the
// connection is made only when there is something to say.
class NotificationServer {
  public:
    // Whether there is one. It may be started by the question. Without a bus the answer comes inside the call.
    static void AskWhetherThere(std::function<void(bool isThere)> onAnswer);
    // In place of the last message of the same id, if that can still be seen.
    static void Show(const Notification& notification);
    static void TakeBackAll();

    // Hears answers and clicks.
    static void RunFrame();
    static void Disconnect();

    // What a click on a message does: it brings the program's window back. Tests may listen.
    static std::function<void()> onClick;
};

}  // namespace Engine
