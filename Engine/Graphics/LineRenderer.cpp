/*
 * Hands the ribbon's points and look to the painter unchanged.
 */
#include "Engine/Graphics/LineRenderer.h"

namespace Engine {

void LineRenderer::Draw(Painter& painter, const DrawPlace& place) {
    painter.DrawLine(points, width, place, color, texture, textureScale, textureOffset);
}

}  // namespace Engine
