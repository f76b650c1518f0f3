/*
 * Gives an error record as text, its cause included.
 */
#include "Framework/Core/Errors/KGError.h"

#include "Engine/Core/Text.h"
#include "Engine/Records/Json.h"

namespace ZazaVediv::Framework {

std::optional<std::string> KGError::RootText() const {
    if (!rootException) return std::nullopt;
    try {
        // An exception_ptr gives no access to what it holds, so it is thrown again and caught by
        // type.
        std::rethrow_exception(rootException);
    } catch (const std::exception& exception) {
        return Engine::Text::Of(exception);
    } catch (...) {
        return "unknown";
    }
}

std::string KGError::ToString() const { return Engine::ToJson(*this); }

}  // namespace ZazaVediv::Framework
