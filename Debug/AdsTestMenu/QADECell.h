#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Label;
}

namespace Tarvo::Ads::DebugMenu {

// A line of a list that can be chosen.
class QADECell : public Engine::Component {
  public:
    // Under the others in the list.
    static QADECell& Add(Engine::SceneObject& list, const std::string& caption);
    static void Clear(Engine::SceneObject& list);

    Engine::Event<> OnCellSelected;

    FIELDS(QADECell, primaryLabel)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<Engine::Label> primaryLabel;
};

}  // namespace Tarvo::Ads::DebugMenu
