/*
 * Draws areas and rasters through an SDL renderer. A raster becomes a texture when first drawn,
 * and the texture stays with the raster, so later draws send only four corners. Rasters come with
 * colours already multiplied by alpha and need the blend mode made in the constructor, while Fill
 * takes plain colours and SDL's usual blending.
 */
#include "Engine/Graphics/CardTarget.h"

#include <SDL.h>

#include <algorithm>

#include "Engine/Core/Numbers.h"

namespace Engine {
namespace {

SDL_Color BytesOf(Color color) {
    const auto byte = [](float part) { return RoundTo<Uint8>(std::clamp(part, 0.0f, 1.0f) * 255); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

SDL_Rect ToSdl(const PixelRect& rect) {
    // Edges that have crossed, as when clips do not overlap, give an empty rectangle and not a
    // negative size.
    return {rect.left, rect.top, std::max(rect.Width(), 0), std::max(rect.Height(), 0)};
}

}  // namespace

CardTarget::CardTarget(SDL_Renderer* renderer, int width, int height)
    : Target(width, height),
      _renderer(renderer),
      // The colours of rasters are multiplied by alpha already.
      _blend(SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                        SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                        SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD)) {}

void CardTarget::Clear(Color color) {
    const SDL_Color bytes = BytesOf(color);
    SDL_SetRenderDrawColor(_renderer, bytes.r, bytes.g, bytes.b, bytes.a);
    SDL_RenderClear(_renderer);
}

void CardTarget::SetClip(const PixelRect& clip) {
    const SDL_Rect rect = ToSdl(clip);
    SDL_RenderSetClipRect(_renderer, &rect);
}

void CardTarget::Fill(const PixelRect& area, Color color) {
    const SDL_Color bytes = BytesOf(color);
    const SDL_Rect rect = ToSdl(area);
    SDL_SetRenderDrawBlendMode(_renderer, SDL_BLENDMODE_BLEND);
    SDL_SetRenderDrawColor(_renderer, bytes.r, bytes.g, bytes.b, bytes.a);
    SDL_RenderFillRect(_renderer, &rect);
}

void CardTarget::Draw(const Raster& raster, const PixelRect& part, const Affine& place, Color color) {
    if (!raster.texture) {
        raster.Prepare();
        SDL_Texture* made = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                              raster.Stride(), raster.Height() + 2);
        // The raster stays without a texture, so the next draw tries again.
        if (!made) return;
        // The upload starts one row above and one pixel left of the picture, at the corner of its
        // clear edge. That is why the texture has two more rows than the picture.
        SDL_UpdateTexture(made, nullptr, raster.Row(-1) - 1, raster.Stride() * 4);
        SDL_SetTextureBlendMode(made, static_cast<SDL_BlendMode>(_blend));
        SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
        raster.texture = {made, [](void* texture) { SDL_DestroyTexture(static_cast<SDL_Texture*>(texture)); }};
    }
    // Half a pixel of the clear edge comes along, so that turned edges fade out.
    const float left = static_cast<float>(part.left) - (part.left == 0 ? 0.5f : 0);
    const float top = static_cast<float>(part.top) - (part.top == 0 ? 0.5f : 0);
    const float right = static_cast<float>(part.right) + (part.right == raster.Width() ? 0.5f : 0);
    const float bottom = static_cast<float>(part.bottom) + (part.bottom == raster.Height() ? 0.5f : 0);
    // Positions count from the picture, texture coordinates from the clear edge around it, hence
    // the 1 added to both. A left of -0.5 thus lands at 0.5 in the texture, in the middle of the
    // edge's pixel.
    const auto corner = [&](float x, float y) {
        const Vec2 at = place.Apply({x, y});
        return SDL_Vertex{
            {at.x, at.y},
            {},
            {(x + 1) / static_cast<float>(raster.Stride()), (y + 1) / static_cast<float>(raster.Height() + 2)}};
    };
    SDL_Vertex corners[] = {corner(left, top), corner(right, top), corner(right, bottom), corner(left, bottom)};
    const int order[] = {0, 1, 2, 0, 2, 3};
    // What a colour has over 1 is added in further passes, which hide nothing below them.
    Color seen{color.r * color.a, color.g * color.a, color.b * color.a, color.a};
    // A red of 2.4 at alpha 1 takes three passes, with 255, 255 and 102. Only the first carries
    // alpha; the others have 0, so the blend mode keeps all that is below and just adds. The first
    // pass runs even for black, which still has to cover what lies below.
    do {
        for (SDL_Vertex& each : corners) each.color = BytesOf(seen);
        SDL_RenderGeometry(_renderer, static_cast<SDL_Texture*>(raster.texture.get()), corners, 4, order, 6);
        seen = {seen.r - 1, seen.g - 1, seen.b - 1, 0};
    } while (std::max({seen.r, seen.g, seen.b}) > 0);
}

}  // namespace Engine
