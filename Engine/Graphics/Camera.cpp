/*
 * Maps the world to pixels, draws a tree of objects into a target and finds the objects under a
 * point. Drawing and finding both walk a DrawOrder, whose outer clips stand before inner ones, so
 * a single forward pass settles each clip with the result of its outer one.
 */
#include "Engine/Graphics/Camera.h"

#include <algorithm>
#include <utility>

#include "Engine/Core/Guard.h"
#include "Engine/Graphics/DrawOrder.h"
#include "Engine/Graphics/Drawable.h"
#include "Engine/Graphics/MemoryTarget.h"
#include "Engine/Graphics/TargetPainter.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

Affine Camera::ToPixels(int width, int height) const {
    // The height alone sets the scale: with a halfHeight of 13.8, 552 pixels make 20 per unit. At
    // a width of 1000 and a center.x of 5 the shift is 500 - 100 = 400, which puts x = 5 at pixel
    // 500, the middle. The scale of y is negative because rows count downwards.
    const float scale = static_cast<float>(height) / (2 * halfHeight);
    return {scale,
            0,
            0,
            -scale,
            static_cast<float>(width) / 2 - center.x * scale,
            static_cast<float>(height) / 2 + center.y * scale};
}

void Camera::Draw(SceneObject& object, Target& target, Sharpness sharpness) const {
    // Taken out of its place while in use: drawing may lead to other drawing.
    static DrawOrder spare;
    // A nested Draw finds the spare empty and fills lists of its own, instead of clearing those
    // being walked here.
    DrawOrder order = std::exchange(spare, {});
    order.Collect(object, DrawOrder::For::Drawing);
    const Affine toPixels = ToPixels(target.Width(), target.Height());
    for (DrawOrder::Clip& clip : order.clips) {
        clip.pixels = TargetPainter::Covered({toPixels * clip.toWorld, clip.rect})
                          .Shared(clip.outer < 0 ? target.Area() : order.clips[clip.outer].pixels);
    }

    TargetPainter painter(target, sharpness);
    int clipNow = -1;
    for (const DrawOrder::Place& place : order.places) {
        for (const auto& component : place.object->Components()) {
            auto* drawable = component->IsRunning() ? dynamic_cast<Drawable*>(component.get()) : nullptr;
            if (!drawable) continue;
            // Neighbours in the order often share a clip, so it is set only when it changes.
            if (place.clip != clipNow) {
                clipNow = place.clip;
                painter.SetOuterClip(clipNow < 0 ? target.Area() : order.clips[clipNow].pixels);
            }
            Guarded("Draw", [&] { drawable->Draw(painter, {toPixels * place.toWorld, place.rect, place.alpha}); });
        }
    }
    painter.SetOuterClip(target.Area());
    spare = std::move(order);
}

Pixels Camera::Render(SceneObject& object, int width, int height, Color background) const {
    MemoryTarget target(width, height);
    target.Clear(background);
    Draw(object, target, Sharpness::Always);
    return target.Read();
}

std::vector<SceneObject*> Camera::ObjectsAt(Vec2 point) {
    DrawOrder order;
    order.Collect(Scene::Root(), DrawOrder::For::Touching);
    const auto holds = [&](const Affine& toWorld, const Rect& rect) {
        // Where the two products are equal the object is squashed to a line or a point, and its
        // placement has no inverse.
        return rect.width > 0 && rect.height > 0 && toWorld.a * toWorld.d != toWorld.b * toWorld.c &&
               rect.Contains(toWorld.Inverse().Apply(point));
    };
    std::vector<bool> open;  // for each clip, whether the point lies within it and all around it
    for (const DrawOrder::Clip& clip : order.clips) {
        open.push_back(holds(clip.toWorld, clip.rect) && (clip.outer < 0 || open[clip.outer]));
    }
    std::vector<SceneObject*> found;
    for (const DrawOrder::Place& place : order.places) {
        if ((place.clip < 0 || open[place.clip]) && holds(place.toWorld, place.rect)) found.push_back(place.object);
    }
    // What is drawn last lies in front.
    std::ranges::reverse(found);
    return found;
}

}  // namespace Engine
