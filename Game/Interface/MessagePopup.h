#pragma once

#include "Game/Interface/Menu.h"

namespace ZazaVediv::Plonko {

// A popup that only tells something. Each of its buttons closes it, and the back key does.
class MessagePopup : public MenuSystem::Menu {
  public:
    void OnBackButtonClicked() override { Close(); }

  protected:
    void OnStart() override;

  private:
    void Close();
};

}  // namespace ZazaVediv::Plonko
