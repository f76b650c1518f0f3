#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Core/Geometry.h"

struct SDL_Window;

namespace Engine {

class Pixels;

// What the player looks at: the window, or a picture in memory in its place. It shows the world around (0, 0).
//
// Places on it are layout units, counted from the lower left corner. 1080 x 1920 of them are always seen; a wider
// screen shows more to the sides and a narrower one more above and below.
class Screen {
  public:
    static constexpr Vec2 kReference{1080, 1920};
    // The length of a layout unit in the world.
    static constexpr float kLayoutUnit = 0.014375f;

    // A window in portrait, as large as the desktop allows, that the player may resize. Its icon is the file of a
    // picture.
    static void OpenWindow(const std::string& title, const std::string& icon = {});
    // No window and no display, only a picture of that size: for tests and scripted runs. A small one is drawn faster
    // and has the same layout.
    static void OpenHidden(int width = 270, int height = 480);
    static void Close();
    static bool IsOpen();
    // nullptr when there is none.
    static SDL_Window* Window();

    // In layout units. Without an open screen it is that of the reference.
    static Vec2 Size();
    static Event<> OnResize;

    // Reserves a strip at the bottom of the window, in layout units, for something other than the game, which moves up.
    // Its places have heights below 0.
    static void LeaveRoomBelow(float height);
    static float RoomBelow();

    // A place in the window, as the mouse has it (counted from the top left corner), and back.
    static Vec2 FromWindow(Vec2 place);
    static Vec2 ToWindow(Vec2 place);
    static Vec2 ToWorld(Vec2 place);
    static Vec2 FromWorld(Vec2 world);

    // Draws the scene as it is now and shows it, as far as anything has changed.
    static void DrawFrame();
    // The window has lost what it showed, and gets all of it with the next frame.
    static void ShowAgain();
    // The scene as it is now, in the screen's own pixels, and the same as a PNG file.
    static Pixels Capture();
    static void Shot(const std::string& file);

  private:
    friend class Loop;
    // Notices a new size of the window.
    static void BeginFrame();
};

}  // namespace Engine
