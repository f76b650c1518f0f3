#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Tarvo::Ads::DebugMenu {

// What the SDK has to say about something: names and values, read anew whenever the panel opens.
class RecordPanel : public Engine::Component {
  public:
    using Lines = std::vector<std::pair<std::string, std::string>>;

    void Open(const std::string& title, const Lines& lines);

    // What the last ad was, and what it brought: a banner or icon, or one that filled the screen.
    static Lines LastImpression(bool isBanner);
    static Lines PrivacyPolicy();

    FIELDS(RecordPanel, title, names, values, closeButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<Engine::Label> title, names, values;
    Engine::Ref<Engine::Button> closeButton;
};

}  // namespace Tarvo::Ads::DebugMenu
