/*
 * Stops a request whose token has expired; one without a token passes, and errorMessage is then
 * left untouched.
 */
#include "Framework/Core/Network/UnifiedRest/URBaseRequest.h"

namespace ZazaVediv::Framework {

bool URBaseRequest::Validate(std::string& errorMessage) const {
    if (!token || !token->IsExpired()) return true;
    errorMessage = "JWT Token has expired. Cannot make any request.";
    return false;
}

}  // namespace ZazaVediv::Framework
