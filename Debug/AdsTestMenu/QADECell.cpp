/*
 * Builds list lines from a scene template and passes a click on a line's button on as
 * OnCellSelected, to which the owner of the list subscribes after Add.
 */
#include "Debug/AdsTestMenu/QADECell.h"

#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"

namespace Tarvo::Ads::DebugMenu {

QADECell& QADECell::Add(Engine::SceneObject& list, const std::string& caption) {
    auto& cell = *Engine::SceneTemplate::Load("Debug/Ads/Cell").Instantiate(&list).Get<QADECell>();
    cell.Object().name = cell.primaryLabel->text = caption;
    return cell;
}

// DestroyNow has to take the child out at once, or this loop would not end.
void QADECell::Clear(Engine::SceneObject& list) {
    while (!list.Children().empty()) list.Children().back()->DestroyNow();
}

void QADECell::OnCreate() {
    Object().Get<Engine::Button>()->OnClick.Subscribe(this, [this] { OnCellSelected.Raise(); }).Keep();
}

}  // namespace Tarvo::Ads::DebugMenu
