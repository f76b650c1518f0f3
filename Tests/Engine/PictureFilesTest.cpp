#include <gtest/gtest.h>
#include <turbojpeg.h>
#include <zlib.h>

#include <algorithm>

#include "Engine/Core/Error.h"
#include "Engine/Core/Random.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Graphics/Raster.h"

using namespace Engine;
using File = std::vector<uint8_t>;

namespace {

constexpr Color kWhite;

// One that packs badly, so that the file is full of it.
Pixels Noise() {
    Pixels pixels(37, 23, kWhite);
    Random random(1);
    for (uint32_t& pixel : pixels.Rows()) pixel = 0xFF000000 | static_cast<uint32_t>(random.Int(0, 1 << 24));
    return pixels;
}

File EncodeJpeg(Pixels pixels) {
    const tjhandle writer = tjInitCompress();
    uint8_t* bytes = nullptr;
    unsigned long size = 0;
    const auto* rows = reinterpret_cast<const uint8_t*>(pixels.Rows().data());
    tjCompress2(writer, rows, pixels.Width(), 0, pixels.Height(), TJPF_BGRA, &bytes, &size, TJSAMP_420, 95, 0);
    File file(bytes, bytes + size);
    tjFree(bytes);
    tjDestroy(writer);
    return file;
}

void WriteNumber(File& file, size_t place, uint32_t number) {
    for (const int shift : {24, 16, 8, 0}) file[place++] = static_cast<uint8_t>(number >> shift);
}

// The same file, whose header tells of another size.
File OfSize(File png, uint32_t width, uint32_t height) {
    WriteNumber(png, 16, width);
    WriteNumber(png, 20, height);
    WriteNumber(png, 29, static_cast<uint32_t>(crc32(0, &png[12], 17)));
    return png;
}

}  // namespace

TEST(PictureFilesTest, OnlyWholePicturesAreRead) {
    constexpr size_t kPngsEnd = 12, kJpegsEnd = 2;  // which nobody misses
    const struct {
        File file;
        size_t end;
        float tolerance;
    } cases[] = {{Noise().EncodePng(), kPngsEnd, 0}, {EncodeJpeg(Pixels(40, 20, {1, 0.5f, 0, 1})), kJpegsEnd, 0.02f}};
    for (const auto& [file, end, tolerance] : cases) {
        const auto picture = Pixels::Decode(file);
        ASSERT_TRUE(picture);
        const Color expected = tolerance == 0 ? Noise().At(3, 4) : Color{1, 0.5f, 0, 1}, seen = picture->At(3, 4);
        EXPECT_NEAR(seen.r, expected.r, tolerance);
        EXPECT_NEAR(seen.g, expected.g, tolerance);
        EXPECT_NEAR(seen.b, expected.b, tolerance);
        for (size_t size = 0; size < file.size() - end; ++size) {
            EXPECT_FALSE(Pixels::Decode({file.data(), size})) << size << " of " << file.size();
        }
    }
    const std::string otherKind = "/* XPM */\nstatic char *p[] = {\"1 1 1 1\",\"a c #ff0000\",\"a\"};\n";
    EXPECT_FALSE(Pixels::Decode({reinterpret_cast<const uint8_t*>(otherKind.data()), otherKind.size()}));
}

TEST(PictureFilesTest, APromiseOfAHugePictureIsRefusedAtOnce) {
    const File small = Pixels(2048, 2048, kWhite).EncodePng();
    EXPECT_TRUE(Pixels::Decode(small));
    for (const auto& [width, height] : {std::pair(2049u, 2048u), {30'000u, 30'000u}, {1u << 31, 1u << 31}, {0u, 5u}}) {
        EXPECT_FALSE(Pixels::Decode(OfSize(small, width, height))) << width << " x " << height;
    }
    EXPECT_FALSE(Pixels::Decode(EncodeJpeg(Pixels(4096, 1025, kWhite))));
}

TEST(PictureFilesTest, BordersFitIntoTheirDrawing) {
    const auto read = [](const std::string& borders) {
        return Picture::FromSvg("framed", "<svg width='60' height='40' data-slice='" + borders +
                                              "'><path fill='#f00' d='M0 0H60V40H0Z'/></svg>");
    };
    for (const char* borders : {"0", "20", "60 0 0 39", "59.7 0 0.3 0"}) {
        const Raster* stretched = read(borders)->At({100, 80, 1}, Sharpness::Always);
        EXPECT_TRUE(stretched) << borders;
    }
    for (const char* borders : {"-1", "21", "1000", "nan", "61 0 0 0", "0 30 0 11", "5 5"}) {
        EXPECT_THROW(read(borders), FormatError) << borders;
    }
}
