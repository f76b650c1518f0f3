/*
 * Drives one ad slot from a panel of buttons in the debug menu. Start takes a PanelKind, which
 * says what buttons there are and which become usable after which step. Buttons act on the ads
 * engine through Manager(), and news comes back through the two Handle methods, which sort out
 * what is for this panel and set buttons and labels. Type and slot name together identify the ad,
 * so the panel holds no pointer to it and looks it up when needed.
 */
#include "Debug/AdsTestMenu/AdPanel.h"

#include <utility>

#include "Ads/Engine/AdsRunner.h"
#include "Ads/Engine/BannerRectangle.h"
#include "Ads/Engine/Credit.h"
#include "Ads/Engine/NativeAd.h"
#include "Ads/Engine/QADEManager.h"
#include "Debug/AdsTestMenu/PanelKind.h"
#include "Debug/AdsTestMenu/QADEUISettingsManager.h"
#include "Debug/AdsTestMenu/ResizeTexture2D.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Network/FetchPicture.h"
#include "Engine/Platform/Device.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"

namespace Tarvo::Ads::DebugMenu {

using Engine::Button, Engine::Label, Engine::Log, Engine::Pixels, Engine::SceneObject;
using Engine::Text::Format;

namespace {

constexpr int64_t PlaceholderAppLoadId = 123456789;
constexpr const char* kNoReward = "Reward: None";

QADEManager& Manager() { return Engine::Need(QADEManager::Instance(), "the ads engine"); }

// Beside the game, until it is hidden.
bool IsPlaced(AdType type) { return type == AdType::BannerAd || type == AdType::DynamicAdPlacement; }

// Where several stand on one page, the SDK hears of nothing but the show.
bool IsOffered(const PanelKind& kind) { return kind.type == AdType::RewardedAd && kind.isMadeAtOnce; }

// A square screen counts as upright.
bool IsUpright() {
    const auto& device = Engine::Device::Instance();
    return device.screenHeight >= device.screenWidth;
}

}  // namespace

AdPanel& AdPanel::Open(const PanelKind& kind, const std::string& slotName, SceneObject& parent) {
    auto& panel = *Engine::SceneTemplate::Load("Debug/Ads/AdPanel").Instantiate(&parent).Get<AdPanel>();
    panel.Start(kind, slotName);
    return panel;
}

void AdPanel::Start(const PanelKind& kind, const std::string& slotName) {
    // Kept as a pointer, so the kind has to outlive the panel; the methods called below read it.
    _kind = &kind;
    _slotName = slotName;
    NameSurface(slotName);
    slotNameLabel->text = slotName;
    const std::pair<char, void (AdPanel::*)()> kOperations[] = {{'c', &AdPanel::Create},
                                                                {'p', &AdPanel::Precache},
                                                                {'s', &AdPanel::Show},
                                                                {'h', &AdPanel::Hide},
                                                                {'d', &AdPanel::Dispose}};
    for (const auto& [letter, operation] : kOperations) {
        ButtonOf(letter).Object().SetActive(kind.buttons.all.find(letter) != std::string_view::npos);
        // The member pointer is copied, since kOperations ends with this method while the
        // subscription goes on.
        ButtonOf(letter).OnClick.Subscribe(this, [this, run = operation] { (this->*run)(); }).Keep();
    }
    dismissHudButton->OnClick.Subscribe(this, [this] { hud->SetActive(false); }).Keep();
    // Moments of other slots and types arrive here too; Handle drops them.
    Manager()
        .OnAdMoment.Subscribe(this, [this](const auto& ad, auto moment, auto& told) { Handle(ad, moment, told); })
        .Keep();
    Manager().OnCreditValidated.Subscribe(this, [this](const CreditEventArgs& credit) { Handle(credit); }).Keep();

    rewardLabel->text = kind.type == AdType::RewardedAd ? kNoReward : "";
    // For such an ad precache, show and dispose are usable at once.
    SetUsable(Exists() ? "psd" : kind.buttons.atRest);  // it may have outlived an earlier page
    // Last, because Create sets the buttons itself.
    if (kind.isMadeAtOnce) Create();
}

void AdPanel::NameSurface(const std::string& page) {
    _surface = _kind->surfaceEnding.empty() ? "" : page + std::string(_kind->surfaceEnding);
}

// Buttons

Button& AdPanel::ButtonOf(char letter) const {
    // Any letter but these four gives the dispose button.
    switch (letter) {
        case 'c': return *createButton;
        case 'p': return *precacheButton;
        case 's': return *showButton;
        case 'h': return *hideButton;
        default: return *disposeButton;
    }
}

// The caption is for the first of them.
void AdPanel::SetUsable(std::string_view letters, std::string_view caption) {
    // Buttons whose letter is not given become unusable, so letters is the whole new state and not
    // an addition.
    for (const char letter : _kind->buttons.all) ButtonOf(letter).SetInteractable(letters.find(letter) != letters.npos);
    // Back to the plain captions first, so that one set by an earlier message does not stay.
    precacheButton->Object().GetInChildren<Label>()->text = "Precache";
    showButton->Object().GetInChildren<Label>()->text = "Show";
    // letters must not be empty when a caption is given, as its first letter picks the button:
    // with sd the caption goes to Show.
    if (!caption.empty()) ButtonOf(letters[0]).Object().GetInChildren<Label>()->text = caption;
}

bool AdPanel::Exists() const { return Manager().Exists(_kind->type, _slotName); }

void AdPanel::Create() {
    // The manager finds ads by type and slot, so an old one has to go before its successor is
    // made.
    if (Exists()) Dispose();
    if (_kind->type == AdType::InterstitialAd) AdsRunner::SetQadeAppLoadId(PlaceholderAppLoadId);
    Manager().Create(_kind->type, _slotName, _surface);
    // The place is set on an ad that exists, hence after Create.
    if (IsPlaced(_kind->type)) SetPlace();
    SetUsable(_kind->buttons.afterCreate);
}

void AdPanel::Precache() {
    Manager().Precache(_kind->type, _slotName);
    SetUsable(_kind->buttons.afterPrecache);
}

void AdPanel::Show() {
    NativeAd* ad = Manager().Find(_kind->type, _slotName);
    if (!ad) return;
    if (IsOffered(*_kind)) {
        ad->Notify("didPromptAccept", _surface);
        ad->Notify("didSurfaceClick", _surface);
    }
    // Before Show, so that a message that arrives during the call has the last word on the
    // buttons.
    SetUsable(_kind->buttons.afterShow);
    Manager().Show(_kind->type, _slotName, _surface);
}

void AdPanel::Hide() {
    if (!Exists()) return;
    Manager().Hide(_kind->type, _slotName);
    SetUsable(_kind->buttons.afterHide);
}

void AdPanel::Dispose() {
    hud->SetActive(false);
    if (_kind->type == AdType::RewardedAd) rewardLabel->text = kNoReward;
    Manager().Destroy(_kind->type, _slotName);
    SetUsable(_kind->buttons.atRest);
}

void AdPanel::OnDisable() {
    // _kind is null if the panel is disabled before Start. Ads of other kinds live on, and Start
    // picks them up again.
    if (_kind && _kind->isMadeAtOnce) Manager().Destroy(_kind->type, _slotName);
}

// Places beside the game

void AdPanel::SetPlace() {
    const auto& device = Engine::Device::Instance();
    // Noted for OnFrame, which compares it to see that the device was turned.
    _isUpright = IsUpright();
    BannerRectangle place;
    if (_kind->type == AdType::BannerAd) {
        place = BannerRectangle::At(QADEUISettingsManager::bannerPosition, Commons::UseSafeAreaForBanners);
        placeLabel->text = Format("Screen: {0} x {1}    Banner: {2} x {3}", device.screenWidth, device.screenHeight,
                                  place.bannerWidth, place.bannerHeight);
        Log::Plain("{0}", place.ToText());
    } else {
        // On 1080 x 1920 this gives 432 and 1344.
        place.x = Engine::RoundTo<int>(device.screenWidth * 0.4);
        place.y = Engine::RoundTo<int>(device.screenHeight * 0.7);
        place.width = place.height = 100;
    }
    Manager().SetPlace(_kind->type, _slotName, place);
}

// The player turns the device.
void AdPanel::OnFrame() {
    if (!IsPlaced(_kind->type) || _isUpright == IsUpright() || !Exists()) return;
    SetPlace();
    // A usable Hide button is the sign that the ad is on show; showing it again brings it to its
    // new place.
    if (hideButton->IsInteractable()) Show();
}

// News

void AdPanel::Handle(const NativeAd& ad, AdMoment moment, const AdEventArgs& told) {
    if (ad.Type() != _kind->type || ad.SlotName() != _slotName) return;
    for (const PanelKind::Message& message : _kind->messages) {
        // No break: several messages may fit one moment. isBehindIcon separates news of the ad
        // behind an icon from news of the icon.
        if (message.moment != moment || message.isBehindIcon != told.isBehindIcon) continue;
        const std::string text =
            Format(message.text, told.surfaceName, told.stage, told.didReceiveCredit ? "with" : "without");
        Log::Plain("{0}: {1} {2}", _kind->name, message.name, text);
        Commons::ShowDebugUI(message.display(), text);
        // An empty list leaves the buttons as they are.
        if (!message.usable.empty()) SetUsable(message.usable, message.caption);
    }
    // The rest is for ads that have just loaded and do not stand beside the game.
    if (moment != AdMoment::Loaded || IsPlaced(_kind->type)) return;
    LoadBrandedHud(ad);
    if (!IsOffered(*_kind)) return;
    NativeAd& offered = *Manager().Find(_kind->type, _slotName);
    offered.Notify("didPrompt", _surface);
    offered.Notify("didSurface", _surface);
}

void AdPanel::Handle(const CreditEventArgs& credit) {
    // Behind an icon may be an ad of any slot.
    if (credit.slotName != _slotName && _kind->type != AdType::DynamicAdPlacement) return;
    // An empty error message means success.
    const bool isGood = credit.errorMessage.empty();
    const std::string result =
        isGood ? Format("{0} = {1}", credit.reward.type, credit.reward.value) : credit.errorMessage;
    Log::Plain("{0}: credit {1}; Validity: {2}; ValiditySignature: {3} at slotname: {4} surface:{5}", _kind->name,
               result, credit.reward.validity, credit.reward.validitySignature, credit.slotName, credit.surfaceName);
    rewardLabel->text = isGood ? "Reward: " + result : result;
    if (!_kind->isMadeAtOnce) return;
    Commons::ShowDebugUI(Commons::GetAutomationUIType(),
                         Format("Credit Validation adSlot {0} for surface {1} {2}: {3}", credit.slotName,
                                credit.surfaceName, isGood ? "Success" : "Failed", result));
}

// The picture that the SDK would like to see beside the offer

void AdPanel::LoadBrandedHud(const NativeAd& ad) {
    const auto icon = ad.GetBrandedHudIcon();
    if (!icon || icon->url.empty()) return;
    // The picture may arrive after the panel is gone, so the panel is held as a Ref and checked
    // first. The icon is copied, as this method has returned by then.
    const auto show = [self = Engine::Ref(this), icon](std::optional<Pixels> picture, const std::string& error) {
        if (!self) return;
        if (picture) return self->ShowBrandedHud(*icon, std::move(*picture));
        const std::string text = Format("Retrieve Image URL {0}. Error: {1}", icon->url, error);
        Log::Plain("{0}", text);
        Commons::ShowDebugUI(Commons::DebugUIType::Toast, text);
    };
    Engine::FetchPicture(icon->url, show);
}

void AdPanel::ShowBrandedHud(const BrandedHudIcon& icon, Pixels picture) {
    constexpr float kLargest = 2048;
    // A size outside 1 to 2048 on either side is ignored, and the picture keeps its own; 192 x 192
    // is applied. The check also comes before the casts, which cut off fractions.
    if (icon.width >= 1 && icon.height >= 1 && icon.width <= kLargest && icon.height <= kLargest) {
        picture = Utils::ResizeTexture2D(picture, static_cast<int>(icon.width), static_cast<int>(icon.height));
    }
    brandedHud->sprite = Engine::Sprite::Of(std::move(picture), icon.url);
    brandedHudTitle->text = icon.title;
    brandedHudSubtext->text = icon.subtext;
    hud->SetActive(true);
}

}  // namespace Tarvo::Ads::DebugMenu
