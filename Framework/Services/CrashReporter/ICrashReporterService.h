#pragma once

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Reports crashes to the maker.
class ICrashReporterService : public IService {};

}  // namespace ZazaVediv::Framework
