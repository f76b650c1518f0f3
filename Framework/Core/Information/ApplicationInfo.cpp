/*
 * Answers questions about the application from three sources: the product record for version and
 * identifier, the device for the locale, and the configuration for the application id.
 */
#include "Framework/Core/Information/ApplicationInfo.h"

#include "Engine/Platform/Device.h"
#include "Engine/Platform/Product.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Errors/KGExceptionHelper.h"

namespace ZazaVediv::Framework {

std::string ApplicationInfo::Version() { return Engine::Product::Instance().version; }
int ApplicationInfo::BuildNumber() { return Engine::Product::Instance().versionCode; }
std::string ApplicationInfo::BundleIdentifier() { return Engine::Product::Instance().identifier; }
std::string ApplicationInfo::CurrentLocale() { return Engine::Device::Instance().locale; }

std::string ApplicationInfo::ApplicationId() {
    // Read anew at each call, so an id that is written later is found without a restart.
    if (const auto id = Context::GetInstance().Read<std::string>("ctx/common", "appid")) return *id;
    // The message is given here, so the table's text for this code is not used; the result begins
    // with "[60400002]".
    throw KGExceptionHelper::CreateException(KGCoreErrors::ServiceParametersAreNotSetInContext,
                                             "Missing ApplicationId in context. Must be added using context name "
                                             "CoreConsts.Context.Name and key CoreConsts.Context.KeyAppId.",
                                             "ctx/common");
}

}  // namespace ZazaVediv::Framework
