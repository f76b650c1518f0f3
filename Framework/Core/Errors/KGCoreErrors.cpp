/*
 * Holds the texts of the core's error codes in one table, which is built at the first call and
 * then handed out by reference. KGErrorRepository::Reset registers it row by row, and that throws
 * for a repeated code or an empty text, so neither may stand here.
 */
#include "Framework/Core/Errors/KGCoreErrors.h"

namespace ZazaVediv::Framework {

const ErrorMap& KGCoreErrors::ErrorMessageMap() {
    // The codes count up from 60400001, so ParametersNullOrCannotBeValidated is 60400007; a code
    // inserted in the middle of the enum renumbers those behind it. ErrorRepositoryCannotRegister
    // must not get a row, since RegisterError refuses that code and Reset would throw.
    static const ErrorMap map = {
        {GenericException, "An error occured! Details: {0}"},
        {ServiceParametersAreNotSetInContext, "Context parameters are not configured properly for service \"{0}\"."},
        {ServiceNotInitializedOrNotFound,
         "Somebody is trying to access \"{0}\" but service key not found or service is not ready yet."},
        {ServiceDependencyNotInitializedOrNotFound,
         "Service has dependency to \"{0}\" but cannot dependent service is null or not initialized."},
        {SdkNotConfiguredProperlyToRun,
         "Service SDK \"{0}\" is not properly configured. Breaking the service initialization."},
        {SdkSubContextCannotBeValidated, "Service SDK sub context cannot be validated. Details: {0}"},
        {ParametersNullOrCannotBeValidated, "Cannot validate parameters passed. Details: {0}"},
        {ResponseNullOrCannotBeValidated, "Cannot validate response received."},
        {ServiceSdkCommAdapterIsNotReady, "Service communication adapter is not ready yet for service \"{0}\""},
        {ServiceSdkCommAdapterError, "An error occured during service adapter call. (details: \"{0}\")"},
        {ServiceSdkCommAdapterRemoteError, "An error occured during service adapter remote call. (details: \"{0}\")"},
        {HttpAdapterException, "Error occured during http adapter remote call. (details: \"{0}\")"},
        {ServiceInternalError, "An internal error occured in the service execution."},
        {JsonParseError, "Error trying to parse JSON data"},
        {RestApiUrlUndefinedError, "API url is not available for the current environment"},
        {RestApiInvalidPathError, "API path is null or empty"},
    };
    return map;
}

}  // namespace ZazaVediv::Framework
