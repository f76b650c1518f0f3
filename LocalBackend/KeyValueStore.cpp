/*
 * Serves a single fixed value under the key "about" and refuses other keys with 404. TellValue
 * checks the sender first, then the key, and only then builds and signs the answer.
 */
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"
#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

using Texts = std::map<std::string, std::string>;

struct Question {
    std::string key;

    FIELDS(Question, key)
};
struct ValueAnswer {
    int64_t responseTimestamp = Now();
    std::string header;
    std::string status = "ok";
    Texts value;

    FIELDS(ValueAnswer, responseTimestamp, header, status, value)
};

// It holds one thing, whatever the namespace: what it is.
std::string TellValue(const Call& call) {
    call.ReadSender();
    if (call.Read<Question>().key != "about") {
        throw Refusal(404, Refusal::NamespaceOrKeyNotFound, "Only \"about\" is kept here");
    }
    // Naming only value leaves the other fields at their defaults, so the time is taken here.
    ValueAnswer answer{.value = {{"name", "local backend"}}};
    // The hash covers the time alone, not the value; where none comes back, the header is empty.
    answer.header = Framework::RestUtils::CreateHeaderHash(Framework::Servers::Get().keyValueStore.secret,
                                                           {std::to_string(answer.responseTimestamp)})
                        .value_or("");
    return Engine::ToJson(answer);
}

}  // namespace

// Values that the studio may change while the game is out.
Endpoints KeyValueStore() {
    static constexpr Endpoint kEndpoints[] = {
        {Engine::HttpMethod::Post, "/get", TellValue},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
