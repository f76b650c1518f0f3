#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Plonko {

// The place of the battle screen where the stage's chest will lie.
class ChestMenu : public Engine::Component {
  public:
    Engine::Ref<Engine::SceneObject> ChestFull, ChestEmpty;

    FIELDS(ChestMenu, ChestFull, ChestEmpty)

    void RestartChestPanel() { Show(false); }
    void ChestEarned() { Show(true); }

  private:
    void Show(bool earned) {
        ChestFull->SetActive(earned);
        ChestEmpty->SetActive(!earned);
    }
};

}  // namespace ZazaVediv::Plonko
