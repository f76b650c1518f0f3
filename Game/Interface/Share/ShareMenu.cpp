/*
 * Builds pages with pictures of the player's progress and saves the one in view as a PNG file.
 * When the menu has appeared, the stored kind decides which layouts are loaded. AddPage makes a
 * page for each one that qualifies and queues its picture with the renderer, and the pixels reach
 * the page's ShareContent later. Sharing writes them to the pictures folder, tells the outcome
 * through the UI value kResult and opens the file. The pages go when the menu has disappeared.
 */
#include "Game/Interface/Share/ShareMenu.h"

#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Product.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/PagedScrollRect.h"
#include "Game/Interface/Share/SceneObjectRenderer.h"
#include "Game/Interface/Share/ShareImages.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/HeroUnitUtils.h"

namespace ZazaVediv::Plonko {

using Engine::Localisation;
using Engine::SceneObject;
using Engine::SceneTemplate;
namespace Text = Engine::Text;

static constexpr const char* kStageComplete = "stagecomplete";
static constexpr const char* kResult = "share.result";  // where the picture lies

// "Plonko.png", "Plonko 2.png" and so on: no other picture of the player is lost, and none is there twice.
static std::string FileFor(std::string_view png) {
    const std::string name = Engine::Folders::Pictures() + "/" + Engine::Product::Instance().name;
    std::string file = name + ".png";
    // Counting starts at 2 because the bare name is the first. If "Plonko.png" holds another
    // picture and "Plonko 2.png" holds these very bytes, the second name is returned and no third
    // file appears.
    for (int i = 2;; ++i) {
        const auto present = Engine::ReadFile(file);
        if (!present || *present == png) return file;
        file = name + " " + std::to_string(i) + ".png";
    }
}

void ShareContent::SetTexture(Engine::Pixels texture) {
    _shareTexture = std::move(texture);
    // Made from the member, since the argument has been moved from. The pixels are kept because
    // sharing encodes them later.
    shareImage->sprite = Engine::Sprite::Of(_shareTexture);
    shareImage->Object().SetActive(true);
}

void ShareContent::SetText(const std::string& text) { shareText->text = text; }

void ShareMenu::OnStart() {
    OnTap(*this, {shareButton}, &ShareMenu::OnClickShareButton);
    OnTap(*this, {closeButton}, &ShareMenu::OnClickCloseButton);
}

void ShareMenu::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    // Clears the result of an earlier visit, which would otherwise still be on the screen.
    WriteUi({{kResult, ""}});
}

void ShareMenu::OnMenuDidAppear() {
    Menu::OnMenuDidAppear();
    AddPages(GameServices::GetDB().GetString("sharescreen", kStageComplete));
    // It may be that no picture of the wanted kind meets its requirements; then those for a
    // completed stage take their place.
    if (_shareContents.empty()) AddPages(kStageComplete);
    // Has to follow the adding of pages, as it is given their final number.
    scrollRect->Init(static_cast<int>(_shareContents.size()));
}

void ShareMenu::AddPages(const std::string& kind) {
    const std::vector<std::string> files = Engine::Assets::List("Prefab/Share/" + kind);
    if (kind == "academy") {
        // This kind uses one layout for all heroes, the first file in the folder, with a page for
        // each hero unlocked. The at() throws if there is a hero but no file.
        for (const auto& hero : HeroUnitUtils::GetUnlockedHeroUnits()) AddPage(files.at(0), hero.get());
    } else {
        for (const std::string& file : files) AddPage(file, nullptr);
    }
}

void ShareMenu::AddPage(const std::string& file, const HeroUnitData* hero) {
    // The template is loaded by its path without the extension. A name without a dot stays whole,
    // since rfind then gives npos.
    SceneObject& picture = SceneTemplate::Load(file.substr(0, file.rfind('.'))).Instantiate();
    auto& image = Engine::Need(picture.Get<ShareImage>(), "the picture's script");
    // The requirements are known only to the script in the layout, so the picture has to exist
    // before it can be asked. One that is not offered goes at once and gets no page.
    if (!image.MeetsRequirements()) return picture.DestroyNow();
    image.Setup(hero);

    auto& page = *SceneTemplate::Load("Prefab/SharePage").Instantiate(&scrollRect->Content()).Get<ShareContent>();
    page.SetText(image.GetShareText());
    _shareContents.emplace_back(page);

    if (!_renderer) _renderer = SceneObjectRenderer::Create();
    const auto show = [page = Engine::Ref(page)](Engine::Pixels texture) {
        if (page) page->SetTexture(std::move(texture));  // else the player has left by now
    };
    // On opaque black. CleanUpMainObject keeps its default of true, so the picture now belongs to
    // the renderer, which hides it, draws it and then destroys it.
    _renderer->AddRenderToQueue({picture, kWidth, kHeight, show, {0, 0, 0, 1}});
}

// The desktop has no sheet to share with. There the picture is the player's, to be sent from wherever it opens.
void ShareMenu::OnClickShareButton() {
    PlayTap();
    AnalyticsUtils::SendUIEvent("share", "share");
    const Engine::Pixels& texture = _shareContents.at(scrollRect->CurrentPage())->GetTexture();
    // The picture is drawn at the end of a later frame at the earliest. A tap before that is
    // reported, but writes no file.
    if (texture.Width() == 0) return;
    const std::vector<uint8_t> png = texture.EncodePng();
    // Only a view of the bytes in png, which therefore has to live until the file is written.
    const std::string_view content(reinterpret_cast<const char*>(png.data()), png.size());
    const std::string file = FileFor(content);
    // On failure the player is told so, and nothing is opened.
    if (!Engine::ReplaceFile(file, content)) return WriteUi({{kResult, Localisation::Get("key_ShareFailed")}});
    WriteUi({{kResult, Text::Format(Localisation::Get("key_ShareSaved"), file)}});
    Engine::Desktop::OpenFile(file);
}

void ShareMenu::OnClickCloseButton() {
    PlayTap();
    AnalyticsUtils::SendUIEvent("close", "share");
    Manager().Pop();
}

void ShareMenu::OnMenuDidDisappear() {
    Menu::OnMenuDidDisappear();
    // The list is emptied, so the next appearance starts without pages. Pictures still in the
    // queue find their page gone and drop their pixels.
    for (const auto& page : std::exchange(_shareContents, {})) page->Object().DestroyNow();
}

}  // namespace ZazaVediv::Plonko
