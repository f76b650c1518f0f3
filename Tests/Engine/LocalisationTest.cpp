/*
 * Checks the choice of language, the reading of language files and the writing of numbers, and
 * then the texts that the game brings along. The fixture's tests write small files into a
 * temporary folder, and set the device's locale or the saved choice before they first ask for a
 * language or a text. The LanguagesTest ones read the game's own assets and mostly hold each
 * language against English, so that a missing term, mark or page fails here with the file's name.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <set>

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Glyph.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Localisation/TermText.h"
#include "Engine/Localisation/Terms.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Scene/Scene.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;

namespace {

// Gives each test an English and a German file in a folder of its own. The device's locale,
// "fr_CA", fits neither, so English is in use until a test arranges something else.
class LocalisationTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        Device::Instance().locale = "fr_CA";
        Assets::TakeFrom(folder.Path());
        // The English file has a remark, an empty line, a value that itself contains " = " and a
        // line break written as a backslash and an n. The German one has no key_two, which the
        // fallback test relies on.
        Write("English", "# The menu\nlocale = en\n\nkey_play = Play\nkey_two = 1 = {0}\\n2\n");
        Write("German", "locale = de\nkey_play = Spielen\n");
    }
    void Write(const std::string& language, const std::string& text) const {
        // Replaces the whole file, so a test that writes "German" again loses the terms from
        // SetUp.
        ReplaceFile(folder / ("Languages/" + language + ".txt"), text);
    }

    TemporaryFolder folder;
};

}  // namespace

PROCESS_EACH(LocalisationTest);

TEST_F(LocalisationTest, LabelsFollowTheLanguageAtOnce) {
    SceneObject& object = SceneObject::Create("button");
    const auto& label = object.AddComponent<Label>();
    object.AddComponent<TermText>().SetTerm("key_play");
    EXPECT_EQ(label.text, "Play");
    Localisation::SetLanguage("German");
    EXPECT_EQ(label.text, "Spielen");
    // The language changes while the object is inactive, so the label must have caught up by the
    // time it is active again. No frame runs in between.
    object.SetActive(false);
    Localisation::SetLanguage("English");
    object.SetActive(true);
    EXPECT_EQ(label.text, "Play");
}

TEST_F(LocalisationTest, AMissingTextIsTheTermAndToldOnce) {
    const LogWatch log;
    // Only the first " = " divides the line, the written line break becomes a real one, and "{0}"
    // stays for the caller to fill.
    EXPECT_EQ(Localisation::Get("key_two"), "1 = {0}\n2");
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Localisation::Get("key_none"), "key_none");
    EXPECT_EQ(log.Count(Log::Channel::Warning), 1);
    // A language without a file leaves the present one in use. This comes after the count, so that
    // whatever it logs doesn't matter there.
    Localisation::SetLanguage("Klingon");
    EXPECT_EQ(Localisation::Language(), "English");
}

TEST_F(LocalisationTest, WhatALanguageLacksIsEnglish) {
    Localisation::SetLanguage("German");
    EXPECT_EQ(Localisation::Get("key_two"), "1 = {0}\n2");
}

TEST_F(LocalisationTest, TheDevicesLanguageIsTheFirstChoice) {
    // No file names "de_AT", so the part before the underscore decides, and German claims "de".
    Device::Instance().locale = "de_AT";
    EXPECT_EQ(Localisation::Language(), "German");
    EXPECT_EQ(Localisation::Languages(), (std::vector<std::string>{"English", "German"}));
}

TEST_F(LocalisationTest, ACodeThatOnlyBeginsAlikeIsAnotherLanguages) {
    Write("Korean", "locale = ko\n");
    // "kok_IN" begins with the letters "ko", but the code before the underscore is "kok", which no
    // file claims. Comparing only beginnings would choose Korean here.
    Device::Instance().locale = "kok_IN";
    EXPECT_EQ(Localisation::Language(), "English");
}

TEST_F(LocalisationTest, ACountryMayHaveALanguageOfItsOwn) {
    // One file may claim several locales. "de_LI" fits this file as a whole and German only by its
    // "de", and the fuller match wins.
    Write("Alemannic", "locale = de_CH de_LI\nname = Alemannisch\n");
    Device::Instance().locale = "de_LI";
    EXPECT_EQ(Localisation::Language(), "Alemannic");
    EXPECT_EQ(Localisation::OwnName("Alemannic"), "Alemannisch");
    // The German file has no name line, so the file's own name is given.
    EXPECT_EQ(Localisation::OwnName("German"), "German");
}

TEST_F(LocalisationTest, ThePlayersChoiceIsKept) {
    Device::Instance().locale = "de_AT";
    // Saved before the language is first asked for, the choice outweighs the locale, which alone
    // would give German.
    PreferenceStore::Instance().SetString("language", "English");
    EXPECT_EQ(Localisation::Language(), "English");
    Localisation::SetLanguage("German");
    EXPECT_EQ(PreferenceStore::Instance().GetString("language"), "German");
}

TEST_F(LocalisationTest, NumbersAreWrittenAsTheLanguageDoes) {
    // The sample after "number" shows the signs to use: here a dot between thousands and a comma
    // before decimals. The Spanish sample has five digits before its comma, so grouping starts
    // only there: 4500 stays "4500", while 1234567 becomes "1 234 567". English has no sample and
    // gets commas and a dot.
    Write("German", "locale = de\nnumber = 1.000,5\n");
    Write("Spanish", "locale = es\nnumber = 10 000,5\n");
    // A sign before the number and words after it are kept. In "5. Go 1000" the dot has no digit
    // after it and stays as it is, and so does the 1000 further on.
    const struct {
        const char *plain, *english, *german, *spanish;
    } cases[] = {{"0", "0", "0", "0"},
                 {"999", "999", "999", "999"},
                 {"-4500", "-4,500", "-4.500", "-4500"},
                 {"+1234567", "+1,234,567", "+1.234.567", "+1 234 567"},
                 {"1999.99 USD", "1,999.99 USD", "1.999,99 USD", "1999,99 USD"},
                 {"5. Go 1000", "5. Go 1000", "5. Go 1000", "5. Go 1000"},
                 {"", "", "", ""}};
    for (const auto& each : cases) {
        Localisation::SetLanguage("English");
        EXPECT_EQ(Localisation::Number(each.plain), each.english);
        Localisation::SetLanguage("German");
        EXPECT_EQ(Localisation::Number(each.plain), each.german);
        Localisation::SetLanguage("Spanish");
        EXPECT_EQ(Localisation::Number(each.plain), each.spanish);
    }
}

TEST_F(LocalisationTest, ABrokenFileIsNamedWithItsLine) {
    // The third line has no " = ". The empty line before it counts too, hence the 3 in the
    // expected message.
    Write("German", "locale = de\n\nkey_play Spielen\n");
    try {
        // English is in use and has this term, yet the broken German file must make the question
        // throw.
        Localisation::Get("key_play");
        FAIL();
    } catch (const ContentError& error) {
        EXPECT_TRUE(std::string_view(error.what()).starts_with("Assets/Languages/German.txt:3:")) << error.what();
    }
}

// Its places to fill, "{0}", and its links.
static std::set<std::string_view> MarksOf(std::string_view text) {
    // Tries every position and keeps what begins there, up to but without the closing sign: "{0}
    // of <link=a>b</link>" gives "{0" and "<link=a". As a set it ignores order and repetition, so
    // a translation may rearrange its marks. The views point into the given text, which must
    // outlive them.
    std::set<std::string_view> marks;
    for (; !text.empty(); text.remove_prefix(1)) {
        if (text[0] == '{') marks.insert(text.substr(0, text.find('}')));
        if (text.starts_with("<link=")) marks.insert(text.substr(0, text.find('>')));
    }
    return marks;
}

// The game speaks the same languages as its questions about privacy. Who adds a text to one file of a folder finds here
// the lines that the others need.
TEST(LanguagesTest, EveryFileHasEveryText) {
    for (const std::string folder : {"Languages/", "Privacy/Phrases/"}) {
        const Terms english = ReadTerms(folder + "English.txt");
        const auto files = Assets::List(folder);
        // Both folders need a file for each of the ten languages, so this number changes when a
        // language is added.
        EXPECT_EQ(files.size(), 10);
        for (const std::string& file : files) {
            const Terms terms = ReadTerms(file);
            // Terms are compared in both directions: first those that English doesn't have, then
            // those that only this file lacks.
            for (const auto& [id, text] : terms) EXPECT_TRUE(english.contains(id)) << file << " alone has " << id;
            for (const auto& [id, text] : english) {
                const auto found = terms.find(id);
                if (found == terms.end()) {
                    // Prints the English line in the form of the file, ready to be copied and
                    // translated.
                    ADD_FAILURE() << file << " lacks\n" << id << " = " << text;
                    continue;
                }
                // A translation may be blank only where English is blank too, so an empty line
                // can't pass for a translated one.
                EXPECT_EQ(found->second.empty(), text.empty()) << file << ": " << id;
                EXPECT_EQ(MarksOf(found->second), MarksOf(text)) << file << ": " << id;
            }
        }
    }
}

// The pages to read have the same headings, paragraphs and links in every language, and their links lead somewhere.
TEST(LanguagesTest, EveryPageIsThereAndWhole) {
    // The first pattern takes whole tags with their attributes, and "{0}". Equal lists therefore
    // mean the same tags in the same order, with only the words between them free to differ.
    const std::regex tag("<[^>]*>|\\{0\\}"), link("href=\"([^\"]*)\""), language("<html lang=\"[^\"]+\">");
    // Part 0 is the whole match and part 1 the first group, which for a link is its target without
    // the quotes.
    const auto findAll = [](const std::string& text, const std::regex& what, int part = 0) {
        return std::vector<std::string>(std::sregex_token_iterator(text.begin(), text.end(), what, part), {});
    };
    std::set<std::string> languages;
    for (const std::string& phrases : Assets::List("Privacy/Phrases")) {
        const std::string folder = "Privacy/Pages/" + std::filesystem::path(phrases).stem().string() + "/";
        for (const std::string page : {"TermsOfService.html", "PrivacyPolicy.html", "YourData.html"}) {
            SCOPED_TRACE(folder + page);
            const std::string text = Assets::Read(folder + page),
                              english = Assets::Read("Privacy/Pages/English/" + page);
            // The opening tag names the language and rightly differs, so both sides get the same
            // plain one before they are compared.
            const std::string same = "<html>";
            EXPECT_EQ(findAll(std::regex_replace(text, language, same), tag),
                      findAll(std::regex_replace(english, language, same), tag));
            // Targets are relative to the page's folder. From "Privacy/Pages/German/", the target
            // "../English/A.html" becomes "Privacy/Pages/English/A.html" before it is looked up.
            for (const std::string& target : findAll(text, link, 1)) {
                EXPECT_TRUE(Assets::Find(std::filesystem::path(folder + target).lexically_normal())) << target;
            }
            languages.insert(findAll(text, language).at(0));
        }
    }
    // The three pages of a language add one tag if they agree. Two languages with the same tag
    // would make the set smaller, and a page with a tag of its own would make it larger.
    EXPECT_EQ(languages.size(), 10);
}

// Else the mark might begin a line.
TEST(LanguagesTest, NoFrenchMarkStandsApartFromItsWord) {
    std::vector<std::string> files = Assets::List("Privacy/Pages/French");
    files.insert(files.end(), {"Languages/French.txt", "Privacy/Phrases/French.txt"});
    // Three pages and the two files of texts; without this count an empty folder would pass
    // unnoticed.
    EXPECT_EQ(files.size(), 5);
    for (const std::string& file : files) {
        const std::string text = Assets::Read(file);
        // These are ordinary spaces. A no-break space is another character, isn't found here and
        // may stand before the mark.
        for (const char* apart : {" :", " ;", " ?", " !", " »", "« "}) {
            EXPECT_EQ(text.find(apart), std::string::npos) << file << " has an ordinary space in \"" << apart << "\"";
        }
    }
}

TEST(LanguagesTest, EveryLetterCanBeDrawn) {
    for (const std::string folder : {"Languages", "Privacy/Phrases"}) {
        for (const std::string& file : Assets::List(folder)) {
            const std::string text = Assets::Read(file);
            for (std::string_view rest = text; !rest.empty();) {
                // Takes one character off the front of the view, which is what brings the loop to
                // its end.
                const char32_t letter = Text::TakeCharacter(rest);
                // A line break is never drawn and needs no glyph.
                if (letter == '\n' || Glyph::IsKnown(letter)) continue;
                ADD_FAILURE() << file << " has U+" << std::hex << static_cast<int>(letter);
            }
        }
    }
}

TEST(LanguagesTest, TextsWriteNumbersLikeTheScreensAroundThem) {
    for (const std::string& language : Localisation::Languages()) {
        Localisation::SetLanguage(language);
        const auto holds = [](const char* term, int number) {
            // The number is written as the language in use does and must occur in the text just
            // so: where thousands are set off by a comma, 4500 is looked for as "4,500".
            return Localisation::Get(term).find(Localisation::Number(number)) != std::string::npos;
        };
        EXPECT_TRUE(holds("key_Product_LargeDiamonds", 4500)) << language;
        EXPECT_TRUE(holds("key_Product_StarterPack", 10000)) << language;
    }
    // The language in use outlives the test, so it is put back for those that follow.
    Localisation::SetLanguage("English");
}
