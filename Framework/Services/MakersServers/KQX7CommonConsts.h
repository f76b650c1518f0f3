#pragma once

namespace ZazaVediv::Framework {

// What all clients of the maker's servers have in common.
struct KQX7CommonConsts {
    static constexpr const char* SdkVersion = "1.4.0";
    // Players have an id in each network.
    static constexpr int NetworkIdZazaVediv = 50;  // the studio's
    static constexpr int NetworkIdTarvo = 18;      // the maker's
};

}  // namespace ZazaVediv::Framework
