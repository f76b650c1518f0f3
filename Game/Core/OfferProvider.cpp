/*
 * Decides from two stored moments whether the starter pack is on offer. A first window of one day
 * opens from stage 4 on, and a last chance of one day follows no sooner than three days after the
 * first began. Windows open only in a call that may initiate them; other calls just read the
 * state.
 */
#include "Game/Core/OfferProvider.h"

#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/PlayerUtils.h"

namespace ZazaVediv::Plonko {
namespace {

using Engine::DateTime;
using Engine::TimeSpan;

constexpr int kFirstStage = 4;
constexpr TimeSpan kWindow = TimeSpan::Days(1);
constexpr TimeSpan kUntilLastChance = TimeSpan::Days(3);

}  // namespace

OfferStatus OfferProvider::GetOfferStatus(std::string_view offerName, bool canInitiateEvent) {
    if (offerName != OFFER_STARTER_PACK || PlayerUtils::GetCurrentStage() < kFirstStage) return {};

    // An empty entry means that this window was never opened.
    const std::string first = std::string(offerName) + "_activation1", second = std::string(offerName) + "_activation2";
    if (_db->GetString(first).empty()) return canInitiateEvent ? Open(first, false) : OfferStatus{};
    const TimeSpan sinceFirst = Since(first);
    if (sinceFirst < kWindow) return {.isActive = true, .timeLeft = kWindow - sinceFirst};
    // Counted from the first window's start, so the pause lasts two days: opened on Monday at
    // noon, it closes on Tuesday at noon, and the last chance can open from Thursday at noon.
    if (sinceFirst < kUntilLastChance) return {};

    if (_db->GetString(second).empty()) return canInitiateEvent ? Open(second, true) : OfferStatus{};
    const TimeSpan sinceSecond = Since(second);
    if (sinceSecond < kWindow) return {.isActive = true, .timeLeft = kWindow - sinceSecond, .isLastChance = true};

    // The flag lets the button's value be set just once, however often the ended offer is asked
    // for.
    if (!_db->GetBool("starter_pack_offer_expired")) {
        _db->SetBool("starter_pack_offer_expired", true, true);
        _db->SetBool("can_show_shiny_button", true, true);
    }
    return {.isOver = true};
}

OfferStatus OfferProvider::Open(const std::string& key, bool isLastChance) {
    _db->SetString(key, DateTime::UtcNow().ToIso(), true);
    return {.isActive = true, .timeLeft = kWindow, .isNewActivation = true, .isLastChance = isLastChance};
}

// How long ago the stored moment was. One that cannot be read counts as long past, and is set anew.
TimeSpan OfferProvider::Since(const std::string& key) {
    const DateTime now = DateTime::UtcNow();
    if (const auto stored = DateTime::FromIso(_db->GetString(key))) return now - stored->ToUtc();
    _db->SetString(key, now.ToIso(), true);
    return now - DateTime();
}

}  // namespace ZazaVediv::Plonko
