/*
 * Sends messages to the desktop and keeps the number that the server gives each, by which it can
 * later replace or close them and tell their clicks from those of other programs. Show() and
 * AskWhetherThere() open the bus when needed and do not wait for replies; these and the signals
 * reach the callbacks from sd_bus_process() in RunFrame(). Disconnect() drops the bus and the
 * numbers, after which the next call connects anew.
 */
#include "Engine/Platform/NotificationServer.h"

#include <systemd/sd-bus.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <map>
#include <utility>
#include <vector>

#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Notifications.h"
#include "Engine/Platform/Product.h"

// Speaks the notification protocol that all desktops share, "org.freedesktop.Notifications".

namespace Engine {
namespace {

constexpr const char* kServer = "org.freedesktop.Notifications";  // its interface, too
constexpr const char* kPath = "/org/freedesktop/Notifications";

sd_bus* bus = nullptr;
std::vector<std::function<void(bool)>> askers;
std::map<int, uint32_t> shown;  // the server's numbers of our messages, by id; 0 while it has not told one

void Answer(bool isThere) {
    // The list is emptied first, so an asker that asks again from inside its callback joins a new
    // one. One reply serves all who wait: after two questions the first reply answers both, and
    // the second finds nobody.
    for (const auto& asker : std::exchange(askers, {})) asker(isThere);
}

int OnServerTold(sd_bus_message* reply, void*, sd_bus_error*) {
    Answer(!sd_bus_message_is_method_error(reply, nullptr));
    return 0;
}

int OnShown(sd_bus_message* reply, void* number, sd_bus_error*) {
    if (const sd_bus_error* error = sd_bus_message_get_error(reply)) {
        Log::Warning("The desktop does not show a message: {0}.", error->message ? error->message : error->name);
    } else {
        sd_bus_message_read(reply, "u", number);
    }
    return 0;
}

int OnClicked(sd_bus_message* signal, void*, sd_bus_error*) {
    uint32_t number = 0;
    sd_bus_message_read(signal, "u", &number);
    // The signal comes for the messages of other programs as well. 0 is ruled out since it stands
    // in `shown` for messages without a number, and is also what a failed read leaves.
    const bool isOurs = std::ranges::any_of(shown, [&](const auto& each) { return each.second == number; });
    if (isOurs && number != 0) NotificationServer::onClick();
    return 0;
}

bool Connect() {
    if (bus) return true;
    const int result = sd_bus_open_user(&bus);
    if (result >= 0) {
        sd_bus_match_signal_async(bus, nullptr, kServer, kPath, kServer, "ActionInvoked", OnClicked, nullptr, nullptr);
        return true;
    }
    Log::Plain("There is no session bus, so the desktop shows no messages: {0}.", std::strerror(-result));
    return false;
}

// Escapes the letters that would be read as markup.
std::string Escaped(std::string text) {
    // The ampersand goes first: otherwise "<" would become "&lt;" and then "&amp;lt;".
    for (const auto& [letter, name] : {std::pair{"&", "&amp;"}, {"<", "&lt;"}, {">", "&gt;"}}) {
        text = Text::Replace(text, letter, name);
    }
    return text;
}

std::string AddressOf(const std::string& icon) {
    const auto path = Assets::Find("Sprites/" + icon + ".svg");
    if (!path) return {};
    return "file://" + Text::Replace(Text::UrlEscaped(std::filesystem::absolute(*path).string()), "%2F", "/");
}

}  // namespace

std::function<void()> NotificationServer::onClick = Desktop::ShowWindow;

void NotificationServer::AskWhetherThere(std::function<void(bool)> onAnswer) {
    askers.push_back(std::move(onAnswer));
    const bool isAsked = Connect() && sd_bus_call_method_async(bus, nullptr, kServer, kPath, kServer,
                                                               "GetServerInformation", OnServerTold, nullptr, "") >= 0;
    if (!isAsked) Answer(false);
}

void NotificationServer::Show(const Notification& notification) {
    if (!Connect()) return;
    const std::string& program = Product::Instance().name;
    // A new entry starts with 0, which asks the server for a new message rather than a
    // replacement. The reference stays good for OnShown, because a map does not move its values
    // and entries go only in Disconnect(), once the bus is closed.
    uint32_t& number = shown[notification.id];
    const std::string icon = AddressOf(notification.icon), smallIcon = AddressOf(notification.smallIcon);
    const auto sound = notification.sound.empty() ? std::nullopt : Assets::Find("Sounds/" + notification.sound);

    sd_bus_message* call = nullptr;
    if (sd_bus_message_new_method_call(bus, &call, kServer, kPath, kServer, "Notify") < 0) return;
    // What a click does is called "default", and a server may show the program's name for it.
    constexpr int kActionTexts = 2, kUsualTime = -1;
    // The title goes unescaped, as the protocol allows markup in the body alone. The array of
    // actions is passed as its length and then its texts, a key and its label.
    sd_bus_message_append(call, "susssas", program.c_str(), number, (smallIcon.empty() ? icon : smallIcon).c_str(),
                          notification.title.c_str(), Escaped(notification.text).c_str(), kActionTexts, "default",
                          program.c_str());
    sd_bus_message_open_container(call, SD_BUS_TYPE_ARRAY, "{sv}");
    if (!smallIcon.empty() && !icon.empty()) sd_bus_message_append(call, "{sv}", "image-path", "s", icon.c_str());
    if (sound) {
        const std::string file = std::filesystem::absolute(*sound).string();
        sd_bus_message_append(call, "{sv}", "sound-file", "s", file.c_str());
    }
    // The first showing still sounds, and so does one after TakeBackAll(), which sets the number
    // back to 0.
    if (notification.alertsOnce && number != 0) sd_bus_message_append(call, "{sv}", "suppress-sound", "b", 1);
    sd_bus_message_close_container(call);
    sd_bus_message_append(call, "i", kUsualTime);
    sd_bus_call_async(bus, nullptr, call, OnShown, &number, 0);
    sd_bus_message_unref(call);
}

void NotificationServer::TakeBackAll() {
    for (auto& [id, number] : shown) {
        if (number == 0) continue;
        // With the number back at 0 the message is not closed twice, and the next Show() of its id
        // starts a new one.
        sd_bus_call_method_async(bus, nullptr, kServer, kPath, kServer, "CloseNotification", nullptr, nullptr, "u",
                                 std::exchange(number, 0));
        sd_bus_flush(bus);  // the program may be about to end
    }
}

void NotificationServer::RunFrame() {
    int result = 0;
    while (bus && (result = sd_bus_process(bus, nullptr)) > 0) {}
    if (result < 0) Disconnect();
}

void NotificationServer::Disconnect() {
    bus = sd_bus_close_unref(bus);
    shown.clear();
    // No reply can come any more, so whoever still waits is told false.
    Answer(false);
}

}  // namespace Engine
