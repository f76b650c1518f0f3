// Serves the local backend on a port and prints what arrives, so that one sees what a device sends.

#include <chrono>
#include <iostream>
#include <thread>

#include "Engine/Core/Text.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/Logging/Secrets.h"
#include "Framework/Core/Network/Servers.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/AnswerHelp.h"
#include "Tests/Support/FakeBackend.h"

using namespace ZazaVediv::Framework;

namespace {

constexpr const char* kUsage = R"(backend [PORT]
  Plays the servers of the game on this port, 8180 unless another is given, and prints what arrives. It begins with
  the settings that send a game there: they go into ~/.config/plonko/settings.json, and for game_drive into
  settings.json in the folder given as --data.
)";

// Lets SettingsFor read the servers as a map by name: they are turned into JSON and back, so that
// one loop reaches each of them without naming any.
struct Address {
    std::string address;
    FIELDS(Address, address)
};

// The settings with which a game asks here.
std::string SettingsFor(const std::string& url) {
    auto servers = Engine::FromJson<Engine::OrderedMap<Address>>(Engine::ToJson(Servers::Get()));
    for (auto& [name, server] : servers) {
        // Swaps just the origin of the local backend for the given URL and keeps the path behind
        // it. The names stay as they are, so a game finds each server under the key it knows.
        server.address = Engine::Text::Replace(server.address, ZazaVediv::LocalBackend::kOrigin, url);
    }
    return R"({"servers":)" + Engine::ToJson(servers) + "}";
}

// Header values with a secret name become "***", and the body goes through WithoutSecrets, so keep
// both when the format changes. The closing std::endl flushes, so that a request shows at once
// even when the output goes into a pipe.
void Print(const FakeBackend::Request& request) {
    std::cout << request.method << " " << request.target << "\n";
    for (const auto& [name, value] : request.headers) {
        std::cout << "  " << name << ": " << (IsSecretName(name) ? "***" : value) << "\n";
    }
    std::cout << (request.body.empty() ? "" : "  " + WithoutSecrets(request.body) + "\n") << std::endl;
}

}  // namespace

int main(int argc, char** argv) {
    AnswerHelp(argc, argv, kUsage);
    const auto port = argc > 1 ? Engine::Text::ToInteger(argv[1]) : 8180;
    // ToInteger gives nothing for text that is no number, so !port has to be asked before *port is
    // read. 0 is refused as well, since the system would then choose a port itself.
    if (argc > 2 || !port || *port < 1 || *port > 65535) {
        std::cerr << kUsage;
        return 2;
    }
    try {
        FakeBackend backend(static_cast<int>(*port));
        std::cout << "A game asks here when the file settings.json in its configuration folder says\n"
                  << SettingsFor(backend.Url()) << "\n"
                  << std::endl;
        // Ends only by an exception or from outside. Requests gather in the backend between two
        // looks, and the short sleep keeps the loop from using up a processor.
        while (true) {
            for (const auto& request : backend.TakeRequests()) Print(request);
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        }
    } catch (const std::exception& error) {
        std::cerr << "Cannot serve on port " << *port << ": " << error.what() << "\n";
        return 1;
    }
}
