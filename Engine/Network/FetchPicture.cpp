/*
 * Gets a file by HTTP, has it decoded beside the frames and hands the caller the pixels or an
 * error text. The reply handler starts the decoding and gives its future to TellOnceDone, which
 * looks again each frame through NextFrame instead of blocking.
 */
#include "Engine/Network/FetchPicture.h"

#include <chrono>
#include <future>
#include <memory>
#include <utility>

#include "Engine/Core/Application.h"
#include "Engine/Network/Http.h"

namespace Engine {
namespace {

// 4 MiB, in place of the 512 KiB a request allows by default.
constexpr size_t kLargestFile = 4 << 20;

using TakePicture = Callback<void(std::optional<Pixels>, const std::string&)>;
using Unpacking = std::shared_ptr<std::future<std::optional<Pixels>>>;

std::optional<Pixels> Unpack(const std::string& file) {
    return Pixels::Decode({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
}

void TellOnceDone(const Unpacking& unpacking, const TakePicture& callback) {
    // A deferred task reports `deferred`, not `timeout`, so it goes straight on to get(), which
    // then does the unpacking.
    if (unpacking->wait_for(std::chrono::seconds(0)) == std::future_status::timeout) {
        return NextFrame([=] { TellOnceDone(unpacking, callback); });
    }
    auto picture = unpacking->get();
    const char* error = picture ? "" : "it is no picture";
    callback(std::move(picture), error);
}

}  // namespace

void FetchPicture(const std::string& url, TakePicture callback) {
    const auto unpack = [callback = std::move(callback)](HttpReply reply) {
        if (reply.result != HttpResult::Success) return callback(std::nullopt, reply.error);
        // Where the system refuses a thread, it is done within the frame.
        constexpr auto kBesideIfPossible = std::launch::async | std::launch::deferred;
        // The task owns the moved body, since the reply is gone once this handler returns.
        auto unpacking = std::async(kBesideIfPossible, Unpack, std::move(reply.body));
        TellOnceDone(std::make_shared<std::future<std::optional<Pixels>>>(std::move(unpacking)), callback);
    };
    Http::Send({.url = url, .largestReply = kLargestFile}, unpack);
}

}  // namespace Engine
