#pragma once

#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Core/Trackable.h"
#include "Game/Tutorials/TutorialView.h"

namespace Engine {
class SceneObject;
}

namespace ZazaVediv::Plonko {

struct TutorialData;
class TutorialPanel;

// Where the parts of a tutorial lie on a screen of some size. The table gives the places for 1080 x 1920.
struct TutorialPlaces {
    TutorialPlaces(const TutorialData& tutorial, Engine::Vec2 screen);

    Engine::Vec2 popup;
    Engine::Vec2 animation;
    Engine::Vec2 arrow;
    Engine::Rect button;
    std::vector<Engine::Rect> highlights;
};

// A tutorial on the screen. Whatever it hid or stopped is back once it is closed, or when its owner goes.
class ShownTutorial : public TutorialView, public Engine::Trackable {
  public:
    // Only when what it points at is there, and not while one screen gives way to another.
    static bool CanBeShown(const TutorialData& tutorial);

    explicit ShownTutorial(const TutorialData& tutorial);
    ~ShownTutorial() override;

    bool IsDismissed() const override { return _isDismissed; }
    void Close() override;

  private:
    void FillPanel(const TutorialData& tutorial);
    void ListenFor(const TutorialData& tutorial);
    void RunSpecials(const TutorialData& tutorial);

    Engine::Ref<TutorialPanel> _panel;
    std::vector<Engine::Ref<Engine::SceneObject>> _hidden;
    bool _pausesGame = false;
    bool _isDismissed = false;
};

}  // namespace ZazaVediv::Plonko
