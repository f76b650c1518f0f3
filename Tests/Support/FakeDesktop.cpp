/*
 * Plays both the message bus and the notification service on a Unix socket, with sd-bus in its
 * server role. The constructor puts the address into the environment, so it has to run before the
 * program connects. There is no thread here: RunFrames alternates between a frame of the program
 * and the calls that have arrived, and Take answers those and writes what was shown or closed into
 * told.
 */
#include "Tests/Support/FakeDesktop.h"

#include <sys/socket.h>
#include <sys/un.h>
#include <systemd/sd-bus.h>
#include <unistd.h>

#include <cstdlib>
#include <cstring>
#include <stdexcept>
#include <string_view>

#include "Engine/Loop/Loop.h"

static constexpr const char* kName = "org.freedesktop.Notifications";
static constexpr const char* kPath = "/org/freedesktop/Notifications";

FakeDesktop::FakeDesktop() {
    const std::string path = _folder / "bus";
    sockaddr_un address{.sun_family = AF_UNIX};
    // One byte stays free, as copy adds no final zero; the initializer has already put one there.
    path.copy(address.sun_path, sizeof address.sun_path - 1);
    // Nonblocking, so that accept4 in RunFrames returns at once while nobody has connected.
    _listener = socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (bind(_listener, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0 ||
        listen(_listener, 1) != 0) {
        throw std::runtime_error(std::strerror(errno));
    }
    setenv("DBUS_SESSION_BUS_ADDRESS", ("unix:path=" + path).c_str(), 1);
}

FakeDesktop::~FakeDesktop() {
    sd_bus_flush_close_unref(_bus);
    close(_listener);
}

int FakeDesktop::Take(sd_bus_message* call, void* self) {
    FakeDesktop& desktop = *static_cast<FakeDesktop*>(self);
    if (!sd_bus_message_is_method_call(call, nullptr, nullptr)) return 0;
    const std::string_view member = sd_bus_message_get_member(call);
    const std::string_view to = sd_bus_message_get_destination(call);
    // Anything not meant for the notification service is meant for the bus itself. Hello must
    // return the client's unique name before the client can go on.
    if (to != kName) return sd_bus_reply_method_return(call, "s", member == "Hello" ? ":1.1" : "");
    if (desktop.refuses) return sd_bus_reply_method_errorf(call, SD_BUS_ERROR_SERVICE_UNKNOWN, "nobody is there");
    if (member == "Notify") {
        const char *program = nullptr, *icon = nullptr, *title = nullptr, *text = nullptr;
        uint32_t replaced = 0;
        // The arguments have to be taken in the order in which they were sent: five plain values,
        // the list of actions, then the hints, of which only the names are kept.
        sd_bus_message_read(call, "susss", &program, &replaced, &icon, &title, &text);
        std::string hints;
        sd_bus_message_skip(call, "as");
        sd_bus_message_enter_container(call, SD_BUS_TYPE_ARRAY, "{sv}");
        while (sd_bus_message_enter_container(call, SD_BUS_TYPE_DICT_ENTRY, "sv") > 0) {
            const char* hint = nullptr;
            sd_bus_message_read(call, "s", &hint);
            sd_bus_message_skip(call, "v");
            sd_bus_message_exit_container(call);
            hints += std::string(" ") + hint;
        }
        desktop.told.push_back("show " + std::to_string(replaced) + " " + title + ": " + text + hints);
        // A replacement keeps its number and new messages count up from 1. Two new ones get 1 and
        // 2, and replacing 1 returns 1 again.
        return sd_bus_reply_method_return(call, "u", replaced ? replaced : ++desktop._lastNumber);
    }
    if (member == "CloseNotification") {
        uint32_t number = 0;
        sd_bus_message_read(call, "u", &number);
        desktop.told.push_back("close " + std::to_string(number));
        return sd_bus_reply_method_return(call, "");
    }
    // Any other method gets four strings, the shape of an answer to GetServerInformation.
    return sd_bus_reply_method_return(call, "ssss", "fake", "test", "1", "1.2");
}

// Needs a client that connected during an earlier RunFrames, since _bus is null until then.
void FakeDesktop::Click(unsigned number) {
    sd_bus_message* signal = nullptr;
    sd_bus_message_new_signal(_bus, &signal, kPath, kName, "ActionInvoked");
    sd_bus_message_append(signal, "us", number, "default");
    // A real bus would fill in the sender. Without it, a client that listens for signals from this
    // name would not recognise this one.
    sd_bus_message_set_sender(signal, kName);
    sd_bus_send(_bus, signal, nullptr);
    sd_bus_message_unref(signal);
}

void FakeDesktop::RunFrames(int frames) {
    for (int i = 0; i < frames; ++i) {
        Engine::Loop::RunFrame(false);
        if (!_bus) {
            // One client is served for the object's whole life; once _bus is set, nobody else is
            // accepted.
            const int client = accept4(_listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
            if (client < 0) continue;
            sd_bus_new(&_bus);
            sd_bus_set_fd(_bus, client, client);
            sd_bus_set_server(_bus, 1, {});
            sd_bus_add_filter(
                _bus, nullptr, [](sd_bus_message* call, void* self, sd_bus_error*) { return Take(call, self); }, this);
            sd_bus_start(_bus);
        }
        // Goes on until nothing is left to do, so that calls already received are answered before
        // the next frame.
        while (sd_bus_process(_bus, nullptr) > 0) {}
    }
}
