#include <png.h>
#include <turbojpeg.h>

#include <memory>

#include "Engine/Graphics/Pixels.h"

namespace Engine {
namespace {

using File = std::span<const uint8_t>;

// Asked before there is memory for the picture: a small file can promise a huge one.
bool IsTooLarge(uint64_t width, uint64_t height) { return width * height > 2048 * 2048; }

std::optional<Pixels> DecodePng(File file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    const std::unique_ptr<png_image, decltype(&png_image_free)> end(&image, png_image_free);
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return std::nullopt;
    if (IsTooLarge(image.width, image.height)) return std::nullopt;
    image.format = PNG_FORMAT_BGRA;
    Pixels pixels(static_cast<int>(image.width), static_cast<int>(image.height));
    if (!png_image_finish_read(&image, nullptr, pixels.Rows().data(), 0, nullptr)) return std::nullopt;
    return pixels;
}

std::optional<Pixels> DecodeJpeg(File file) {
    const std::unique_ptr<void, decltype(&tjDestroy)> reader(tjInitDecompress(), tjDestroy);
    int width = 0, height = 0, sampling = 0, colours = 0;
    const int noHeader =
        tjDecompressHeader3(reader.get(), file.data(), file.size(), &width, &height, &sampling, &colours);
    if (noHeader || IsTooLarge(width, height)) return std::nullopt;
    Pixels pixels(width, height);
    auto* rows = reinterpret_cast<uint8_t*>(pixels.Rows().data());
    // What is missing or makes no sense is only a warning, and the rest would be grey.
    constexpr int kStrictly = TJFLAG_STOPONWARNING | TJFLAG_LIMITSCANS;
    if (tjDecompress2(reader.get(), file.data(), file.size(), rows, width, 0, height, TJPF_BGRA, kStrictly)) {
        return std::nullopt;
    }
    return pixels;
}

}  // namespace

std::optional<Pixels> Pixels::Decode(File file) {
    return !file.empty() && file[0] == 0xFF ? DecodeJpeg(file) : DecodePng(file);
}

}  // namespace Engine
