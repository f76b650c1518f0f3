/*
 * Builds the exception for a missing service outside the header's templates. The caller is named
 * by its file without folder and extension: "Shop/ChestService.cpp" becomes "ChestService".
 */
#include "Framework/Core/ServiceUtils.h"

#include <filesystem>

#include "Framework/Core/Errors/KGExceptionHelper.h"

namespace ZazaVediv::Framework {

void ServiceUtils::ThrowMissing(const std::type_info& interface, const std::source_location& caller) {
    throw KGExceptionHelper::CreateException(KGCoreErrors::ServiceDependencyNotInitializedOrNotFound,
                                             std::filesystem::path(caller.file_name()).stem().string(),
                                             Engine::Text::TypeName(interface.name()));
}

}  // namespace ZazaVediv::Framework
