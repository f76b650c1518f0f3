#pragma once

#include <string>
#include <string_view>

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// Tells the player, over whatever he sees, that nothing is being saved, that what was saved is damaged, or that another
// computer has saved something else in the same folder. Once: the first comes back only after saving has worked in
// between. Interludes have a notice of their own above them.
class SavingNotice : public Engine::Component {
  public:
    FIELDS(SavingNotice, Content, message, SavingNoticeOkButton)

  protected:
    void OnStart() override;
    void OnFrame() override;
    Rank FrameRank() const override { return Rank::Framework; }  // before whoever else asks for keys

  private:
    void Show(std::string_view news);
    void TakeKeys();
    void Leave();

    Engine::Ref<Engine::SceneObject> Content;
    Engine::Ref<Engine::Label> message;
    Engine::Ref<Engine::Button> SavingNoticeOkButton;
    static inline std::string_view _news;  // the term of the text that was shown last
    static inline std::string _aside;      // the record that it named
};

}  // namespace ZazaVediv::Plonko
