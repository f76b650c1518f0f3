#pragma once

namespace ZazaVediv::Plonko {

// Gold, diamonds and money.
enum class Currency { Soft, Hard, Real };

}  // namespace ZazaVediv::Plonko
