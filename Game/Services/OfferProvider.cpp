/*
 * Works out from two stored moments how the starter pack offer stands, with no timer running.
 * GetOfferStatus compares the time since each window opened with fixed spans; Open stores a new
 * beginning and Since reads one back. So a window opens only when a caller that may initiate it
 * asks, and the end of the offer is noted at the first question after it. IsSkipRVOffered builds
 * on that note.
 */
#include "Game/Services/OfferProvider.h"

#include <array>

#include "Engine/Core/NotedTime.h"
#include "Framework/Core/ServiceLocator.h"
#include "Game/Player/PlayerUtils.h"

namespace ZazaVediv::Plonko {
namespace {

using Engine::DateTime;
using Engine::TimeSpan;

constexpr int kFirstStage = 4;
constexpr TimeSpan kWindow = TimeSpan::Days(1);
// Counted from the opening of the first window, not from its end: 1 day open, then 2 days of
// pause.
constexpr TimeSpan kUntilLastChance = TimeSpan::Days(3);

// Stored as "12/31/2026 23:59:59", in UTC.
std::string ToStored(DateTime moment) { return moment.Format("MM/dd/yyyy HH:mm:ss"); }

// Earlier versions of the game stored "2026-12-31T23:59:59Z".
std::optional<DateTime> FromStored(const std::string& text) {
    // The older form is ISO already. The other is put into that order: "12/31/2026 23:59:59"
    // becomes "2026-12-31 23:59:59". The length is checked first, since substr throws beyond the
    // end.
    if (text.size() < 10 || text[2] != '/') return DateTime::FromIso(text);
    return DateTime::FromIso(text.substr(6, 4) + "-" + text.substr(0, 2) + "-" + text.substr(3, 2) + text.substr(10));
}

// Under these names the beginnings of both windows are stored.
std::array<std::string, 2> Activations(std::string_view offerName) {
    return {std::string(offerName) + "_activation1", std::string(offerName) + "_activation2"};
}

}  // namespace

OfferProvider& OfferProvider::Instance() { return Framework::ServiceLocator::Instance().GetService<OfferProvider>(); }

OfferStatus OfferProvider::GetOfferStatus(std::string_view offerName, bool canInitiateEvent) {
    if (offerName != OFFER_STARTER_PACK || PlayerUtils::GetCurrentStage() < kFirstStage) return {};

    const auto [first, second] = Activations(offerName);
    if (_db->GetString(first).empty()) return canInitiateEvent ? Open(first, false) : OfferStatus{};
    const TimeSpan sinceFirst = Since(first);
    // Opened 6 hours ago, it has 18 hours left.
    if (sinceFirst < kWindow) return {.isActive = true, .timeLeft = kWindow - sinceFirst};
    if (sinceFirst < kUntilLastChance) return {};

    if (_db->GetString(second).empty()) return canInitiateEvent ? Open(second, true) : OfferStatus{};
    const TimeSpan sinceSecond = Since(second);
    if (sinceSecond < kWindow) return {.isActive = true, .timeLeft = kWindow - sinceSecond, .isLastChance = true};

    // Written once only, so that the button is not switched on again at later questions.
    if (!_db->GetBool("starter_pack_offer_expired")) {
        _db->SetBool("starter_pack_offer_expired", true, true);
        _db->SetBool("can_show_shiny_button", true, true);
    }
    return {.isOver = true};
}

bool OfferProvider::IsOpen(std::string_view offerName) {
    // Asks with false, so that looking does not open a window.
    return GetOfferStatus(offerName, false).isActive && !PlayerUtils::HasStarterPack();
}

void OfferProvider::ResetOfferStatus(std::string_view offerName) {
    for (const std::string& activation : Activations(offerName)) _db->Remove(activation);
    _db->Remove("starter_pack_offer_expired");
    _db->PersistData();
}

bool OfferProvider::IsSkipRVOffered() const {
    const bool isStarterPackOver = _db->GetBool("starter_pack_offer_expired") || PlayerUtils::HasStarterPack();
    return _db->GetString("rewarded_video", "control") == "rewarded_iap" && !PlayerUtils::HasSkipRV() &&
           isStarterPackOver && PlayerUtils::GetCurrentStage() >= kFirstStage;
}

OfferStatus OfferProvider::Open(const std::string& key, bool isLastChance) {
    _db->SetString(key, ToStored(DateTime::UtcNow()), true);
    return {.isActive = true, .timeLeft = kWindow, .isNewActivation = true, .isLastChance = isLastChance};
}

// How long ago the stored moment was. One that cannot be read counts as long past, and is set anew.
TimeSpan OfferProvider::Since(const std::string& key) {
    std::optional<DateTime> stored = FromStored(_db->GetString(key));
    // A moment ahead of the clock would make the elapsed time negative and the time left longer
    // than kWindow.
    if (!stored || Engine::MendIfAhead(*stored)) _db->SetString(key, ToStored(DateTime::UtcNow()), true);
    return DateTime::UtcNow() - stored.value_or(DateTime());
}

}  // namespace ZazaVediv::Plonko
