/*
 * Sprites, rectangles and lines, each with a place that leads to pixels, become draws and fills on
 * a target. DrawSprite asks the picture for a raster in the size at which it will be seen; turned
 * rectangles and untextured lines take the same way with a white picture. The clip is kept here as
 * well as in the target, because DrawSprite checks it before any raster is asked for. PushClip and
 * PopClip have to come in pairs.
 */
#include "Engine/Graphics/TargetPainter.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Error.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Picture.h"

namespace Engine {
namespace {

// A plain white picture, to be given any colour and to be turned.
const Sprite& White() {
    static const Sprite white(
        Picture::FromSvg("white", "<svg width='1' height='1'><path fill='#fff' d='M0 0H1V1H0Z'/></svg>"));
    return white;
}

// The part of a picture of that size that the style leaves to be seen.
PixelRect Filled(const PictureStyle& style, int width, int height) {
    // Filling 0.25 of 200 pixels leaves 50 across: {0, 0, 50, height} from the left, {150, 0, 200,
    // height} from the right.
    const float fill = std::clamp(style.fill, 0.0f, 1.0f);
    const int across = RoundTo<int>(fill * static_cast<float>(width));
    const int down = RoundTo<int>(fill * static_cast<float>(height));
    switch (style.from) {
        case PictureStyle::From::Left: return {0, 0, across, height};
        case PictureStyle::From::Right: return {width - across, 0, width, height};
        case PictureStyle::From::Bottom: return {0, height - down, width, height};
        case PictureStyle::From::Top: return {0, 0, width, down};
    }
    return {0, 0, width, height};
}

// From the pixels of a raster, counted from its top left corner, into the rectangle that it fills.
Affine Into(const Rect& rect, const Raster& raster) {
    // Rows count downwards while the rectangle's y runs up, hence the negative scale. With a
    // height of 100 at y 20 and 50 rows, row 0 lands at 120 and row 50 at 20.
    return {rect.width / static_cast<float>(raster.Width()),    0,      0,
            -rect.height / static_cast<float>(raster.Height()), rect.x, rect.y + rect.height};
}

}  // namespace

void TargetPainter::DrawSprite(const Sprite& sprite, const DrawPlace& place, const PictureStyle& style) {
    if (!sprite || style.fill <= 0 || Covered(place).Shared(_clip).IsEmpty()) return;
    const auto [width, height] = place.SizeInPixels();
    Picture& picture = *sprite.GetPicture();
    const bool sliced = style.sliced && picture.HasBorders();
    const Raster* raster = picture.At({width, height, sliced ? place.toPixels.Scale().y : 0}, _sharpness);

    Affine toPixels = place.toPixels * Into(place.rect, *raster);
    const bool exact = raster->Width() == width && raster->Height() == height;
    // An upright raster of the very size asked for is moved to whole pixels and not scaled, so
    // that its pixels meet the target's one to one. A shift of 10.4 becomes 10; otherwise they
    // would fall between those of the target.
    if (exact && toPixels.b == 0 && toPixels.c == 0 && toPixels.a > 0 && toPixels.d > 0) {
        toPixels = {1, 0, 0, 1, std::round(toPixels.x), std::round(toPixels.y)};
    }
    _target.Draw(*raster, Filled(style, raster->Width(), raster->Height()), toPixels,
                 style.color.WithAlpha(style.color.a * place.alpha));
}

void TargetPainter::FillRect(const DrawPlace& place, Color color) {
    // Fill takes upright rectangles only. The colour goes on unfaded, since DrawSprite applies the
    // place's alpha itself.
    if (place.toPixels.b != 0 || place.toPixels.c != 0) return DrawSprite(White(), place, {.color = color});
    _target.Fill(Covered(place), color.WithAlpha(color.a * place.alpha));
}

void TargetPainter::DrawLine(std::span<const Vec2> points, float width, const DrawPlace& place, Color color,
                             const Sprite& texture, float textureScale, float textureOffset) {
    const Color seen = color.WithAlpha(color.a * place.alpha);
    float done = 0;  // the length of the line so far
    for (size_t i = 1; i < points.size(); ++i) {
        const Vec2 way = points[i] - points[i - 1];
        const float length = way.Length();
        // Equal neighbours have no direction, and the division below would be by zero.
        if (length <= 0) continue;
        // Along the segment x runs from 0 to its length, and y across it.
        const Vec2 along = way / length;
        const Affine segment =
            place.toPixels * Affine{along.x, -along.y, along.y, along.x, points[i - 1].x, points[i - 1].y};
        if (!texture || textureScale <= 0) {
            DrawSprite(White(), {segment, {0, -width / 2, length, width}, place.alpha}, {.color = color});
            done += length;
            continue;
        }
        const float each = 1 / textureScale;
        const auto pixels = DrawPlace{segment, {0, 0, each, width}}.SizeInPixels();
        const Raster* raster = texture.GetPicture()->At({pixels.width, pixels.height}, _sharpness);
        // The first picture begins before the segment, and the last one ends behind it.
        const float shift = done * textureScale + textureOffset;
        const float columns = static_cast<float>(raster->Width());
        // The fraction of the shift is the part of a picture that is already used up. With a scale
        // of 0.5, no offset, 3 units done and a length of 4, pictures 2 long begin at -1, 1 and 3;
        // the first shows its right half, the last its left half.
        for (float begin = -(shift - std::floor(shift)) * each; begin < length; begin += each) {
            const float from = std::max(0.0f, -begin / each), to = std::min(1.0f, (length - begin) / each);
            _target.Draw(*raster, {RoundTo<int>(from * columns), 0, RoundTo<int>(to * columns), raster->Height()},
                         segment * Into({begin, -width / 2, each, width}, *raster), seen);
        }
        done += length;
    }
}

PixelRect TargetPainter::Covered(const DrawPlace& place) {
    const Rect& rect = place.rect;
    Vec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
    for (const Vec2 corner : {rect.Min(), rect.Max(), Vec2{rect.x, rect.Max().y}, Vec2{rect.Max().x, rect.y}}) {
        const Vec2 at = place.toPixels.Apply(corner);
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    // Edges are rounded, not sizes, so two rectangles that share an edge at 10.4 both meet it at
    // 10, without gap or overlap.
    return {RoundTo<int>(low.x), RoundTo<int>(low.y), RoundTo<int>(high.x), RoundTo<int>(high.y)};
}

void TargetPainter::PushClip(const DrawPlace& place) {
    _outerClips.push_back(_clip);
    // A clip within another can only narrow it.
    _clip = _clip.Shared(Covered(place));
    _target.SetClip(_clip);
}

void TargetPainter::PopClip() {
    if (_outerClips.empty()) throw InvalidOperation("no clip is left to end");
    _clip = _outerClips.back();
    _outerClips.pop_back();
    _target.SetClip(_clip);
}

// Clips still pushed are forgotten, so a PopClip that belongs to one of them would throw.
void TargetPainter::SetOuterClip(const PixelRect& clip) {
    _outerClips.clear();
    _clip = clip;
    _target.SetClip(_clip);
}

}  // namespace Engine
