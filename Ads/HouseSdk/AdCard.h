#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
class Image;
class Label;
class TermText;
}  // namespace Engine

namespace Tarvo::Ads::House {

// What a card tells about the game: a row of Assets/Data/adcards.json.
struct CardContent {
    std::string picture;
    std::string titleTerm, textTerm;
    Engine::Color color;  // behind all
    std::string offer;    // what it promises comes with this one only; most cards need none

    FIELDS(CardContent, picture, titleTerm, textTerm, color, offer)
};

// The card that is shown in place of an ad. The player may close it at any time, but gets the reward only after some
// seconds; the card asks before he leaves without it.
class AdCard : public Engine::Component {
  public:
    enum class Outcome { NotSeen, LeftEarly, SeenToItsEnd };

    // Tells each outcome at once, though the player may still look at the card; the interlude ends when he leaves.
    using Tell = std::function<void(Outcome)>;
    static void Open(Engine::SceneObject& cover, float seconds, bool isRewarded, Tell tell);
    // What cards may tell now: nothing that the player can no longer have.
    static std::vector<CardContent> Contents();
    // Any of it.
    static CardContent Draw();
    // Whether the player can take that offer now. The game tells; without it, every offer is open.
    static inline std::function<bool(const std::string& offer)> isOfferOpen;

    FIELDS(AdCard, backdrop, picture, title, text, countdown, countdownBar, closeButton, collectButton, collectText,
           question, stayButton, leaveButton, reward)

  protected:
    void OnStart() override;
    void OnFrame() override;

  private:
    void Show(const CardContent& content);
    void ShowSecondsLeft();
    void OnEarned();
    void AskToLeave();
    void Leave();

    Engine::Ref<Engine::Image> backdrop, picture, countdownBar;
    Engine::Ref<Engine::TermText> title, text, collectText;
    Engine::Ref<Engine::Label> countdown;
    Engine::Ref<Engine::Button> closeButton, collectButton, stayButton, leaveButton;
    Engine::Ref<Engine::SceneObject> question, reward;

    float _seconds = 0, _seen = 0;
    bool _isRewarded = false;
    Tell _tell;
};

}  // namespace Tarvo::Ads::House
