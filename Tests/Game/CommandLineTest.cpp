/*
 * Feeds argument lists to AnswerCommandLine and checks both its answer and the link it leaves in
 * AppLinks. One https link or no argument at all lets the game start; everything else yields a
 * status.
 */
#include "Game/CommandLine.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "Engine/Platform/AppLinks.h"

using namespace ZazaVediv::Plonko;

TEST(CommandLineTest, OnlyALinkOrNothingStartsTheGame) {
    // An empty optional means that the game goes on to start, which is different from a status of
    // 0.
    constexpr std::optional<int> kStart, kAnswered = 0, kWrong = 2;
    const struct {
        std::vector<std::string> arguments;
        std::optional<int> status;
        std::string link;
    } cases[] = {
        {{}, kStart, ""},
        {{"https://shop.example/store-open/1?qt=5"}, kStart, "https://shop.example/store-open/1?qt=5"},
        {{"--help"}, kAnswered, ""},
        {{"--version"}, kAnswered, ""},
        {{"--fullscreen"}, kWrong, ""},
        {{"http://shop.example/"}, kWrong, ""},
        {{"stage12"}, kWrong, ""},
        {{""}, kWrong, ""},
        {{"https://shop.example/", "--mute"}, kWrong, ""},
    };
    for (auto each : cases) {
        std::vector<char*> words{const_cast<char*>("plonko")};
        for (std::string& argument : each.arguments) words.push_back(argument.data());
        // The link is global, so one left by an earlier case could hide a missing one.
        Engine::AppLinks::launched.clear();
        EXPECT_EQ(AnswerCommandLine(static_cast<int>(words.size()), words.data()), each.status);
        EXPECT_EQ(Engine::AppLinks::launched, each.link);
    }
}
