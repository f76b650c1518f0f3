#include <map>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Localisation/Terms.h"
#include "Engine/Platform/Desktop.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"
#include "Framework/Services/Compliance/Translator.h"
#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

using enum Engine::HttpMethod;
using Framework::RestUtils;
using Framework::Servers;

// The player's record at the server, as far as there is one: who reported last.
struct UserData {
    std::string appId;
    std::string appVersion;
    std::string language;
    std::string platform;
    std::string sdkVersion;
    std::string userId;
    std::string policyAcceptedTime;

    FIELDS(UserData, appId, appVersion, language, platform, sdkVersion, userId, policyAcceptedTime)
};
struct UserDataReply {
    int64_t responseTimestamp = 0;
    std::optional<std::string> header;
    std::string status = "ok";
    UserData userdata;

    FIELDS(UserDataReply, responseTimestamp, header, status, userdata)
};

// Requests and replies are proved alike.
std::optional<std::string> Prove(const UserData& user, int64_t timestamp) {
    return RestUtils::CreateHeaderHash(Servers::Get().compliance.secret,
                                       {user.appId, user.appVersion, user.language, user.platform,
                                        std::to_string(timestamp), user.sdkVersion, user.userId});
}

UserData ReadProved(const Call& call) {
    const auto sender = call.ReadSender();
    auto user = call.Read<UserData>();
    if (sender.header != Prove(user, sender.requestTimestamp)) {
        throw Refusal(401, Refusal::InvalidRequest, "The header does not prove the request");
    }
    return user;
}

std::string TakeReport(const Call& call) {
    UserDataReply reply{.responseTimestamp = Now(), .userdata = ReadProved(call)};
    // Nothing is remembered here, but the game asks for it right after the player has accepted the terms.
    reply.userdata.policyAcceptedTime = Engine::DateTime::UtcNow().Format("yyyy-MM-ddTHH:mm:ssZ");
    reply.header = Prove(reply.userdata, reply.responseTimestamp);
    return Engine::ToJson(reply);
}

// Nobody sends emails here. What the player would be sent opens on his desktop, and tells where his data is.
std::string SendPlayersData(const Call& call) {
    using namespace Engine::Text;
    const std::string reply = TakeReport(call), folder = Engine::Folders::Data(), file = folder + "/your-data.html";
    std::string page = Engine::Assets::Read(Framework::Translator::PageFile("YourData"));
    page = Format(page, Replace(Replace(folder, "&", "&amp;"), "<", "&lt;"));
    // Far from the other pages it has to bring its looks along.
    const std::string style = "<style>\n" + Engine::Assets::Read("Privacy/Pages/Style.css") + "</style>";
    page = Replace(page, R"(<link rel="stylesheet" href="../Style.css">)", style);
    if (!Engine::ReplaceFile(file, page)) {
        throw Refusal(500, Refusal::InvalidRequest, "The player's data cannot be shown");
    }
    Engine::Desktop::OpenFile(file);
    return reply;
}

// When the pages in Assets/Privacy last changed, in seconds since 1970. Who accepted older ones is shown the new ones
// at his next start.
constexpr const char* kLegalVersion = "1798120800";

std::string TellLegalVersion(const Call& call) {
    ReadProved(call);
    const std::string version = kLegalVersion;
    const auto header = RestUtils::CreateHeaderHash(Servers::Get().compliance.secret, {version});
    return Engine::ToJson(
        std::map<std::string, std::string>{{"status", "ok"}, {"version", version}, {"header", header.value_or("")}});
}

// The texts of the game's own dialogs, which a studio may replace in time.
struct TextQuestion {
    std::string textKey;

    FIELDS(TextQuestion, textKey)
};

Engine::Terms PhrasesFor(const UserData& user) {
    const std::string file = "Privacy/Phrases/" + user.language + ".txt";
    return Engine::ReadTerms(Engine::Assets::Find(file) ? file : "Privacy/Phrases/English.txt");
}

std::string TellText(const Call& call) {
    const UserData user = ReadProved(call);
    const auto key = call.Read<TextQuestion>().textKey;
    const Engine::Terms phrases = PhrasesFor(user);
    const auto found = phrases.find(key);
    if (found == phrases.end()) throw Refusal(404, Refusal::NotFound, "There is no text " + key);
    const std::string time = std::to_string(Now());
    const auto header =
        RestUtils::CreateHeaderHash(Servers::Get().compliance.secret, {user.language, key, found->second, time});
    return Engine::ToJson(std::map<std::string, std::string>{{"status", "ok"},
                                                             {"responseTimestamp", time},
                                                             {"header", header.value_or("")},
                                                             {"language", user.language},
                                                             {"textKey", key},
                                                             {"textValue", found->second}});
}

std::string TellAllTexts(const Call& call) {
    const UserData user = ReadProved(call);
    const Engine::Terms phrases = PhrasesFor(user);
    std::map<std::string, std::string> texts(phrases.begin(), phrases.end());
    texts["language"] = user.language;
    return Engine::ToJson(
        std::map<std::string, std::map<std::string, std::string>>{{"languageText", std::move(texts)}});
}

}  // namespace

// What players agreed to and what they want to know or have deleted.
Endpoints Compliance() {
    static constexpr Endpoint kEndpoints[] = {
        {Post, "/accept", TakeReport},
        {Post, "/consent/accept", TakeReport},
        {Post, "/consent/deny", TakeReport},
        {Post, "/ccpa/accept", TakeReport},
        {Post, "/ccpa/deny", TakeReport},
        {Post, "/ccpa/adjust/delete", TakeReport},
        {Post, "/personal-data/show", SendPlayersData},
        {Post, "/personal-data/verify-email", TakeReport},
        {Post, "/personal-data/delete", TakeReport},
        {Post, "/get-user-data", TakeReport},
        {Post, "/age-gate-data", TakeReport},
        {Post, "/legal/amended", TellLegalVersion},
        {Post, "/get-text", TellText},
        {Post, "/get-language-content", TellAllTexts},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
