/*
 * Holds the check that operations make before they post anything.
 */
#include "Framework/Services/GiftsAndOffers/CRMServiceConsts.h"

#include "Framework/Core/Errors/KGExceptionHelper.h"

namespace ZazaVediv::Framework {

bool CRMServiceConsts::CanCall(const std::string& operation, bool isComplete,
                               const Engine::Callback<void()>& errorCallback, const std::string& service) {
    // Comes first because an incomplete call can only be reported through this callback.
    if (!errorCallback) {
        throw KGExceptionHelper::CreateException(
            KGCoreErrors::GenericException,
            "CRMService." + operation +
                " method cannot be executed! errorCallback cannot be found! [source:" + service + "]");
    }
    // It has been told once this returns false, so the operation must just return.
    if (!isComplete) errorCallback();
    return isComplete;
}

}  // namespace ZazaVediv::Framework
