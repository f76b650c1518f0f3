#include "Engine/Graphics/Painter.h"

#include <cmath>

#include "Engine/Core/Numbers.h"

namespace Engine {

DrawPlace::PixelSize DrawPlace::SizeInPixels() const {
    const Vec2 scale = toPixels.Scale();
    constexpr float kHair = 0.02f;  // whole numbers stay what they are
    return {RoundTo<int>(std::ceil(rect.width * scale.x - kHair)),
            RoundTo<int>(std::ceil(rect.height * scale.y - kHair))};
}

}  // namespace Engine
