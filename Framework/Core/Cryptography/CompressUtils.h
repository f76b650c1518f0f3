#pragma once

#include <string>
#include <string_view>

namespace ZazaVediv::Framework {

// Compresses texts with gzip. The result is Base64 of the text's length (4 bytes, little-endian) and the gzip stream.
// Texts of more than 16 MB are refused both ways.
class CompressUtils {
  public:
    static std::string CompressGzip(std::string_view text);
    // Throws for a text that was not made by CompressGzip.
    static std::string DecompressGzip(std::string_view compressedText);
};

}  // namespace ZazaVediv::Framework
