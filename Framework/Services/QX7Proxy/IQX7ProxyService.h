#pragma once

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Fetches and keeps the tokens with which the maker's servers are asked.
class IQX7ProxyService : public IService {};

}  // namespace ZazaVediv::Framework
