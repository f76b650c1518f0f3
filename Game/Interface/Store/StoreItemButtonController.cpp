/*
 * Fills one pack of the store from its item and keeps it current. Initialize copies price and
 * currency, draws the pack and subscribes to changes of language and, for packs paid with game
 * currency, of the player's balance. Those balance changes end in OnCurrencyChanged, which decides
 * how the button looks and whether it can be pressed.
 */
#include "Game/Interface/Store/StoreItemButtonController.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Localisation/TermText.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Services/StoreItem.h"

namespace ZazaVediv::Plonko {

using Engine::Localisation;

void StoreItemButtonController::Initialize(const StoreItem& item, std::function<void()> onButtonClicked) {
    icon->sprite = Engine::Sprite::Load(item.iconPath);
    contents->Object().AddComponent<Engine::TermText>().SetTerm(item.contents);
    itemCurrency = item.priceCurrency;
    itemValue = item.price;
    const bool isForMoney = itemCurrency == Currency::Real;
    // Amount and price are copied into the lambda, since it runs again at each change of language
    // and must not depend on the item passed in.
    const auto showNumbers = [this, shown = item.amount,
                              cost = isForMoney ? item.priceText : std::to_string(itemValue)] {
        if (amount) amount->text = Localisation::Number(shown);
        price->text = Localisation::Number(cost);
    };
    Localisation::OnChange.Subscribe(this, showNumbers).Keep();
    showNumbers();
    priceIcon->Object().SetActive(!isForMoney);
    priceIcon->sprite = Engine::Sprite::Load(itemCurrency == Currency::Hard ? "Battle/Diamond" : "Battle/Coin");

    button->OnClick.Subscribe(this, std::move(onButtonClicked)).Keep();
    if (isForMoney) return;  // the player's purse is not ours to look into
    const auto show = [this](Currency currency, int value) { OnCurrencyChanged(currency, value); };
    PlayerUtils::OnCurrencyChanged.Subscribe(this, show).Keep();
    // The subscription tells only of later changes, so the present balance is passed in by hand
    // once.
    OnCurrencyChanged(itemCurrency, PlayerUtils::GetCurrency(itemCurrency));
}

void StoreItemButtonController::OnCurrencyChanged(Currency currency, int value) {
    // Changes of either currency arrive here. Without this check a balance of gold would be
    // measured against a price in diamonds.
    if (currency != itemCurrency) return;
    // With a price of 50, a balance of 50 is enough and 49 is not.
    const bool isAffordable = value >= itemValue;
    button->Object().Get<Engine::Image>()->sprite = PlayerUtils::PriceButton(isAffordable);
    button->SetInteractable(isAffordable);
}

}  // namespace ZazaVediv::Plonko
