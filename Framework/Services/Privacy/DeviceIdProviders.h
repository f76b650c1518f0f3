#pragma once

#include <vector>

#include "Framework/Services/Privacy/PersonalDataAccessProvider.h"

namespace ZazaVediv::Framework {

// The providers of the device's id, the advertising id and the maker's own id. The last one is the id that all programs
// of the maker share, which has to be fetched first, or the device's.
std::vector<PersonalDataAccessProvider> DeviceIdProviders(bool useAppSetIdForVendorId);

}  // namespace ZazaVediv::Framework
