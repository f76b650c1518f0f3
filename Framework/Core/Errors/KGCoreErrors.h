#pragma once

#include <string>
#include <utility>
#include <vector>

namespace ZazaVediv::Framework {

// Error codes with their texts, which may hold "{0}". A service hands its own to its base class.
using ErrorMap = std::vector<std::pair<int, std::string>>;

// The codes of the framework's core.
struct KGCoreErrors {
    enum : int {
        GenericException = 60400001,
        ServiceParametersAreNotSetInContext,
        ServiceNotInitializedOrNotFound,
        ServiceDependencyNotInitializedOrNotFound,
        SdkNotConfiguredProperlyToRun,
        SdkSubContextCannotBeValidated,
        ParametersNullOrCannotBeValidated,
        ResponseNullOrCannotBeValidated,
        ServiceSdkCommAdapterIsNotReady,
        ServiceSdkCommAdapterError,
        ServiceSdkCommAdapterRemoteError,
        HttpAdapterException,
        ServiceInternalError,
        // These three have no text in the table: whoever throws them gives the message.
        ErrorRepositoryCannotRegister,
        ServiceCircularDependencyError,
        ServiceDeclarationError,
        JsonParseError,
        RestApiUrlUndefinedError,
        RestApiInvalidPathError
    };

    static const ErrorMap& ErrorMessageMap();
};

}  // namespace ZazaVediv::Framework
