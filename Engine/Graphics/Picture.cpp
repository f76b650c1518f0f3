#include "Engine/Graphics/Picture.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <cmath>
#include <unordered_set>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/MemoryTarget.h"
#include "Engine/Graphics/Raster.h"

namespace Engine {
namespace {

constexpr int kLargestSide = 8192;
// A size has to stay for so many frames before a drawing is made anew for it.
constexpr int kSettledFrames = 8;
constexpr size_t kMostBytes = 96 << 20;

int frame = 0;
size_t bytesInUse = 0;

std::unordered_set<Picture*>& AllPictures() {
    static auto& all = *new std::unordered_set<Picture*>;  // outlives every picture
    return all;
}

// The value of an attribute of the root element; empty when it has none.
std::string_view RootAttribute(std::string_view svg, std::string_view name) {
    const size_t begin = svg.find("<svg");
    if (begin == svg.npos) return {};
    std::string_view root = svg.substr(begin, svg.find('>', begin) - begin);
    for (size_t at = root.find(name); at != root.npos; at = root.find(name, at + 1)) {
        const size_t quote = at + name.size() + 1;
        if (root[at - 1] > ' ' || quote >= root.size() || root[quote - 1] != '=') continue;
        return root.substr(quote + 1, root.find(root[quote], quote + 1) - quote - 1);
    }
    return {};
}

// "10 20", "10,20" or "10px" as numbers.
std::vector<float> NumbersIn(std::string_view text) {
    std::vector<float> numbers;
    const std::string copy(text);
    for (const char* at = copy.c_str(); *at;) {
        char* end = nullptr;
        const float number = std::strtof(at, &end);
        if (end != at) numbers.push_back(number);
        at = end != at ? end : at + 1;
    }
    return numbers;
}

}  // namespace

Picture::Picture() { AllPictures().insert(this); }

Picture::~Picture() {
    AllPictures().erase(this);
    for (const Shown& shown : _shown) {
        if (shown.raster) bytesInUse -= shown.raster->Bytes();
    }
}

std::shared_ptr<Picture> Picture::FromSvg(std::string path, std::string svg) {
    const std::shared_ptr<Picture> picture(new Picture);
    const std::vector<float> width = NumbersIn(RootAttribute(svg, "width"));
    const std::vector<float> height = NumbersIn(RootAttribute(svg, "height"));
    const std::vector<float> box = NumbersIn(RootAttribute(svg, "viewBox"));
    if (!width.empty() && !height.empty()) picture->size = {width[0], height[0]};
    else if (box.size() == 4) picture->size = {box[2], box[3]};
    if (picture->size.x <= 0 || picture->size.y <= 0) throw ContentError(path, 1, "the drawing names no size");

    const std::vector<float> borders = NumbersIn(RootAttribute(svg, "data-slice"));
    if (borders.size() == 1) picture->_left = picture->_top = picture->_right = picture->_bottom = borders[0];
    else if (borders.size() == 4) {
        picture->_left = borders[0], picture->_top = borders[1];
        picture->_right = borders[2], picture->_bottom = borders[3];
    } else if (!borders.empty()) throw ContentError(path, 1, "data-slice takes one number or four");
    picture->path = std::move(path);
    picture->_svg = std::move(svg);
    return picture;
}

std::shared_ptr<Picture> Picture::FromPixels(std::string path, Pixels pixels) {
    const std::shared_ptr<Picture> picture(new Picture);
    picture->path = std::move(path);
    picture->size = {static_cast<float>(pixels.Width()), static_cast<float>(pixels.Height())};
    picture->_pixels = std::move(pixels);
    return picture;
}

bool Picture::HasBorders() const { return _left + _top + _right + _bottom > 0; }

const Raster* Picture::At(int width, int height) {
    width = std::clamp(width, 1, kLargestSide);
    height = std::clamp(height, 1, kLargestSide);
    if (_svg.empty()) return AtHalvedSize(width, height);
    Shown& wanted = Want({width, height});
    if (wanted.raster) return wanted.raster.get();

    // The nearest one that is large enough, or else the largest, serves until the size has settled.
    const Raster* near = nullptr;
    for (const Shown& shown : _shown) {
        if (!shown.raster || shown.shape.borderScale != 0) continue;
        const int has = shown.shape.width;
        if (!near || (near->Width() < width ? has > near->Width() : has >= width && has < near->Width())) {
            near = shown.raster.get();
        }
    }
    if (near && wanted.lastWanted - wanted.firstWanted < kSettledFrames) return near;
    return Keep(wanted, Rasterise(width, height));
}

// Pixels are scaled while drawing; much larger ones are first halved as often as it takes.
const Raster* Picture::AtHalvedSize(int width, int height) {
    int times = 0;
    while (_pixels.Width() >> (times + 1) >= width && _pixels.Height() >> (times + 1) >= height) ++times;
    Shown& wanted = Want({_pixels.Width() >> times, _pixels.Height() >> times});
    if (wanted.raster) return wanted.raster.get();
    Pixels pixels = _pixels;
    while (times-- > 0) pixels = pixels.Halved();
    return Keep(wanted, std::make_unique<Raster>(pixels));
}

const Raster* Picture::SlicedAt(int width, int height, float scale) {
    width = std::clamp(width, 1, kLargestSide);
    height = std::clamp(height, 1, kLargestSide);
    Shown& wanted = Want({width, height, scale});
    if (wanted.raster) return wanted.raster.get();
    std::unique_ptr<Raster> raster = Slice(width, height, scale);
    return Keep(Want({width, height, scale}), std::move(raster));  // slicing may have moved the list
}

Picture::Shown& Picture::Want(const Shape& shape) {
    const auto at = std::ranges::find(_shown, shape, &Shown::shape);
    Shown& shown = at != _shown.end() ? *at : _shown.emplace_back(Shown{shape, frame, frame, nullptr});
    if (shown.lastWanted < frame - 1) shown.firstWanted = frame;
    shown.lastWanted = frame;
    return shown;
}

const Raster* Picture::Keep(Shown& shown, std::unique_ptr<Raster> raster) {
    if (raster) bytesInUse += raster->Bytes();
    shown.raster = std::move(raster);
    return shown.raster.get();
}

std::unique_ptr<Raster> Picture::Rasterise(int width, int height) const {
    SDL_RWops* stream = SDL_RWFromConstMem(_svg.data(), static_cast<int>(_svg.size()));
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(IMG_LoadSizedSVG_RW(stream, width, height),
                                                                           SDL_FreeSurface);
    SDL_RWclose(stream);
    if (surface) return std::make_unique<Raster>(Pixels::Of(*surface));
    Log::Error("The drawing {0} cannot be read: {1}", path, SDL_GetError());
    return nullptr;
}

std::unique_ptr<Raster> Picture::Slice(int width, int height, float scale) {
    // Borders that do not fit beside each other shrink.
    const auto fit = [&](float first, float second, int room) {
        return scale * std::min(1.0f, static_cast<float>(room) / std::max(1.0f, (first + second) * scale));
    };
    const float across = fit(_left, _right, width), down = fit(_top, _bottom, height);
    const Raster* whole = At(RoundTo<int>(size.x * scale), RoundTo<int>(size.y * scale));
    if (!whole) return nullptr;

    // Where the three columns and rows begin and end, in the whole picture and in the stretched one.
    const auto lines = [](float first, float second, int length) {
        return std::array{0, RoundTo<int>(first), length - RoundTo<int>(second), length};
    };
    const float wholeAcross = static_cast<float>(whole->Width()) / size.x;
    const float wholeDown = static_cast<float>(whole->Height()) / size.y;
    const auto fromX = lines(_left * wholeAcross, _right * wholeAcross, whole->Width());
    const auto fromY = lines(_top * wholeDown, _bottom * wholeDown, whole->Height());
    const auto toX = lines(_left * across, _right * across, width);
    const auto toY = lines(_top * down, _bottom * down, height);

    return std::make_unique<Raster>(width, height, [&](Target& target) {
        for (int row = 0; row < 3; ++row) {
            for (int column = 0; column < 3; ++column) {
                const PixelRect from{fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]};
                const PixelRect to{toX[column], toY[row], toX[column + 1], toY[row + 1]};
                if (from.IsEmpty() || to.IsEmpty()) continue;
                const float wide = static_cast<float>(to.Width()) / static_cast<float>(from.Width());
                const float high = static_cast<float>(to.Height()) / static_cast<float>(from.Height());
                target.SetClip(to);
                target.Draw(*whole, from,
                            {wide, 0, 0, high, static_cast<float>(to.left) - wide * static_cast<float>(from.left),
                             static_cast<float>(to.top) - high * static_cast<float>(from.top)},
                            {});
            }
        }
    });
}

void Picture::BeginFrame() {
    ++frame;
    if (bytesInUse <= kMostBytes) return;
    // Those drawn longest ago go first, down to three quarters; what the last frame showed stays.
    std::vector<Shown*> old;
    for (Picture* picture : AllPictures()) {
        for (Shown& shown : picture->_shown) {
            if (shown.raster && shown.lastWanted < frame - 1) old.push_back(&shown);
        }
    }
    std::ranges::sort(old, {}, &Shown::lastWanted);
    for (Shown* shown : old) {
        if (bytesInUse <= kMostBytes / 4 * 3) break;
        bytesInUse -= shown->raster->Bytes();
        shown->raster.reset();
    }
    for (Picture* picture : AllPictures()) {
        std::erase_if(picture->_shown,
                      [](const Shown& shown) { return !shown.raster && shown.lastWanted < frame - 1; });
    }
}

size_t Picture::BytesInUse() { return bytesInUse; }

}  // namespace Engine
