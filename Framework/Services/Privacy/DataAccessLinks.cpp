/*
 * Fetches the personal-data service from the locator on each call and asks it by key; nothing is
 * kept here, so a caller gets what the provider answers at that moment, or nullopt for an
 * unregistered key.
 */
#include "Framework/Services/Privacy/DataAccessLinks.h"

#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Privacy/IHBRLPersonalDataAccessService.h"

namespace ZazaVediv::Framework {
namespace {

std::optional<std::string> Read(const char* key) {
    return ServiceLocator::Instance().GetService<IHBRLPersonalDataAccessService>().GetData(key);
}

}  // namespace

std::optional<std::string> DataAccessLinks::DeviceId() const { return Read(DeviceIdKey); }
std::optional<std::string> DataAccessLinks::PlatformAdvertisingId() const { return Read(PlatformAdvertisingIdKey); }
std::optional<std::string> DataAccessLinks::PlatformVendorId() const { return Read(PlatformVendorIdKey); }

}  // namespace ZazaVediv::Framework
