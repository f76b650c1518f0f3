/*
 * Lowers a label by a fixed step while a finger presses and puts it back on release, on leaving
 * and on disabling. Both heights are reckoned from the one read in OnEnable, so repeated events do
 * not add up.
 */
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Input/PointerHandlers.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Plonko {

// The label of the play button sinks with it under the finger.
class PlayButtonDownUpHandler : public Engine::Component,
                                public Engine::PointerDownHandler,
                                public Engine::PointerUpHandler,
                                public Engine::PointerExitHandler {
  public:
    void OnPointerDown(const Engine::Finger&) override { PutLabelAt(defaultPositionY - 8.5f); }
    void OnPointerUp(const Engine::Finger&) override { PutLabelAt(defaultPositionY); }
    void OnPointerExit(const Engine::Finger&) override { PutLabelAt(defaultPositionY); }

    FIELDS(PlayButtonDownUpHandler, playText)

  protected:
    void OnEnable() override { defaultPositionY = playText->AnchoredPosition().y; }
    // Without this a label disabled while pressed would stay low, and the next OnEnable would take
    // that for its resting height: 20 would become 11.5.
    void OnDisable() override { PutLabelAt(defaultPositionY); }

  private:
    void PutLabelAt(float y) { playText->SetAnchoredPosition({playText->AnchoredPosition().x, y}); }

    Engine::Ref<Engine::SceneObject> playText;
    float defaultPositionY = 0;
};

}  // namespace ZazaVediv::Plonko
