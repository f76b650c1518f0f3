#pragma once

namespace ZazaVediv::Plonko {

// One hit that waits for the damage pass.
struct Damage {
    int value = 0;

    friend bool operator==(const Damage&, const Damage&) = default;
};

}  // namespace ZazaVediv::Plonko
