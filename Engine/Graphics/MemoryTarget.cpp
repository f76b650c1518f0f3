/*
 * Records fills and pictures as orders and paints them only in Finish. Each order goes into every
 * horizontal band of rows that it may touch, in the order of the calls, which is also the order of
 * painting. Finish compares a band's orders with those it was last painted from, prepares the
 * rasters that are new and repaints the bands that differ. Clear starts the next list of orders,
 * while the pixels and the memory of what they show stay.
 */
#include "Engine/Graphics/MemoryTarget.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "Engine/Core/SideBySide.h"
#include "Engine/Graphics/Blend.h"
#include "Engine/Graphics/PlacedRaster.h"

namespace Engine {
namespace {

constexpr int kBandHeight = 64;

uint32_t PixelOf(Color color) { return Premultiplied(Pixels::Pack(color)); }

}  // namespace

// Something to be drawn: a raster, or without one a colour that fills the clip.
struct MemoryTarget::Order {
    PlacedRaster picture;
    PixelRect clip;
    uint64_t id = 0;  // of the raster: another one may come to lie in its place

    // Goes by the raster's id and never follows its pointer, as the orders of an earlier picture
    // may name rasters that are gone.
    friend bool operator==(const Order& a, const Order& b) {
        const Affine &from = a.picture.place, &to = b.picture.place;
        return a.id == b.id && a.clip == b.clip && a.picture.part == b.picture.part &&
               a.picture.color == b.picture.color && from.a == to.a && from.b == to.b && from.c == to.c &&
               from.d == to.d && from.x == to.x && from.y == to.y;
    }

