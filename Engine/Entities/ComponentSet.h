#pragma once

#include <array>
#include <bit>
#include <cstdint>

namespace Engine {

// A set of component ids: what an entity carries, or what a matcher asks for.
class ComponentSet {
  public:
    static constexpr int kMostIds = 128;

    constexpr bool Has(int id) const { return _bits[id / 64] >> (id % 64) & 1; }
    constexpr void Add(int id) { _bits[id / 64] |= uint64_t{1} << (id % 64); }
    constexpr void Remove(int id) { _bits[id / 64] &= ~(uint64_t{1} << (id % 64)); }

    constexpr bool IsEmpty() const { return !(_bits[0] | _bits[1]); }
    constexpr bool ContainsAll(const ComponentSet& other) const {
        return (other._bits[0] & ~_bits[0]) == 0 && (other._bits[1] & ~_bits[1]) == 0;
    }
    constexpr bool ContainsAny(const ComponentSet& other) const {
        return (other._bits[0] & _bits[0]) || (other._bits[1] & _bits[1]);
    }

    friend constexpr ComponentSet operator|(ComponentSet a, const ComponentSet& b) {
        a._bits[0] |= b._bits[0];
        a._bits[1] |= b._bits[1];
        return a;
    }
    friend constexpr ComponentSet operator&(ComponentSet a, const ComponentSet& b) {
        a._bits[0] &= b._bits[0];
        a._bits[1] &= b._bits[1];
        return a;
    }
    friend constexpr bool operator==(const ComponentSet&, const ComponentSet&) = default;

    // The smallest id; kMostIds when there is none.
    constexpr int First() const { return _bits[0] ? std::countr_zero(_bits[0]) : 64 + std::countr_zero(_bits[1]); }
    // Calls with every id, the smallest first.
    template <class Call>
    constexpr void ForEach(Call&& call) const {
        for (ComponentSet rest = *this; !rest.IsEmpty(); rest.Remove(rest.First())) call(rest.First());
    }

  private:
    std::array<uint64_t, kMostIds / 64> _bits{};
};

}  // namespace Engine
