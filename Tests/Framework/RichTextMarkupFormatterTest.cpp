/*
 * Runs Markdown samples through MarkDownToRichText and compares the whole result, line breaks
 * included, with the tags expected.
 */
#include "Framework/Services/Compliance/RichTextMarkupFormatter.h"

#include <gtest/gtest.h>

using ZazaVediv::Framework::Compliance::Util::MarkDownToRichText;

TEST(RichTextMarkupFormatterTest, MarkdownBecomesTagsThatLabelsKnow) {
    // Quotes, fenced code and inline code share this frame; inline code is also moved onto lines
    // of its own.
    const std::string begin = "<margin=5em><mark=#cecece><color=#000000>", end = "</color></mark></margin>";
    // Blank lines between list items put breaks inside the indent tags. Numeric references are
    // decoded, with zero becoming U+FFFD, while &copy; stays as written.
    const std::pair<const char*, std::string> cases[] = {
        {"# Terms\n\nRead *all* of **it**, ~~or not~~.",
         "<size=+1>Terms</size>\n\nRead all of <b>it</b>, <s>or not</s>."},
        {"[Privacy](privacyPolicyLink)", "<color=#1078FC><b><link=\"privacyPolicyLink\">Privacy</link></b></color>"},
        {"- one\n- two", "<indent=15%>one</indent>\n<indent=15%>two</indent>"},
        {"1. one\n\n2. two", "<indent=15%>\none\n</indent>\n<indent=15%>\ntwo\n</indent>"},
        {"> so\n> on", begin + "\nso\non\n" + end},
        {"```\n1 < 2\n```", begin + "1 < 2\n" + end},
        {"Press `x` now", "Press \n" + begin + "x" + end + "\n\n now"},
        {"<size=50>Big</size> &amp; &#8364;&#x1F3B1;&#0; &copy;", "<size=50>Big</size> & €🎱\uFFFD &copy;"},
        {" \n", ""},
    };
    for (const auto& [markdown, shown] : cases) EXPECT_EQ(MarkDownToRichText(markdown), shown) << markdown;
}
