#pragma once

#include <functional>
#include <string>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Game/Player/Currency.h"

namespace Engine {
class Button;
class Image;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

struct StoreItem;

// One pack on the shelves of the store. Its button is green as long as the player can pay for it.
class StoreItemButtonController : public Engine::Component {
  public:
    std::string id;  // of the pack in the catalogue

    void Initialize(const StoreItem& item, std::function<void()> onButtonClicked);

    FIELDS(StoreItemButtonController, id, button, OPT(amount), OPT(contents), OPT(icon), price, priceIcon)

  private:
    void OnCurrencyChanged(Currency currency, int value);

    Engine::Ref<Engine::Button> button;
    Engine::Ref<Engine::Label> amount, contents, price;
    Engine::Ref<Engine::Image> icon, priceIcon;
    Currency itemCurrency{};
    int itemValue = 0;
};

}  // namespace ZazaVediv::Plonko
