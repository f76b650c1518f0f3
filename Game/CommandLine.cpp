/*
 * Decides from the first argument whether the game starts or the terminal gets an answer. An empty
 * result lets the start go on, after a link has been handed to AppLinks; a number is the exit
 * status, 0 for help and version, 2 for what is not understood.
 */
#include "Game/CommandLine.h"

#include <cstdio>
#include <string_view>

#include "Engine/Network/Url.h"
#include "Engine/Platform/AppLinks.h"
#include "Engine/Platform/Product.h"

namespace ZazaVediv::Plonko {
namespace {

constexpr const char* kHelp = R"(Plonko, a game of one finger.

usage: plonko [LINK]

LINK is a web address that leads into the game. If the game is open already, its window comes to the front.

  --help     shows this
  --version  shows the version
)";

bool IsLink(const std::string& text) {
    const auto link = Engine::ParseUrl(text);
    return link && link->scheme == "https";
}

}  // namespace

std::optional<int> AnswerCommandLine(int argc, char** argv) {
    if (argc < 2) return std::nullopt;
    const std::string argument = argv[1];
    if (argument == "--help" || argument == "-h") {
        std::fputs(kHelp, stdout);
        return 0;
    }
    if (argument == "--version") {
        const Engine::Product& product = Engine::Product::Instance();
        std::printf("%s %s\n", product.name.c_str(), product.version.c_str());
        return 0;
    }
    // A link followed by something else is an error, and the message then names the last argument.
    if (argc == 2 && IsLink(argument)) {
        Engine::AppLinks::Open(argument);
        return std::nullopt;
    }
    std::fprintf(stderr, "plonko: \"%s\" is neither an option nor a link: see plonko --help\n", argv[argc - 1]);
    return 2;
}

}  // namespace ZazaVediv::Plonko
