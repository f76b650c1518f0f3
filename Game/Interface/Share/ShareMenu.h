#pragma once

#include <string>
#include <vector>

#include "Engine/Graphics/Pixels.h"
#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
class Image;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

class PagedScrollRect;
class SceneObjectRenderer;
struct HeroUnitData;

// A page with a picture to be shared, as soon as it is there.
class ShareContent : public Engine::Component {
  public:
    void SetTexture(Engine::Pixels texture);
    void SetText(const std::string& text);
    // Empty until then.
    const Engine::Pixels& GetTexture() const { return _shareTexture; }

    FIELDS(ShareContent, shareImage, shareText)

  private:
    Engine::Ref<Engine::Image> shareImage;
    Engine::Ref<Engine::Label> shareText;
    Engine::Pixels _shareTexture;
};

// Pictures of what the player has achieved. The one in view is put among the player's own pictures, and shown there.
class ShareMenu : public MenuSystem::Menu {
  public:
    static constexpr int kWidth = 1200, kHeight = 627;

    void OnMenuWillAppear() override;
    void OnMenuDidAppear() override;
    void OnMenuDidDisappear() override;
    void OnBackButtonClicked() override { OnClickCloseButton(); }

    FIELDS_AND_BASE(ShareMenu, Menu, shareButton, closeButton, scrollRect)

  protected:
    void OnStart() override;

  private:
    // The pictures of a kind are the files in the folder of its name.
    void AddPages(const std::string& kind);
    void AddPage(const std::string& file, const HeroUnitData* hero);
    void OnClickShareButton();
    void OnClickCloseButton();

    Engine::Ref<Engine::Button> shareButton, closeButton;
    Engine::Ref<PagedScrollRect> scrollRect;
    std::vector<Engine::Ref<ShareContent>> _shareContents;
    Engine::Ref<SceneObjectRenderer> _renderer;
};

}  // namespace ZazaVediv::Plonko
