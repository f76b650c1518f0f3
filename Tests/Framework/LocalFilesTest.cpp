#include <gtest/gtest.h>

#include "Engine/Core/Error.h"
#include "Framework/Core/Files/EncryptedLocalReader.h"
#include "Framework/Core/Files/EncryptedLocalWriter.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;

namespace {

const std::string kKey = "00112233445566778899aabbccddeeff", kFileIv = "0123456789abcdef";

}  // namespace

TEST(LocalFiles, LinesComeBackOneByOneOrTogether) {
    const TemporaryFolder folder;
    const std::string path = folder / "lines";
    LocalFileWriter(path).WriteLine("gone");
    LocalFileWriter writer(path);
    writer.WriteLine("a");
    writer.WriteLine("");
    writer.WriteLineAsync("b").get();

    LocalFileReader reader(path);
    EXPECT_EQ(reader.ReadLine(), "a");
    EXPECT_EQ(reader.ReadLineAsync().get(), "");
    EXPECT_EQ(reader.ReadToEnd(), "b\n");
    EXPECT_EQ(reader.ReadToEnd(), std::nullopt);
    EXPECT_EQ(reader.ReadLine(), std::nullopt);
    reader.Close();
    reader.Close();
    EXPECT_EQ(reader.ReadLine(), std::nullopt);
}

TEST(LocalFiles, EncipheredLinesAreReadWithTheirKeyOnly) {
    const TemporaryFolder folder;
    const std::string path = folder / "lines";
    EncryptedLocalWriter writer(path, kKey, kFileIv);
    writer.WriteLine("first");
    writer.WriteLineAsync("second").get();
    writer.WriteLine(" ");

    const std::string stored = LocalFileReader(path).ReadToEnd().value();
    EXPECT_EQ(stored.size(), 2 * 25 + 1u);
    EXPECT_EQ(stored.find("second"), stored.npos);
    EXPECT_EQ(EncryptedLocalReader(path, kKey, kFileIv).ReadToEnd(), "first\nsecond");
    EncryptedLocalReader reader(path, kKey, kFileIv);
    EXPECT_EQ(reader.ReadLine(), "first");
    EXPECT_EQ(reader.ReadLineAsync().get(), "second");
    EXPECT_EQ(reader.ReadLine(), "");
    EXPECT_EQ(reader.ReadLine(), std::nullopt);

    LocalFileWriter(path).WriteLine("plain");
    EXPECT_THROW(EncryptedLocalReader(path, kKey, kFileIv).ReadLine(), Engine::FormatError);
}

TEST(LocalFiles, AMissingFileIsEmptyAndAnImpossibleOneThrows) {
    const TemporaryFolder folder;
    EncryptedLocalReader reader(folder / "none", kKey, kFileIv);
    EXPECT_FALSE(reader.IsAvailable());
    EXPECT_EQ(reader.ReadLine(), std::nullopt);
    EXPECT_EQ(reader.ReadToEnd(), std::nullopt);
    EXPECT_THROW(LocalFileWriter(folder / "no/such/folder"), std::system_error);
}
