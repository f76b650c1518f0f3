/*
 * Adds and removes a thousand log listeners while a second thread keeps writing, so that a clash
 * between the two can show.
 */
#include "Engine/Core/Log.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

using Engine::Log;

TEST(LogTest, ListenersComeAndGoWhileOthersWrite) {
    std::atomic<bool> isEnding = false;
    std::thread writer([&] {
        while (!isEnding) Log::Plain("entry");
    });
    for (int i = 0; i < 1000; ++i) {
        // Made before the listener and so freed after it, since the callback writes to it.
        const auto heard = std::make_unique<std::atomic<bool>>(false);
        const Log::Listener listener([&](const Log::Entry& entry) { *heard = entry.text == "entry"; });
        while (!*heard) std::this_thread::yield();
    }
    isEnding = true;
    writer.join();
}
