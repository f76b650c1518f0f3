#pragma once

#include <vector>

#include "Framework/Services/Privacy/PersonalDataAccessProvider.h"

namespace ZazaVediv::Framework {

// The providers of the device's id, the advertising id and the maker's own id. The last one is either the app set id,
// which all programs of the maker share and which has to be loaded first, or the device's id.
std::vector<PersonalDataAccessProvider> DeviceIdProviders(bool useAppSetIdForVendorId);

}  // namespace ZazaVediv::Framework
