#include "Engine/Graphics/Picture.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <unordered_set>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SideBySide.h"
#include "Engine/Graphics/Blend.h"
#include "Engine/Graphics/Raster.h"

namespace Engine {
namespace {

constexpr int kLargestSide = 8192;
// A size has to stay for so many frames before a drawing is made anew for it.
constexpr int kSettledFrames = 8;
// What is kept takes at most so much memory, or that of so many windows.
constexpr size_t kMostBytes = 64 << 20, kMostWindows = 16;

// So many pixels are drawn in strips side by side.
constexpr int kLargeDrawing = 200'000, kStrips = 4;

using OpenDrawing = std::unique_ptr<RsvgHandle, decltype(&g_object_unref)>;

OpenDrawing Open(const std::string& svg, GError** error) {
    return {rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), error), g_object_unref};
}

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
    for (const char *at = text.data(), *end = at + text.size(); at != end;) {
        float number = 0;
        const auto [after, error] = std::from_chars(at, end, number);
        if (error == std::errc{}) numbers.push_back(number);
        at = std::max(after, at + 1);
    }
    return numbers;
}

// Where a pixel of a stretched picture comes from: between two neighbours, 0 to 256 of the way.
struct Mix {
    int first, second;
    uint32_t way;
};

// Stretches a row of pixels to a new length. The borders, given as shares of the row, are as wide as in a row of
// `natural` length, or narrower when they do not fit beside each other.
std::vector<Mix> Stretch(int from, int to, float before, float behind, float natural) {
    const float fit = std::min(natural, static_cast<float>(to) / std::max(before + behind, 1e-6f));
    struct Span {
        float from, fromEnd, to, toEnd;
    };
    const float source = static_cast<float>(from), target = static_cast<float>(to);
    const Span spans[] = {
        {0, before * source, 0, std::round(before * fit)},
        {before * source, (1 - behind) * source, std::round(before * fit), target - std::round(behind * fit)},
        {(1 - behind) * source, source, target - std::round(behind * fit), target}};
    std::vector<Mix> row(to);
    for (const Span& span : spans) {
        // Pixels are mixed within the span only, or borders would run into a much stretched middle.
        const float first = std::min(std::round(span.from), source - 1),
                    last = std::max(first, std::round(span.fromEnd) - 1);
        for (float x = span.to; x < span.toEnd; ++x) {
            const float way = (x + 0.5f - span.to) / (span.toEnd - span.to);
            const float at = std::clamp(span.from + way * (span.fromEnd - span.from) - 0.5f, first, last);
            const int left = std::min(static_cast<int>(at), from - 1);
            row[static_cast<int>(x)] = {left, std::min(left + 1, static_cast<int>(last)),
                                        static_cast<uint32_t>((at - std::floor(at)) * 256)};
        }
    }
    return row;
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
    if (picture->size.x <= 0 || picture->size.y <= 0) throw FormatError("the drawing names no size");

    const std::vector<float> borders = NumbersIn(RootAttribute(svg, "data-slice"));
    if (borders.size() == 1) picture->_left = picture->_top = picture->_right = picture->_bottom = borders[0];
    else if (borders.size() == 4) {
        picture->_left = borders[0], picture->_top = borders[1];
        picture->_right = borders[2], picture->_bottom = borders[3];
    } else if (!borders.empty()) throw FormatError("data-slice takes one number or four");
    const auto fit = [](float before, float behind, float all) {
        return before >= 0 && behind >= 0 && before + behind <= all;
    };
    if (!fit(picture->_left, picture->_right, picture->size.x) ||
        !fit(picture->_top, picture->_bottom, picture->size.y)) {
        throw FormatError("data-slice names borders that do not fit into the drawing");
    }
    if (RootAttribute(svg, "xmlns").empty()) svg.insert(svg.find("<svg") + 4, R"( xmlns="http://www.w3.org/2000/svg")");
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

std::shared_ptr<Picture> Picture::FromDrawing(Vec2 size, Drawing drawing) {
    const std::shared_ptr<Picture> picture(new Picture);
    picture->size = size;
    picture->_drawing = std::move(drawing);
    return picture;
}

bool Picture::HasBorders() const { return _left + _top + _right + _bottom > 0; }

const Raster* Picture::At(Shape shape, Sharpness sharpness) {
    shape.width = std::clamp(shape.width, 1, kLargestSide);
    shape.height = std::clamp(shape.height, 1, kLargestSide);
    if (_svg.empty() && !_drawing) {
        // Pixels are scaled while drawing; much larger ones are first halved as often as it takes.
        int width = _pixels.Width(), height = _pixels.Height();
        for (; width / 2 >= shape.width && height / 2 >= shape.height; height /= 2) width /= 2;
        shape = {width, height};
    }
    Shown& wanted = Want(shape);
    if (wanted.raster || _broken) return wanted.raster.get();
    const bool settled = wanted.lastWanted - wanted.firstWanted >= kSettledFrames;
    if (sharpness == Sharpness::WhenSettled && !settled) {
        if (const Raster* other = StandIn(shape)) return other;
    }
    std::unique_ptr<Raster> made = Make(shape);
    if (made) bytesInUse += made->Bytes();
    Shown& shown = Want(shape);  // making it may have moved the list
    shown.raster = std::move(made);
    return shown.raster.get();
}

Picture::Shown& Picture::Want(const Shape& shape) {
    auto at = std::ranges::find(_shown, shape, &Shown::shape);
    if (at == _shown.end()) {
        std::erase_if(_shown, [](const Shown& shown) { return !shown.raster && shown.lastWanted < frame - 1; });
        at = _shown.insert(_shown.end(), Shown{shape, frame, frame, nullptr});
    }
    if (at->lastWanted < frame - 1) at->firstWanted = frame;
    at->lastWanted = frame;
    return *at;
}

// What can be scaled to that shape: the nearest one that is large enough, or else the largest.
const Raster* Picture::StandIn(const Shape& shape) const {
    const Raster* best = nullptr;
    for (const Shown& shown : _shown) {
        if (!shown.raster || (shown.shape.borders == 0) != (shape.borders == 0)) continue;
        // With borders only the same rectangle will do, seen from nearer or farther.
        const float nearer = shape.borders / shown.shape.borders;
        if (shape.borders != 0 && (std::abs(shown.raster->Width() * nearer - shape.width) > 2 ||
                                   std::abs(shown.raster->Height() * nearer - shape.height) > 2)) {
            continue;
        }
        const int has = shown.raster->Width();
        const bool tooCoarse = has * 3 < shape.width * 2;  // as at the beginning of what grows from nothing
        if (tooCoarse) continue;
        if (!best || (best->Width() < shape.width ? has > best->Width() : has >= shape.width && has < best->Width())) {
            best = shown.raster.get();
        }
    }
    return best;
}

std::unique_ptr<Raster> Picture::Make(const Shape& shape) {
    if (shape.borders != 0) return Slice(shape);
    if (_drawing) return _drawing(shape.width, shape.height);
    if (!_svg.empty()) return Rasterise(shape.width, shape.height);
    Pixels pixels = _pixels;
    while (pixels.Width() > shape.width) pixels = pixels.Halved();
    return std::make_unique<Raster>(pixels);
}

std::unique_ptr<Raster> Picture::Rasterise(int width, int height) {
    GError* error = nullptr;
    const OpenDrawing first = Open(_svg, &error);
    if (!first) {
        _broken = true;
        Log::Error("The drawing \"{0}\" cannot be read: {1}", path, error->message);
        g_error_free(error);
        return nullptr;
    }
    return std::make_unique<Raster>(width, height, [&](uint32_t* pixels, int stride) {
        // An open drawing is for one thread only, so every strip has its own.
        const int strips = width * height > kLargeDrawing ? kStrips : 1;
        SideBySide(strips, [&](int strip) {
            const OpenDrawing own = strip > 0 ? Open(_svg, nullptr) : OpenDrawing{nullptr, g_object_unref};
            const int top = height * strip / strips, bottom = height * (strip + 1) / strips;
            cairo_surface_t* surface =
                cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels + ptrdiff_t{top} * stride),
                                                    CAIRO_FORMAT_ARGB32, width, bottom - top, stride * 4);
            cairo_t* pen = cairo_create(surface);
            cairo_translate(pen, 0, -top);
            cairo_scale(pen, static_cast<double>(width) / size.x, static_cast<double>(height) / size.y);
            const RsvgRectangle all{0, 0, size.x, size.y};
            rsvg_handle_render_document(own ? own.get() : first.get(), pen, &all, nullptr);
            cairo_destroy(pen);
            cairo_surface_destroy(surface);
        });
    });
}

