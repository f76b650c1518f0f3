/*
 * Holds hashes, cipher, hexadecimal keys and compression to fixed results and to round trips. The
 * fixed results matter where other programs share the format, since a round trip also succeeds
 * when both directions are wrong in the same way. The remaining checks name the error for wrong
 * keys, broken texts and false lengths.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Error.h"
#include "Framework/Core/Cryptography/CompressUtils.h"
#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "Framework/Core/Cryptography/RijndaelConverter.h"
#include "Framework/Core/StringExtensions.h"

using namespace ZazaVediv::Framework;

namespace {

const std::string kIv = "0123456789abcdef";

}  // namespace

TEST(Cryptography, HashesAreThePublishedOnes) {
    EXPECT_EQ(CryptoExtensions::ToMD5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(CryptoExtensions::ToMD5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(CryptoExtensions::ToHMACSHA1("what do ya want for nothing?", "Jefe"), "7/zfauXrL6LSdBbV8YTfnCWafHk=");
}

TEST(Cryptography, TextsComeBackFromTheCipher) {
    // Keys of 32, 48 and 64 hexadecimal digits, that is 16, 24 and 32 bytes, in upper and lower
    // case.
    for (const char* key : {"00112233445566778899AABBCCDDEEFF", "00112233445566778899aabbccddeeff0011223344556677",
                            "00112233445566778899aabbccddeeff00112233445566778899aabbccddeeff"}) {
        const RijndaelConverter converter(key, kIv);
        // Spaces at the ends must survive. The lengths lie below, at and just above a block of 16
        // bytes.
        for (const std::string text : {" a ", "exactly 16 bytes", "17 bytes are more", "\xc3\xa9{\"a\":1}"}) {
            EXPECT_EQ(converter.Decrypt(converter.Encrypt(text)), text);
        }
        // The same text gives another result each time, so enciphered texts can't be compared with
        // each other. Blank text comes out as an empty one and is lost.
        EXPECT_NE(converter.Encrypt("a"), converter.Encrypt("a"));
        EXPECT_EQ(converter.Encrypt("   "), "");
        EXPECT_EQ(converter.Decrypt(""), "");
    }
}

TEST(Cryptography, ReadsWhatOtherProgramsEnciphered) {
    const RijndaelConverter converter("00112233445566778899aabbccddeeff", kIv);
    EXPECT_EQ(converter.Decrypt("C+Eu+S0quQ0DcyhaB4j74w=="), "a stored event");
}

TEST(Cryptography, WrongKeysAndBrokenTextsThrow) {
    const RijndaelConverter converter("00112233445566778899aabbccddeeff", kIv);
    // "YWJj" is proper Base64, but its three bytes are no whole block.
    for (const char* text : {"no Base64!", "YWJj", "a", "=AAA"}) {
        EXPECT_THROW(converter.Decrypt(text), Engine::FormatError) << text;
    }
    EXPECT_THROW(RijndaelConverter("0011", kIv), Engine::InvalidArgument);
    EXPECT_THROW(RijndaelConverter("00112233445566778899aabbccddeeff", "short"), Engine::InvalidArgument);
    EXPECT_EQ(RijndaelConverter::FromHexString("0a1B"), "\x0a\x1b");
    EXPECT_EQ(RijndaelConverter::FromHexString("  "), "");
    // An odd number of digits, a foreign letter, and a sign or a space, which common number
    // parsers would let pass.
    for (const char* text : {"0a1", "0g", "-1", " 1"}) {
        EXPECT_THROW(RijndaelConverter::FromHexString(text), Engine::FormatError) << text;
    }
}

TEST(Cryptography, CompressedTextsComeBack) {
    // The length 3 in four bytes, lowest first, goes before the gzip stream. The explicit 4 is
    // needed because the text holds zero bytes.
    const std::string lengthOfAbc("\3\0\0\0", 4);
    EXPECT_TRUE(StringExtensions::FromBase64(CompressUtils::CompressGzip("abc")).starts_with(lengthOfAbc + "\x1f\x8b"));
    for (const std::string& text : {std::string(), std::string("abc"), std::string(100'000, 'x')}) {
        EXPECT_EQ(CompressUtils::DecompressGzip(CompressUtils::CompressGzip(text)), text);
    }
    const std::string stream = StringExtensions::FromBase64(CompressUtils::CompressGzip("abc")).substr(4);
    // The stream unpacks to 3 bytes, while these claim 2, 4, and a 3 with the top bit set.
    for (const char* wrongLength : {"\2\0\0\0", "\4\0\0\0", "\3\0\0\x80"}) {
        const std::string broken = std::string(wrongLength, 4) + stream;
        EXPECT_THROW(CompressUtils::DecompressGzip(StringExtensions::ToBase64(broken)), Engine::FormatError);
    }
    EXPECT_THROW(CompressUtils::DecompressGzip("AAAA"), Engine::FormatError);
    EXPECT_THROW(CompressUtils::CompressGzip(std::string(17 << 20, 'x')), Engine::InvalidArgument);
}
