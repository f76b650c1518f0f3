#pragma once

#include <string>
#include <string_view>

#include "Engine/Entities/ComponentSet.h"

namespace Engine {

// What a reactive system waits for: entities that enter or that leave the group of a matcher.
struct Trigger;

// Selects entities by the components they carry: all of some, any of others, none of a third set. Two matchers are
// equal when their sets of ids are; which components the ids mean depends on the pool that is asked.
//
//     AllOf(GameMatcher::View, GameMatcher::Force).AnyOf(GameMatcher::Unit, GameMatcher::HeroUnit)
//     GameMatcher::Enemy.NoneOf(GameMatcher::Dead)
class Matcher {
  public:
    // Matches what carries this one component. The names are those of all components of the pool, by id.
    constexpr Matcher(int id, const std::string_view* names) : _names(names) { _all.Add(id); }

    // Each part adds all ids that it names.
    template <class... Parts>
    friend constexpr Matcher AllOf(const Matcher& part, const Parts&... parts) {
        return Matcher(part._names).With(&Matcher::_all, part, parts...);
    }
    template <class... Parts>
    friend constexpr Matcher AnyOf(const Matcher& part, const Parts&... parts) {
        return Matcher(part._names).With(&Matcher::_any, part, parts...);
    }
    template <class... Parts>
    constexpr Matcher AnyOf(const Parts&... parts) const {
        return With(&Matcher::_any, parts...);
    }
    template <class... Parts>
    constexpr Matcher NoneOf(const Parts&... parts) const {
        return With(&Matcher::_none, parts...);
    }

    constexpr bool Matches(const ComponentSet& carried) const {
        return carried.ContainsAll(_all) && (_any.IsEmpty() || carried.ContainsAny(_any)) &&
               !carried.ContainsAny(_none);
    }
    // Every id that stands in one of the three sets.
    constexpr ComponentSet NamedIds() const { return _all | _any | _none; }

    Trigger OnAdded() const;
    Trigger OnRemoved() const;

    // "AllOf(View, Force).AnyOf(Unit, HeroUnit)"
    std::string ToText() const;

    friend constexpr bool operator==(const Matcher& a, const Matcher& b) {
        return a._all == b._all && a._any == b._any && a._none == b._none;
    }

  private:
    constexpr explicit Matcher(const std::string_view* names) : _names(names) {}

    template <class... Parts>
    constexpr Matcher With(ComponentSet Matcher::*set, const Parts&... parts) const {
        Matcher result = *this;
        ((result.*set = result.*set | parts.NamedIds()), ...);
        return result;
    }

    ComponentSet _all;
    ComponentSet _any;
    ComponentSet _none;
    const std::string_view* _names;
};

struct Trigger {
    enum class When { Added, Removed };
    Matcher matcher;
    When when;
};

inline Trigger Matcher::OnAdded() const { return {*this, Trigger::When::Added}; }
inline Trigger Matcher::OnRemoved() const { return {*this, Trigger::When::Removed}; }

}  // namespace Engine
