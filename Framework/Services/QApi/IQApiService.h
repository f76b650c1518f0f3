#pragma once

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// The maker's public servers. The player id and the tokens come through it, so it boots before them.
class IQApiService : public IService {};

}  // namespace ZazaVediv::Framework
