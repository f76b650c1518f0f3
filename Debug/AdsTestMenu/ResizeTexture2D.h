/*
 * Makes a resized copy of a picture by sampling the source once for each new pixel; the source
 * stays as it is.
 */
#pragma once

#include "Engine/Graphics/Pixels.h"

namespace Tarvo::Ads::DebugMenu::Utils {

// The whole picture in another size.
inline Engine::Pixels ResizeTexture2D(const Engine::Pixels& source, int width, int height) {
    Engine::Pixels resized(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // At width 4 the columns sample at 0, 0.25, 0.5 and 0.75, never at 1.
            const float u = static_cast<float>(x) / static_cast<float>(width);
            const float v = static_cast<float>(y) / static_cast<float>(height);
            resized.Set(x, y, source.Sample(u, v));
        }
    }
    return resized;
}

}  // namespace Tarvo::Ads::DebugMenu::Utils
