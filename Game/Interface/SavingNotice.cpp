/*
 * Looks every frame for news about saving and shows a notice when the news changes. News picks one
 * term by rank, OnFrame compares it with what was shown last, and Show fills in the text. The last
 * news is static, so it outlives each instance, and a fresh one does not repeat what was already
 * told.
 */
#include "Game/Interface/SavingNotice.h"

#include "Engine/Core/Text.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Input/Input.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Loop/Interlude.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Shop/PurchaseSheet.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Persistence/BackEnds.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Interface/Taps.h"
#include "Game/Services/StartServices.h"

namespace ZazaVediv::Plonko {

using Engine::Input;
using Engine::Key;
using Engine::Localisation;
using Engine::PreferenceStore;

static constexpr std::string_view kNotSaved = "key_NotSaved", kRecordLost = "key_RecordLost",
                                  kRecordSetAside = "key_RecordSetAside", kPlayedElsewhere = "key_PlayedElsewhere";

// The order is the rank. If saving fails while a record is also lost, the failure is told first,
// and the lost record follows once saving works again. An empty term means that there is nothing
// to tell.
static std::string_view News() {
    const Framework::IPersistencyService& db = GameServices::GetDB();
    const auto& preferences = PreferenceStore::Instance();
    if (db.GetSaving() == Engine::Saving::Failing) return kNotSaved;
    if (db.HasKey(Framework::RecordLostKey)) return kRecordLost;
    if (preferences.Has(PreferenceStore::kSetAside)) return kRecordSetAside;
    return preferences.IsContinuedElsewhere() ? kPlayedElsewhere : "";
}

void SavingNotice::OnStart() {
    const auto follow = [](Engine::SceneObject& cover) {
        Engine::SceneTemplate::Load("Screens/SavingNotice").Instantiate(&cover);
    };
    Engine::Interlude::OnBegin.Subscribe(this, follow).Keep();
    OnTap(*this, {SavingNoticeOkButton}, [this] {
        PlayTap();
        Leave();
    });
}

void SavingNotice::OnFrame() {
    // Comes before the early returns, so a notice that is already up still gets its keys while the
    // purchase sheet is shown.
    if (Content->IsActiveSelf()) TakeKeys();
    if (!HaveServicesStarted() || Engine::PurchaseSheet::IsShown()) return;
    const std::string_view news = News();
    std::string aside =
        news == kRecordSetAside ? PreferenceStore::Instance().GetString(PreferenceStore::kSetAside) : "";
    // The term alone is not enough: a second record set aside brings the same term with another
    // name, and has to be shown as well.
    if (news == _news && aside == _aside) return;
    // Both are stored before Show, which reads _aside for the path.
    _news = news;
    _aside = std::move(aside);
    Show(news);
}

void SavingNotice::Show(std::string_view news) {
    Content->SetActive(!news.empty());
    if (news.empty()) return;
    std::string place = Engine::Folders::Data();
    // With the data folder "/data" and the record "old", the text names "/data/old"; the other
    // news name only the folder.
    if (news == kRecordSetAside) place += "/" + _aside;
    message->text =
        Engine::Text::Format(Localisation::Get(std::string(news)), place, Localisation::Get("key_RestorePurchases"));
}

// They are for the notice alone while it is there.
void SavingNotice::TakeKeys() {
    for (const Key key : {Key::Enter, Key::Escape}) {
        if (!Input::DidKeyGoDown(key)) continue;
        Input::TakeKey(key);
        if (Input::IsKeyMeant(*Content)) Leave();
    }
}

// _news stays as it is. While saving goes on failing, News gives the same term, and OnFrame
// returns early instead of bringing the notice back.
void SavingNotice::Leave() {
    Show("");
    if (_news == kRecordLost) {
        GameServices::GetDB().Remove(Framework::RecordLostKey);
        // Without this the mark would still be in the stored data, and the same notice could come
        // again at the next start.
        GameServices::GetDB().PersistData();
    }
    if (_news == kRecordSetAside) {
        PreferenceStore::Instance().Delete(PreferenceStore::kSetAside);
        PreferenceStore::Instance().Save();
    }
}

}  // namespace ZazaVediv::Plonko