std::unique_ptr<Raster> Picture::Slice(const Shape& shape) {
    const Vec2 natural = size * shape.borders;
    const Raster* whole = At({RoundTo<int>(natural.x), RoundTo<int>(natural.y)}, Sharpness::Always);
    if (!whole) return nullptr;
    const std::vector<Mix> across = Stretch(whole->Width(), shape.width, _left / size.x, _right / size.x, natural.x);
    const std::vector<Mix> down = Stretch(whole->Height(), shape.height, _top / size.y, _bottom / size.y, natural.y);
    // First to the sides, which are few rows, then up and down.
    std::vector<uint32_t> wide;
    wide.reserve(size_t(whole->Height()) * across.size());
    for (int y = 0; y < whole->Height(); ++y) {
        const uint32_t* row = whole->Row(y);
        for (const Mix& mix : across) wide.push_back(Between(row[mix.first], row[mix.second], mix.way));
    }
    return std::make_unique<Raster>(shape.width, shape.height, [&](uint32_t* to, int stride) {
        for (const Mix& mix : down) {
            const uint32_t *upper = &wide[mix.first * across.size()], *lower = &wide[mix.second * across.size()];
            std::transform(upper, upper + across.size(), lower, to,
                           [way = mix.way](uint32_t a, uint32_t b) { return Between(a, b, way); });
            to += stride;
        }
    });
}

void Picture::BeginFrame(size_t windowBytes) {
    ++frame;
    const size_t mostBytes = std::max(kMostBytes, kMostWindows * windowBytes);
    if (bytesInUse <= mostBytes) return;
    // Those drawn longest ago go first, down to three quarters; what the last frame showed stays.
    std::vector<Shown*> old;
    for (Picture* picture : AllPictures()) {
        for (Shown& shown : picture->_shown) {
            if (shown.raster && shown.lastWanted < frame - 1) old.push_back(&shown);
        }
    }
    std::ranges::sort(old, {}, &Shown::lastWanted);
    for (Shown* shown : old) {
        if (bytesInUse <= mostBytes / 4 * 3) break;
        bytesInUse -= shown->raster->Bytes();
        shown->raster.reset();
    }
}

size_t Picture::BytesInUse() { return bytesInUse; }

void Picture::ForgetAll() {
    for (Picture* picture : AllPictures()) picture->_shown.clear();
    bytesInUse = 0;
}

}  // namespace Engine
