#include "Framework/Core/EventDispatcher.h"

#include <gtest/gtest.h>

using namespace ZazaVediv::Framework;

TEST(EventDispatcher, CallsTheNewestListenerFirst) {
    std::string heard;
    const auto listen = [&](const char* name, bool once = false) {
        return EventDispatcher::AddEventListener(
            "score",
            [&, name](const std::string& type, EventPayload& payload) {
                heard += name + type + *payload[0].second.As<std::string>() + " ";
                payload[0].second = name;
            },
            once);
    };
    const std::string a = listen("a");
    listen("b", true);
    listen("c");
    EventDispatcher::DispatchEvent("score", {{"by", "me"}});
    EXPECT_EQ(heard, "cscoreme bscorec ascoreb ");
    EventDispatcher::RemoveEventListener("score", a);
    EventDispatcher::RemoveEventListener("score", "unknown");
    heard.clear();
    EventDispatcher::DispatchEvent("score", {{"by", "me"}});
    EventDispatcher::DispatchEvent("other", {});
    EXPECT_EQ(heard, "cscoreme ");
    EXPECT_EQ(EventDispatcher::EventListenerCountByType("score"), 1);
    EXPECT_EQ(EventDispatcher::AddEventListener("", [](const std::string&, EventPayload&) {}), "");
    EXPECT_EQ(EventDispatcher::AddEventListener("score", nullptr), "");
}
