/*
 * Loads the sheet from its scene file, fills it from a product and hands the player's choice to a
 * callback. Show keeps the sheet in openSheet, which IsShown goes by. Both buttons and the keys
 * end in Answer, which takes the sheet down before it calls back.
 */
#include "Engine/Shop/PurchaseSheet.h"

#include <algorithm>
#include <utility>

#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Input/Input.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Platform/Product.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/Shop/ShopProduct.h"
#include "Engine/Widgets/Button.h"

namespace Engine {

static Ref<PurchaseSheet> openSheet;

bool PurchaseSheet::IsShown() { return static_cast<bool>(openSheet); }

void PurchaseSheet::Show(const ShopProduct& product, std::function<void(bool)> answer) {
    // Scene files find scripts by name, so the class has to be registered before the scene is
    // loaded.
    if (!ScriptClass::Find("PurchaseSheet")) RegisterScripts<PurchaseSheet>();
    openSheet = SceneTemplate::Load("Shop/Sheet").Instantiate().Get<PurchaseSheet>();
    openSheet->Fill(product, std::move(answer));
}

void PurchaseSheet::Fill(const ShopProduct& product, std::function<void(bool)> answer) {
    // As large as its place allows.
    picture->sprite = Sprite::Load(product.picture);
    const Vec2 place = picture->Object().Size(), drawn = picture->sprite.Size();
    // The smaller ratio keeps the proportions: 400x100 in a place of 200x100 is scaled by 0.5 to
    // 200x50. An empty picture would divide by zero.
    if (drawn.x > 0 && drawn.y > 0) picture->Object().SetSize(drawn * std::min(place.x / drawn.x, place.y / drawn.y));

    title->text = product.title;
    description->text = product.description;
    price->text = Localisation::Number(product.priceText);
    terms->text = Text::Format(Localisation::Get("key_TestPurchaseTerms"), Product::Instance().name);

    _answer = std::move(answer);
    BuyButton->OnClick.Subscribe(this, [this] { Answer(true); }).Keep();
    CancelButton->OnClick.Subscribe(this, [this] { Answer(false); }).Keep();
    _keys = Input::OnKey.Subscribe(this, [this](Key key) {
        // Taken before the test, so keys that the sheet has no use for are taken as well.
        Input::TakeKey(key);
        if (key != Key::Enter && key != Key::Escape) return;
        const bool buys = key == Key::Enter;
        if (Input::IsKeyMeant((buys ? BuyButton : CancelButton)->Object())) Answer(buys);
    });
}

void PurchaseSheet::Answer(bool buys) {
    if (!_answer) return;
    // Emptied first, so a second click or key finds nothing to answer. The local copy outlives the
    // sheet, and with openSheet cleared the callback may show another.
    const auto answer = std::exchange(_answer, nullptr);
    openSheet = nullptr;
    Object().Destroy();
    answer(buys);
}

}  // namespace Engine
