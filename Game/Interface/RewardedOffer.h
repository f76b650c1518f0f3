#pragma once

#include <functional>
#include <string_view>

namespace ZazaVediv::Plonko {

enum class RewardedSurfaces;

// Something that the player gets for watching a video, and at once after having bought that.
struct RewardedOffer {
    RewardedSurfaces surface;
    std::string_view type;    // in the reports of what came of offers
    std::string_view screen;  // where it is made
    std::string_view tap;     // the tap on it, as that screen reports it

    // Where it stands on the screen from the start: shows it as far as there is something to offer, and tells of it.
    void Announce() const;
    // The two halves of telling: that it is offered, and that the player sees it.
    void NotifyPrompt() const;
    void ReportVisible() const;

    // The player wants it. The reward comes now, after the video or never; false when there is no video.
    bool Take(std::function<void()> onReward) const;
};

}  // namespace ZazaVediv::Plonko
