#pragma once

#include <string>

#include "Ads/Engine/AdTypes.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
class Image;
class Label;
class Pixels;
class SceneObject;
}  // namespace Engine

namespace Tarvo::Ads {
class NativeAd;
struct BrandedHudIcon;
struct CreditEventArgs;
}  // namespace Tarvo::Ads

namespace Tarvo::Ads::DebugMenu {

struct PanelKind;

// Drives the ad of one slot by hand and tells what happens to it. What can be done, and when, its kind says.
class AdPanel : public Engine::Component {
  public:
    static AdPanel& Open(const PanelKind& kind, const std::string& slotName, Engine::SceneObject& parent);
    // Several slots may stand on one page, which names the surface.
    void NameSurface(const std::string& page);

    void Create();
    void Precache();
    void Show();
    void Hide();
    void Dispose();

    FIELDS(AdPanel, slotNameLabel, createButton, precacheButton, showButton, hideButton, disposeButton, rewardLabel,
           placeLabel, hud, brandedHud, brandedHudTitle, brandedHudSubtext, dismissHudButton)

  protected:
    void OnFrame() override;
    void OnDisable() override;

  private:
    void Start(const PanelKind& kind, const std::string& slotName);
    Engine::Button& ButtonOf(char letter) const;
    void SetUsable(std::string_view letters, std::string_view caption = {});
    bool Exists() const;

    void SetPlace();
    void Handle(const NativeAd& ad, AdMoment moment, const AdEventArgs& told);
    void Handle(const CreditEventArgs& credit);
    void LoadBrandedHud(const NativeAd& ad);
    void ShowBrandedHud(const BrandedHudIcon& icon, Engine::Pixels picture);

    Engine::Ref<Engine::Label> slotNameLabel, rewardLabel, placeLabel, brandedHudTitle, brandedHudSubtext;
    Engine::Ref<Engine::Button> createButton, precacheButton, showButton, hideButton, disposeButton, dismissHudButton;
    Engine::Ref<Engine::Image> brandedHud;
    Engine::Ref<Engine::SceneObject> hud;

    const PanelKind* _kind = nullptr;
    std::string _slotName, _surface;
    bool _isUpright = true;  // the screen, when the ad got its place
};

}  // namespace Tarvo::Ads::DebugMenu
