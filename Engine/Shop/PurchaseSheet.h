#pragma once

#include <functional>

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {

class Button;
class Image;
class Label;
struct ShopProduct;

// The shop's own sheet, over whatever the program shows: what is bought and for how much, and that it is only a test.
// While it is there, fingers and keys are for the sheet alone.
class PurchaseSheet : public Component {
  public:
    // The player answers once, by mouse, or with Enter and Escape. One sheet at a time.
    static void Show(const ShopProduct& product, std::function<void(bool buys)> answer);
    static bool IsShown();

    FIELDS(PurchaseSheet, picture, title, description, price, terms, BuyButton, CancelButton)

  private:
    void Fill(const ShopProduct& product, std::function<void(bool)> answer);
    void Answer(bool buys);

    Ref<Image> picture;
    Ref<Label> title, description, price, terms;
    Ref<Button> BuyButton, CancelButton;
    std::function<void(bool)> _answer;
    Connection _keys;
};

}  // namespace Engine
