#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Event.h"
#include "Game/Tutorials/TutorialContext.h"

namespace ZazaVediv::Plonko {

struct GameData;
struct TutorialData;
class TutorialView;

// Shows tutorials one after the other, each as soon as all triggers that it waits for are there, and marks them
// completed in the player's record. The battle has a controller for its own tutorials, the main screen another one.
class TutorialController : public Engine::Trackable {
  public:
    using Tutorials = std::vector<std::shared_ptr<TutorialData>>;

    // Raises the triggers of completed tutorials anew; the others are pending.
    explicit TutorialController(const Tutorials& tutorials);
    ~TutorialController() override;

    static inline TutorialContext context;

    // Every tutorial has been shown and completed.
    Engine::Event<> OnComplete;

    // To be called every frame by the owner.
    void Update();
    // The tutorial that is shown, or nullptr. The back key and some buttons hold still meanwhile.
    const TutorialData* ActiveTutorial() const { return _activeTutorial.get(); }
    bool IsRunning() const { return _activeTutorial != nullptr; }

    // Whether triggers are heard.
    bool IsEnabled() const { return _listening.IsConnected(); }
    void SetEnabled(bool enabled);

    // What a stage and the main screen begin with.
    static void InitializeGameStartTutorials(const GameData& game);
    static void InitializeMainMenuTutorials(const GameData& game);

  private:
    struct Awaiting {
        std::string trigger;
        std::shared_ptr<TutorialData> tutorial;
    };

    void OnTriggerAdd(const std::string& name);
    void CheckAwaitingTutorials();
    void Finish();
    void CompleteTutorial(TutorialData& tutorial);

    Tutorials _pending;  // in the order of the table
    std::shared_ptr<TutorialData> _activeTutorial;
    std::unique_ptr<TutorialView> _shown;
    std::vector<Awaiting> _awaiting;  // dismissed, but completed only by a later trigger
    Engine::Connection _listening;
};

}  // namespace ZazaVediv::Plonko