    bool Hides(const PixelRect& area) const {
        return clip.Shared(area) == area && (picture.raster ? picture.Hides(area) : picture.color.a >= 1);
    }
};

// `orders` is what has been asked for since Clear, `drawn` what the band's pixels show now.
struct MemoryTarget::Band {
    PixelRect area;
    std::vector<Order> orders, drawn;
};

MemoryTarget::MemoryTarget(int width, int height) : MemoryTarget(width, height, nullptr, width) {
    _own.resize(size_t(width) * size_t(height));
    _pixels = _own.data();
}

MemoryTarget::MemoryTarget(int width, int height, uint32_t* pixels, int stride)
    : Target(width, height), _pixels(pixels), _stride(stride), _clip(Area()) {
    for (int top = 0; top < height; top += kBandHeight) {
        _bands.push_back({{0, top, width, std::min(top + kBandHeight, height)}, {}, {}});
    }
}

MemoryTarget::~MemoryTarget() = default;

void MemoryTarget::Clear(Color color) {
    _background = PixelOf(color);
    for (Band& band : _bands) band.orders.clear();
}

// Cut to the target, which keeps the rows given to Add within the existing bands.
void MemoryTarget::SetClip(const PixelRect& clip) { _clip = clip.Shared(Area()); }

void MemoryTarget::Fill(const PixelRect& area, Color color) {
    const PixelRect seen = area.Shared(_clip);
    if (!seen.IsEmpty() && color.a > 0) Add({.picture = {.color = color}, .clip = seen}, seen.top, seen.bottom);
}

void MemoryTarget::Draw(const Raster& raster, const PixelRect& part, const Affine& place, Color color) {
    if (part.IsEmpty() || _clip.IsEmpty() || color.a <= 0) return;
    const PlacedRaster picture{&raster, part, place, color};
    const auto [from, to] = picture.Touched();
    Add({picture, _clip, raster.Id()}, std::max(from, _clip.top), std::min(to, _clip.bottom));
}

void MemoryTarget::Add(const Order& order, int top, int bottom) {
    // Jumps to the start of the next band: rows 70 to 200 visit 70, 128 and 192, so bands 1, 2 and
    // 3.
    for (int row = top; row < bottom; row = (row / kBandHeight + 1) * kBandHeight) {
        _bands[row / kBandHeight].orders.push_back(order);
    }
}

std::vector<PixelRect> MemoryTarget::Finish() {
    // Empty before the first Finish, and so unlike any background: every band is drawn then.
    const bool isNew = std::exchange(_drawnBackground, _background) != _background;
    std::vector<Band*> changed;
    for (Band& band : _bands) {
        if (isNew || band.orders != band.drawn) changed.push_back(&band);
    }
    Prepare(changed);
    // Bands share no rows, so the threads never write to the same pixels.
    SideBySide(static_cast<int>(changed.size()), [&](int i) { Draw(*changed[i]); });
    std::vector<PixelRect> areas;
    for (Band* band : changed) {
        band->drawn = band->orders;
        areas.push_back(band->area);
    }
    return areas;
}

// Draws side by side what is shown for the first time, as by a screen that opens.
void MemoryTarget::Prepare(const std::vector<Band*>& bands) {
    std::vector<const Raster*> fresh;
    for (const Band* band : bands) {
        for (const Order& order : band->orders) {
            const Raster* raster = order.picture.raster;
            if (raster && !raster->IsPrepared()) fresh.push_back(raster);
        }
    }
    // The largest first, so that nobody begins with one when all others are done. Most lie in several bands.
    std::ranges::sort(fresh, std::greater{}, [](const Raster* each) { return std::pair(each->Bytes(), each->Id()); });
    // Removes neighbours only; the id in the sort key brings equal pointers together. A raster
    // left in twice would be prepared by two threads.
    fresh.erase(std::ranges::unique(fresh).begin(), fresh.end());
    SideBySide(static_cast<int>(fresh.size()), [&](int i) { fresh[i]->Prepare(); });
}

void MemoryTarget::Draw(const Band& band) {
    // What lies below the last one that hides all is left out.
    size_t next = band.orders.size();
    while (next > 0 && !band.orders[next - 1].Hides(band.area)) --next;
    // `next` is one past the order that hides all. If the third of five does, the loop stops at 3
    // and drawing starts at index 2. At 0 nothing hides the band, and the background has to
    // replace the old pixels first.
    if (next > 0) --next;
    else
        for (int y = band.area.top; y < band.area.bottom; ++y) std::fill_n(Begin(y), Width(), _background);
    for (; next < band.orders.size(); ++next) {
        const auto& [picture, clip, id] = band.orders[next];
        const PixelRect seen = clip.Shared(band.area);
        if (picture.raster) picture.DrawInto(_pixels, _stride, seen);
        else FillOver(seen, PixelOf(picture.color));
    }
}

void MemoryTarget::FillOver(const PixelRect& area, uint32_t pixel) {
    // At full alpha this would be 1 and not 0, so opaque colours are written directly below.
    const uint32_t rest = 256 - (pixel >> 24);
    for (int y = area.top; y < area.bottom; ++y) {
        uint32_t *row = Begin(y), *end = row + area.right;
        if (pixel >> 24 == 255) std::fill(row + area.left, end, pixel);
        else
            for (uint32_t* at = row + area.left; at != end; ++at) *at = pixel + Times(*at, rest);
    }
}

Pixels MemoryTarget::Read() {
    // The list of changed bands is dropped here, so a later Finish doesn't report them again.
    Finish();
    Pixels pixels(_width, _height);
    uint32_t* to = pixels.Rows().data();
    for (int y = 0; y < _height; ++y, to += _width) {
        std::transform(Row(y), Row(y) + _width, to, [](uint32_t pixel) {
            const uint32_t alpha = pixel >> 24;
            if (alpha == 0 || alpha == 255) return pixel;
            // Divides the alpha out again: a part of 64 at alpha 128 becomes 127. The limit keeps
            // a part larger than its alpha from spilling into the next one.
            const auto part = [&](int shift) { return std::min((pixel >> shift & 255) * 255 / alpha, 255u) << shift; };
            return alpha << 24 | part(16) | part(8) | part(0);
        });
    }
    return pixels;
}

}  // namespace Engine
