#pragma once

#include "Game/Battle/Views/ViewController.h"

namespace ZazaVediv::Plonko {

// The shot that a hotshot fires when it hits: it goes straight on until it has left the screen.
class HotshotUnitViewController : public ViewController {
  protected:
    void OnFrame() override;
};

}  // namespace ZazaVediv::Plonko
