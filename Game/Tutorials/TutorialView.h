#pragma once

#include <functional>
#include <memory>

namespace ZazaVediv::Plonko {

struct TutorialData;

// A tutorial on the screen, for as long as it lives. The interface says how one is shown.
class TutorialView {
  public:
    // Shows a tutorial; nullptr while it cannot be shown.
    static inline std::function<std::unique_ptr<TutorialView>(const TutorialData&)> Show;

    virtual ~TutorialView() = default;
    // The player has done what it waited for.
    virtual bool IsDismissed() const = 0;
    // The regular end, which also brings the banner of the battle back.
    virtual void Close() = 0;
};

}  // namespace ZazaVediv::Plonko
