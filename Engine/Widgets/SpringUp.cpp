/*
 * Sets the starting look at once and leaves the rest to tweens; the panel's older tweens are
 * cancelled first, so they don't fight over its scale.
 */
#include "Engine/Widgets/SpringUp.h"

#include "Engine/Input/CanvasGroup.h"
#include "Engine/Scene/Tween.h"

namespace Engine {

void SpringUp(SceneObject& popup) {
    if (!popup.Get<CanvasGroup>()) {
        popup.alpha = 0;
        Tween::Alpha(popup, 1, 0.12f).IgnoreTimeScale();
    }
    if (SceneObject* panel = popup.Find("panel")) {
        Tween::CancelAll(*panel);
        panel->SetLocalScale(0.85f);
        Tween::Scale(*panel, {1, 1, 1}, 0.25f).Ease(Ease::OutBack).IgnoreTimeScale();
    }
}

}  // namespace Engine
