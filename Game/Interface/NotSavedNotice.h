#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

// Tells the player that nothing is being saved, over whatever he sees. Once: it comes back only after saving has worked
// in between.
class NotSavedNotice : public Engine::Component {
  public:
    FIELDS(NotSavedNotice, Content, NotSavedOkButton)

  protected:
    void OnStart() override;
    void OnFrame() override;

  private:
    void Show(bool shown);

    Engine::Ref<Engine::SceneObject> Content;
    Engine::Ref<Engine::Button> NotSavedOkButton;
    bool _isFailing = false;
    Engine::Connection _keys;
};

}  // namespace ZazaVediv::Plonko
