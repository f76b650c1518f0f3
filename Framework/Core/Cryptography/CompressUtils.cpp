#include "Framework/Core/Cryptography/CompressUtils.h"

#include <zlib.h>

#include <cstdint>

#include "Engine/Core/Error.h"
#include "Framework/Core/StringExtensions.h"

namespace ZazaVediv::Framework {
namespace {

constexpr int kGzip = MAX_WBITS + 16;  // which makes the library write and read gzip's own frame
constexpr size_t kPrefix = 4;
constexpr size_t kLongest = 16 << 20;  // a text; a small one from outside could be unpacked into all the memory

// What goes in and what comes out, both in one piece.
z_stream Stream(std::string_view in, char* out, size_t outSize) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(in.data()));
    stream.avail_in = static_cast<uInt>(in.size());
    stream.next_out = reinterpret_cast<Bytef*>(out);
    stream.avail_out = static_cast<uInt>(outSize);
    return stream;
}

}  // namespace

std::string CompressUtils::CompressGzip(std::string_view text) {
    if (text.size() > kLongest) throw Engine::InvalidArgument("the text is too long to be compressed");
    std::string out;
    for (size_t i = 0; i < kPrefix; ++i) out += static_cast<char>(text.size() >> (8 * i));
    out.resize(kPrefix + compressBound(text.size()) + 18);  // gzip's frame

    z_stream stream = Stream(text, out.data() + kPrefix, out.size() - kPrefix);
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzip, MAX_MEM_LEVEL - 1, Z_DEFAULT_STRATEGY);
    deflate(&stream, Z_FINISH);
    deflateEnd(&stream);
    out.resize(kPrefix + stream.total_out);
    return StringExtensions::ToBase64(out);
}

std::string CompressUtils::DecompressGzip(std::string_view compressedText) {
    const std::string in = StringExtensions::FromBase64(compressedText);
    if (in.size() < kPrefix) throw Engine::FormatError("the compressed text has no length");
    uint32_t size = 0;
    for (size_t i = 0; i < kPrefix; ++i) size |= uint32_t{static_cast<unsigned char>(in[i])} << (8 * i);
    // No stream grows by more than 1032 times.
    if (size > kLongest || size > in.size() * 1032) throw Engine::FormatError("the compressed text has a wrong length");

    std::string text(size, '\0');
    z_stream stream = Stream(std::string_view(in).substr(kPrefix), text.data(), text.size());
    inflateInit2(&stream, kGzip);
    const int result = inflate(&stream, Z_FINISH);
    inflateEnd(&stream);
    if (result != Z_STREAM_END || stream.total_out != size) throw Engine::FormatError("the compressed text is broken");
    return text;
}

}  // namespace ZazaVediv::Framework
