#include <png.h>
#include <turbojpeg.h>

#include <memory>

#include "Engine/Graphics/Pixels.h"

namespace Engine {
namespace {

using File = std::span<const uint8_t>;

// Asked before there is memory for the picture: a small file can promise a huge one.
bool IsTooLarge(uint64_t width, uint64_t height) { return width * height > 2048 * 2048; }

// PNGs are read piece by piece: so the library ends with the last row, whatever follows, and believes no length that
// the file tells. It leaves by a long jump when something is wrong.
struct Arriving {
    std::optional<Pixels> picture;
    bool isWhole = false;

    static Arriving& Of(png_structp png) { return *static_cast<Arriving*>(png_get_progressive_ptr(png)); }
};

void BeginPicture(png_structp png, png_infop info) {
    const uint32_t width = png_get_image_width(png, info), height = png_get_image_height(png, info);
    if (IsTooLarge(width, height)) png_error(png, "too large");
    png_set_expand(png);
    png_set_scale_16(png);
    png_set_gray_to_rgb(png);
    png_set_add_alpha(png, 0xFF, PNG_FILLER_AFTER);
    png_set_bgr(png);
    png_set_interlace_handling(png);
    png_read_update_info(png, info);
    Arriving::Of(png).picture.emplace(static_cast<int>(width), static_cast<int>(height));
}

void TakeRow(png_structp png, png_bytep row, png_uint_32 number, int) {
    Pixels& picture = *Arriving::Of(png).picture;
    auto* const rows = reinterpret_cast<png_bytep>(picture.Rows().data());
    png_progressive_combine_row(png, rows + size_t{4} * number * picture.Width(), row);
}

void EndPicture(png_structp png, png_infop info) {
    constexpr int kPasses = 7;  // of a picture that becomes finer as it comes
    Arriving::Of(png).isWhole = png_get_current_row_number(png) >= png_get_image_height(png, info) ||
                                png_get_current_pass_number(png) >= kPasses;
}

void ReadUntilItJumps(png_structp png, png_infop info, File file) {
    if (!setjmp(png_jmpbuf(png))) png_process_data(png, info, const_cast<png_bytep>(file.data()), file.size());
}

std::optional<Pixels> DecodePng(File file) {
    const auto giveUp = [](png_structp png, png_const_charp) { png_longjmp(png, 1); };
    const auto ignore = [](png_structp, png_const_charp) {};
    png_structp png = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, giveUp, ignore);
    png_infop info = png_create_info_struct(png);
    Arriving arriving;
    png_set_progressive_read_fn(png, &arriving, BeginPicture, TakeRow, EndPicture);
    png_set_keep_unknown_chunks(png, PNG_HANDLE_CHUNK_NEVER, nullptr, -1);  // texts, times and the like
    ReadUntilItJumps(png, info, file);
    png_destroy_read_struct(&png, &info, nullptr);
    return arriving.isWhole ? std::move(arriving.picture) : std::nullopt;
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
