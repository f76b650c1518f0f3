/*
 * Answers the requests of an A/B test client from a fixed table of endpoints. Registering assigns
 * the sender to variant "a" or "b"; the other two requests first check that the path names the one
 * known test. Nothing is stored: the variant follows from the user id, and a reported status is
 * only sent back.
 */
#include "Engine/Core/Text.h"
#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

using enum Engine::HttpMethod;
using Texts = std::map<std::string, std::string>;

// The one test that runs. Both halves of the players get the same game: what still differs between them is chance.
constexpr const char* kTest = "same-for-all";

// Assign sets only variantKey; the other fields go out with these defaults, variantData empty.
struct Assignment {
    std::string status = "ok";
    std::string testKey = kTest;
    std::string variantKey;
    Texts variantData;
    std::string testStatus = "PUBLISHED";
    std::string testInstanceStatus = "ASSIGNED";
    std::string testSlug = kTest;

    FIELDS(Assignment, status, testKey, variantKey, variantData, testStatus, testInstanceStatus, testSlug)
};

struct StatusReport {
    std::string testInstanceStatus;

    FIELDS(StatusReport, testInstanceStatus)
};

std::string Assign(const Call& call) {
    // Compares text, not numbers: a hex digest that begins with 0 to 7 sorts before "8", one with
    // 8 to f does not. The same user always gets the same variant.
    const bool isFirstHalf = Framework::CryptoExtensions::ToMD5(call.ReadSender().userId) < "8";
    return Engine::ToJson(Assignment{.variantKey = isFirstHalf ? "a" : "b"});
}

// The path begins with "/test/KEY".
void CheckTest(const Call& call) {
    // The path begins with a slash, so part 0 is empty, part 1 is "test" and part 2 the key.
    const std::string key = Engine::Text::Split(call.path, '/')[2];
    if (key != kTest) throw Refusal(404, Refusal::NotFound, "There is no test " + key);
}

std::string TakeStatus(const Call& call) {
    CheckTest(call);
    call.ReadSender();
    return Engine::ToJson(Texts{
        {"status", "ok"}, {"testKey", kTest}, {"testInstanceStatus", call.Read<StatusReport>().testInstanceStatus}});
}

std::string TellStatus(const Call& call) {
    CheckTest(call);
    return Engine::ToJson(Texts{{"status", "ok"}, {"testStatus", "PUBLISHED"}});
}

}  // namespace

// Who plays which variant of the game.
Endpoints ABTests() {
    static constexpr Endpoint kEndpoints[] = {
        {Post, "/register", Assign},
        {Post, "/test/*/notify-status", TakeStatus},
        {Get, "/test/*", TellStatus},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
