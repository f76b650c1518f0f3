#pragma once

#include <cstdint>

#include "Framework/Services/Compliance/Dialogs/CanvasAwareDialog.h"
#include "Framework/Services/Compliance/Dialogs/PhraseText.h"

namespace ZazaVediv::Framework {

// Where the way ends for players who are too young. After a day they may correct the age that they gave.
class HardAgeDialog : public CanvasAwareDialog {
  public:
    bool RequestShow(const DialogOptions& options) override;
    // Whether the age may be corrected.
    bool IsExpired() const { return !_isCounting; }

    FIELDS(HardAgeDialog, hardAgeBody, hardAgeUpdateAgeInformal, hardAgeUpdateAgeButton, hardAgeCounter,
           hardAgeDeleteAccountAndInformal)

  protected:
    void OnCreate() override;
    void OnFrame() override;

  private:
    void ShowTimeLeft();

    Engine::Ref<PhraseText> hardAgeBody, hardAgeUpdateAgeInformal, hardAgeCounter, hardAgeDeleteAccountAndInformal;
    Engine::Ref<Engine::Button> hardAgeUpdateAgeButton;
    int64_t _secondsLeft = 0;
    int64_t _countedTo = 0;  // by the machine's clock, which also runs while no frame does
    bool _isCounting = false;
};

}  // namespace ZazaVediv::Framework
