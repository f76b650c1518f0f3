#include "Framework/Services/Persistence/FilePersistence.h"

#include <gtest/gtest.h>

#include "Engine/Core/Error.h"
#include "Engine/Files/Folders.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Platform/Settings.h"
#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "Framework/Core/Files/EncryptedLocalWriter.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"

using ZazaVediv::Prototype::Util::FilePersistence;
using namespace ZazaVediv::Framework;

namespace {

struct FilePersistenceTest : testing::Test {
    FilePersistenceTest() {
        Engine::Folders::KeepAllIn(folder.Path());
        preferences.DeleteAll();
    }

    // As who made the file did it.
    void Write(const std::string& name, const std::vector<std::string>& lines) const {
        EncryptedLocalWriter writer(folder / name, settings.at("cipherKey"),
                                    RijndaelConverter::FromHexString(settings.at("cipherIV")));
        for (const std::string& line : lines) writer.WriteLine(line);
    }

    const TemporaryFolder folder;
    const std::map<std::string, std::string> settings =
        Engine::Settings::Get<std::map<std::string, std::string>>("fileStore");
    Engine::PreferenceStore& preferences = Engine::PreferenceStore::Instance();
    const LogWatch log;
};

}  // namespace

TEST_F(FilePersistenceTest, BeginsWithTheSignedFile) {
    const std::vector<std::string> lines = {R"({"level":"3","old":"1"})", R"({"level":"5","sound":"False"})"};
    const std::string& salt = settings.at("salt");
    Write("persist", lines);
    Write("persign", {CryptoExtensions::ToMD5(salt + lines[0] + lines[1] + salt)});
    FilePersistence store;
    store.Awake();
    EXPECT_EQ(store.GetInt("level", 0), 5);
    EXPECT_FALSE(store.GetBool("sound", true));
    EXPECT_FALSE(store.HasKey("old") || store.HasKey("is_old_data_migrated"));
    EXPECT_THROW(store.GetInt("sound", 0), Engine::FormatError);

    Write("persist", {lines[0], R"({"level":"99"})"});
    store.Awake();
    EXPECT_EQ(store.GetInt("level", 0), 0) << "of a file that somebody changed";
}

TEST_F(FilePersistenceTest, ASignedFileUndoesNoLaterChange) {
    const auto bring = [&](const std::string& line) {
        Write("persist", {line});
        Write("persign", {CryptoExtensions::ToMD5(settings.at("salt") + line + settings.at("salt"))});
    };
    const auto restarted = [] {
        FilePersistence store;
        store.Awake();
        return store;
    };
    preferences.SetInt("bestScore", 7);
    bring(R"({"level":"5","sound":"False"})");
    FilePersistence store = restarted();
    store.Set("level", 6);
    store.Remove("sound");
    for (int start = 0; start < 2; ++start, store.Persist()) {
        store = restarted();
        EXPECT_EQ(store.GetInt("level", 0), 6);
        EXPECT_FALSE(store.HasKey("sound") || store.HasKey("is_old_data_migrated"));
    }
    bring(R"({"level":"9"})");
    EXPECT_EQ(restarted().GetInt("level", 0), 9);
}

TEST_F(FilePersistenceTest, GoesOnInThePreferences) {
    const auto restarted = [] {
        FilePersistence store;
        store.Awake();
        return store;
    };
    EXPECT_EQ(restarted().GetString("is_old_data_migrated", ""), "true");
    preferences.SetInt("bestScore", 7);
    FilePersistence store = restarted();
    EXPECT_EQ(store.GetString("is_old_data_migrated", ""), "false");

    int heard = 0;
    auto listening = store.AddKeyListener("gold", nullptr, [&] { ++heard; });
    store.Set("gold", int64_t{1} << 40);
    EXPECT_EQ(heard, 2);
    EXPECT_FALSE(restarted().HasKey("gold"));
    store.Set("speed", 0.5f);
    store.Set("music", true, true);
    store.Remove("speed");
    EXPECT_THROW(store.Set("a||b", 1), Engine::InvalidArgument);

    store = restarted();
    EXPECT_EQ(store.GetLong("gold", 0), int64_t{1} << 40);
    EXPECT_THROW(store.GetInt("gold", 0), Engine::FormatError);
    EXPECT_TRUE(store.GetBool("music", false));
    EXPECT_EQ(store.GetFloat("speed", 2), 2);
}
