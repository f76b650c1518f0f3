/*
 * Keeps a picture as packed 32-bit pixels, their colours not multiplied by alpha, and converts it
 * from SDL surfaces and to PNG. Single pixels are addressed from the lower left but stored in rows
 * from the top; Index translates and rejects places outside. Code that handles whole rows uses the
 * stored order directly.
 */
#include "Engine/Graphics/Pixels.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <memory>

#include "Engine/Core/Error.h"
#include "Engine/Core/Numbers.h"

namespace Engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Moves alpha to the end: 0x80FF4020 becomes 0xFF402080.
Color Unpack(uint32_t pixel) { return Color::FromHex(pixel << 8 | pixel >> 24); }

}  // namespace

uint32_t Pixels::Pack(Color color) {
    const auto byte = [](float part) { return RoundTo<uint32_t>(std::clamp(part, 0.0f, 1.0f) * 255); };
    return byte(color.a) << 24 | byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b);
}

// Negative sizes count as 0. The size of _rows relies on _width and _height being declared, and so
// initialised, before it.
Pixels::Pixels(int width, int height, Color color)
    : _width(std::max(width, 0)), _height(std::max(height, 0)), _rows(size_t(_width) * size_t(_height), Pack(color)) {}

Pixels Pixels::Of(const SDL_Surface& surface) {
    const Surface converted(SDL_ConvertSurfaceFormat(const_cast<SDL_Surface*>(&surface), SDL_PIXELFORMAT_ARGB8888, 0),
                            SDL_FreeSurface);
    if (!converted) throw InvalidOperation(SDL_GetError());
    Pixels pixels(converted->w, converted->h);
    for (int y = 0; y < converted->h; ++y) {
        // Rows of a surface may be padded, so each starts pitch bytes after the one before, not w
        // pixels.
        const auto* row = static_cast<const uint8_t*>(converted->pixels) + ptrdiff_t(y) * converted->pitch;
        std::copy_n(reinterpret_cast<const uint32_t*>(row), converted->w, &pixels._rows[size_t(y) * converted->w]);
    }
    return pixels;
}

size_t Pixels::Index(int x, int y) const {
    if (x < 0 || y < 0 || x >= _width || y >= _height) throw InvalidArgument("a pixel outside of its picture");
    // With a height of 3, y = 0 lies in stored row 2.
    return size_t(_height - 1 - y) * _width + x;
}

Color Pixels::At(int x, int y) const { return Unpack(_rows[Index(x, y)]); }
void Pixels::Set(int x, int y, Color color) { _rows[Index(x, y)] = Pack(color); }

Color Pixels::Sample(float u, float v) const {
    // The middles of pixels lie at halves: with a width of 4, u = 0.5 gives x = 1.5, an even mix
    // of columns 1 and 2. Clamping extends the border pixels outwards.
    const float x = std::clamp(u * _width - 0.5f, 0.0f, _width - 1.0f);
    const float y = std::clamp(v * _height - 0.5f, 0.0f, _height - 1.0f);
    const int left = static_cast<int>(x), below = static_cast<int>(y);
    const int right = std::min(left + 1, _width - 1), above = std::min(below + 1, _height - 1);
    const float across = x - left, up = y - below;
    return Mixed(Mixed(At(left, below), At(right, below), across), Mixed(At(left, above), At(right, above), across),
                 up);
}

Pixels Pixels::Halved() const {
    // An odd last column or lowest row is dropped.
    Pixels half(_width / 2, _height / 2);
    for (int y = 0; y < half._height; ++y) {
        for (int x = 0; x < half._width; ++x) {
            const uint32_t* at = &_rows[size_t(y) * 2 * _width + size_t(x) * 2];
            const uint32_t four[] = {at[0], at[1], at[_width], at[_width + 1]};
            uint32_t alpha = 0;
            for (const uint32_t pixel : four) alpha += pixel >> 24;
            // Four clear pixels stay the zero that half was filled with, which also avoids
            // dividing by 0 below.
            if (alpha == 0) continue;
            uint32_t mixed = (alpha + 2) / 4 << 24;
            for (const int shift : {16, 8, 0}) {
                uint32_t sum = 0;
                // Weighting by alpha keeps clear pixels from darkening the mix: one opaque red and
                // three clear ones give alpha 64 and still red 255.
                for (const uint32_t pixel : four) sum += (pixel >> shift & 255) * (pixel >> 24);
                mixed |= (sum + alpha / 2) / alpha << shift;
            }
            half._rows[size_t(y) * half._width + x] = mixed;
        }
    }
    return half;
}

std::vector<uint8_t> Pixels::EncodePng() const {
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(_rows.data()), _width, _height, 32,
                                                             _width * 4, SDL_PIXELFORMAT_ARGB8888),
                          SDL_FreeSurface);
    if (!surface) throw InvalidOperation(SDL_GetError());
    std::vector<uint8_t> file(_rows.size() * 5 + 4096);  // more than any packing of it takes
    SDL_RWops* stream = SDL_RWFromMem(file.data(), static_cast<int>(file.size()));
    // The 0 keeps the stream open after saving, so that its position can tell the length of the
    // file.
    const bool written = IMG_SavePNG_RW(surface.get(), stream, 0) == 0;
    file.resize(written ? static_cast<size_t>(SDL_RWtell(stream)) : 0);
    SDL_RWclose(stream);
    if (!written) throw InvalidOperation(SDL_GetError());
    return file;
}

}  // namespace Engine
