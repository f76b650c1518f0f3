#include "Framework/Core/Network/SignedRest/RestAdapterData.h"

#include "Framework/Core/Errors/KGExceptionHelper.h"

namespace ZazaVediv::Framework {

const std::string& RestAdapterData::ApiUrl() const {
    const auto url = urlMapping.find(ApplicationInfo::Environment());
    if (url != urlMapping.end()) return url->second;
    throw KGExceptionHelper::CreateException(KGCoreErrors::RestApiUrlUndefinedError, typeid(RestAdapterData));
}

}  // namespace ZazaVediv::Framework
