#pragma once

#include <optional>
#include <string>

#include "Engine/Core/Callback.h"
#include "Engine/Graphics/Pixels.h"

namespace Engine {

// Asks for a picture, which may be untrusted. Unpacking it can take a tenth of a second, so that is done beside the
// main thread. On a later frame the picture comes, or nothing and the reason in words.
void FetchPicture(const std::string& url,
                  Callback<void(std::optional<Pixels> picture, const std::string& error)> callback);

}  // namespace Engine
