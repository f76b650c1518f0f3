#include <gtest/gtest.h>

#include "Engine/Core/Error.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Localisation/TermText.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Scene/Scene.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;

namespace {

class LocalisationTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        Device::Current().locale = "fr_CA";
        Assets::TakeFrom(folder.Path());
        Write("English", "# The menu\nlocale = en\n\nkey_play = Play\nkey_two = 1 = {0}\\n2\n");
        Write("German", "locale = de\nkey_play = Spielen\n");
    }
    void Write(const std::string& language, const std::string& text) const {
        ReplaceFile(folder / ("Languages/" + language + ".txt"), text);
    }

    TemporaryFolder folder;
};

}  // namespace

TEST_F(LocalisationTest, LabelsFollowTheLanguageAtOnce) {
    SceneObject& object = SceneObject::Create("button");
    const auto& label = object.AddComponent<Label>();
    object.AddComponent<TermText>().SetTerm("key_play");
    EXPECT_EQ(label.text, "Play");
    Localisation::SetLanguage("German");
    EXPECT_EQ(label.text, "Spielen");
    object.SetActive(false);
    Localisation::SetLanguage("English");
    object.SetActive(true);
    EXPECT_EQ(label.text, "Play");
}

TEST_F(LocalisationTest, AMissingTextIsTheTermAndToldOnce) {
    const LogWatch log;
    EXPECT_EQ(Localisation::Get("key_two"), "1 = {0}\n2");
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Localisation::Get("key_none"), "key_none");
    EXPECT_EQ(log.Count(Log::Channel::Warning), 1);
    Localisation::SetLanguage("Klingon");
    EXPECT_EQ(Localisation::Language(), "English");
}

TEST_F(LocalisationTest, TheDevicesLanguageIsTheFirstChoice) {
    Device::Current().locale = "de_AT";
    EXPECT_EQ(Localisation::Language(), "German");
    EXPECT_EQ(Localisation::Languages(), (std::vector<std::string>{"English", "German"}));
}

TEST_F(LocalisationTest, ThePlayersChoiceIsKept) {
    Device::Current().locale = "de_AT";
    PreferenceStore::Device().SetString("language", "English");
    EXPECT_EQ(Localisation::Language(), "English");
    Localisation::SetLanguage("German");
    EXPECT_EQ(PreferenceStore::Device().GetString("language"), "German");
}

TEST_F(LocalisationTest, ABrokenFileIsNamedWithItsLine) {
    Write("German", "locale = de\n\nkey_play Spielen\n");
    try {
        Localisation::Get("key_play");
        FAIL();
    } catch (const ContentError& error) {
        EXPECT_TRUE(std::string_view(error.what()).starts_with("Assets/Languages/German.txt:3:")) << error.what();
    }
}

TEST(LanguagesTest, EveryShippedLanguageCanBeChosen) {
    for (const std::string& language : Localisation::Languages()) {
        Localisation::SetLanguage(language);
        EXPECT_EQ(Localisation::Get("locale").size(), 2) << language;
    }
}
