#pragma once

namespace MenuSystem {

class Menu;
enum class MenuType;

// Brings the screens up and takes them away. One is always in front.
class IMenuManager {
  public:
    virtual Menu* RootMenu() const = 0;
    // The screen that is in front, or is about to be.
    virtual Menu* ActiveMenu() const = 0;
    virtual bool IsPresenting() const = 0;
    // The active screen is still on its way: in the next frame it takes the place of what can be seen now.
    virtual bool IsChanging() const = 0;

    // Back to the screen that presented the active one, inside the call; nothing when there is none.
    virtual void Pop() = 0;
    // Does nothing: every road back names its destination.
    virtual void PopToRoot() = 0;
    // Puts the screen in front of the active one, a frame later, and gives it back at once, so that the caller can fill
    // it. nullptr when it is in front already; a type without a screen throws.
    virtual Menu* PresentMenu(MenuType type) = 0;
    virtual bool HandleBackButton() = 0;

  protected:
    ~IMenuManager() = default;
};

}  // namespace MenuSystem
