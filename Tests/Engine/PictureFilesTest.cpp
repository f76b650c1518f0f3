/*
 * Builds PNG and JPEG files in memory and checks which of them Pixels::Decode accepts and how soon
 * it gives up on the others. The PNG helpers take a file written by EncodePng, change it at fixed
 * offsets and compute the checksums anew, so that a refusal is about the content and not about a
 * broken sum. The last test turns to SVG and tries which border widths fit into a drawing.
 */
#include <gtest/gtest.h>
#include <turbojpeg.h>
#include <zlib.h>

#include <chrono>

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
    // The fixed seed gives the same picture on each call, so a decoded file can be compared with a
    // second call.
    Random random(1);
    for (uint32_t& pixel : pixels.Rows()) pixel = 0xFF000000 | static_cast<uint32_t>(random.Int(0, 1 << 24));
    return pixels;
}

File EncodeJpeg(Pixels pixels) {
    const tjhandle writer = tjInitCompress();
    // Given a null buffer, the library allocates the output itself, so the bytes are copied into
    // the vector before tjFree releases them.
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
    // Signature, length and kind take 8 + 4 + 4 bytes, so the width starts at 16 and the height at
    // 20. The sum at 29 covers kind and content, 4 + 13 = 17 bytes from 12 on, and has to be
    // computed last.
    WriteNumber(png, 16, width);
    WriteNumber(png, 20, height);
    WriteNumber(png, 29, static_cast<uint32_t>(crc32(0, &png[12], 17)));
    return png;
}

// One pixel, with one chunk between header and end. The length that is told may be a lie.
File WithChunk(const std::string& kind, const File& content, size_t length) {
    File png = OfSize(Noise().EncodePng(), 1, 1);
    // The header chunk ends at 8 + 4 + 4 + 13 + 4 = 33. The closing chunk, 12 bytes without
    // content, is copied before the resize cuts it off.
    const size_t start = 33;
    const File end(png.end() - 12, png.end());
    png.resize(start + 4);
    WriteNumber(png, start, static_cast<uint32_t>(length));
    png.insert(png.end(), kind.begin(), kind.end());
    png.insert(png.end(), content.begin(), content.end());
    // The sum covers kind and content but not the length, so it is right even when the length is
    // not.
    const auto sum = static_cast<uint32_t>(crc32(0, &png[start + 4], static_cast<uInt>(png.size() - start - 4)));
    png.resize(png.size() + 4);
    WriteNumber(png, png.size() - 4, sum);
    png.insert(png.end(), end.begin(), end.end());
    return png;
}

// So many megabytes of zeros, packed a thousand times smaller.
File PackedZeros(int megabytes) {
    File zeros(1 << 20), packed(1 << 20);
    z_stream stream{};
    deflateInit(&stream, Z_BEST_COMPRESSION);
    const auto pack = [&] {
        stream.next_in = zeros.data();
        stream.avail_in = static_cast<uInt>(zeros.size());
        stream.next_out = packed.data();
        stream.avail_out = static_cast<uInt>(packed.size());
        deflate(&stream, Z_FULL_FLUSH);
        return File(packed.data(), stream.next_out);
    };
    // The first piece also holds the stream's header, so only the second one may be repeated.
    File all = pack();
    const File more = pack();  // which can be repeated, as it refers to nothing before it
    for (int i = 1; i < megabytes; ++i) all.insert(all.end(), more.begin(), more.end());
    deflateEnd(&stream);
    return all;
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
        // Stops where nothing but the closing chunk or marker would be missing, so the test
        // demands nothing about such a file.
        for (size_t size = 0; size < file.size() - end; ++size) {
            EXPECT_FALSE(Pixels::Decode({file.data(), size})) << size << " of " << file.size();
        }
    }
    EXPECT_FALSE(Pixels::Decode(OfSize(Noise().EncodePng(), 37, 24))) << "a row is missing";
    const std::string otherKind = "/* XPM */\nstatic char *p[] = {\"1 1 1 1\",\"a c #ff0000\",\"a\"};\n";
    EXPECT_FALSE(Pixels::Decode({reinterpret_cast<const uint8_t*>(otherKind.data()), otherKind.size()}));
}

TEST(PictureFilesTest, APromiseOfAHugePictureIsRefusedAtOnce) {
    const File small = Pixels(2048, 2048, kWhite).EncodePng();
    EXPECT_TRUE(Pixels::Decode(small));
    // 2048 x 2048 = 4,194,304 pixels are still allowed. 2^31 x 2^31 are 2^62 pixels, and at 4
    // bytes each a 64-bit product would wrap to 0.
    for (const auto& [width, height] : {std::pair(2049u, 2048u), {30'000u, 30'000u}, {1u << 31, 1u << 31}, {0u, 5u}}) {
        EXPECT_FALSE(Pixels::Decode(OfSize(small, width, height))) << width << " x " << height;
    }
    // All 4,198,400 pixels are really there, so only the size can be the reason.
    EXPECT_FALSE(Pixels::Decode(EncodeJpeg(Pixels(4096, 1025, kWhite))));
}

TEST(PictureFilesTest, ASmallFileCostsLittle) {
    const File zeros = PackedZeros(3800);
    const struct {
        const char* what;
        File file;
    } cases[] = {
        {"a chunk that claims to be 2 GB long", WithChunk("tEXt", {}, 0x7FFFFFFF)},
        {"one pixel, packed with 3.8 GB of others", WithChunk("IDAT", zeros, zeros.size())},
    };
    for (const auto& [what, file] : cases) {
        const auto start = std::chrono::steady_clock::now();
        Pixels::Decode(file);
        const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
        EXPECT_LT(seconds.count(), 0.5) << what;
    }
}

TEST(PictureFilesTest, BordersFitIntoTheirDrawing) {
    const auto read = [](const std::string& borders) {
        return Picture::FromSvg("framed", "<svg width='60' height='40' data-slice='" + borders +
                                              "'><path fill='#f00' d='M0 0H60V40H0Z'/></svg>");
    };
    // The first and third number share the width of 60, the second and fourth the height of 40; a
    // single one counts for each side. 59.7 + 0.3 has to fit although neither is exact in binary.
    for (const char* borders : {"0", "20", "60 0 0 39", "59.7 0 0.3 0"}) {
        const Raster* stretched = read(borders)->At({100, 80, 1}, Sharpness::Always);
        EXPECT_TRUE(stretched) << borders;
    }
    // 21 would need 42 of the 40 in height, and 30 + 11 = 41 is too much as well.
    for (const char* borders : {"-1", "21", "1000", "nan", "61 0 0 0", "0 30 0 11", "5 5"}) {
        EXPECT_THROW(read(borders), FormatError) << borders;
    }
}
