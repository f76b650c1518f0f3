/*
 * Sends claims to the SDK for checking and brings the answers back to whoever asked. Validate
 * files the two callbacks under the impression's id and then calls the SDK, whose answer arrives
 * later as a JSON message with the same id. A success uses up its callback but leaves the entry
 * for a failure that may follow, while a failure removes the entry. New claims take another path:
 * they are parsed and raised as CreditAvailable, without touching the stored callbacks.
 */
#include "Ads/Engine/Credit.h"

#include <map>
#include <optional>
#include <utility>

#include "Ads/Engine/NativeBridge.h"
#include "Engine/Core/Log.h"
#include "Engine/Records/Json.h"

namespace Tarvo::Ads {
namespace {

using Engine::Log;

struct RewardMsg {
    std::string impressionId;
    // Stays empty when the message has no reward, and the success callback then gets nullptr.
    std::optional<Reward> reward;
    FIELDS(RewardMsg, impressionId, reward)
};
struct RewardErrorMsg {
    std::string impressionId, errorCode, errorMsg;
    FIELDS(RewardErrorMsg, impressionId, errorCode, errorMsg)
};

struct Waiting {
    Credit::Success success;
    Credit::Failure failure;
};
// The callbacks by impression id. After a success the entry remains, with an empty success
// callback, until a failure arrives or Validate replaces it.
std::map<std::string, Waiting> processingCredits;

// As the log calls them.
constexpr const char* kOffer = "RaiseEventForNativeMessage";
constexpr const char* kResult = "RaiseEventWithParameterForNativeMessage";

// Catches any standard exception, so a malformed message ends as a log line and an empty result.
// The method name serves the log alone.
template <class Message>
std::optional<Message> Parse(const std::string& text, std::string_view method) {
    try {
        return Engine::FromJson<Message>(text);
    } catch (const std::exception& error) {
        Log::Error("QADE: method={0} msg=Failed to parse credit, ex={1}", method, error.what());
        return std::nullopt;
    }
}

}  // namespace

Engine::Event<const Credit&> Credit::CreditAvailable;

void Credit::Validate(Success success, Failure failure) const {
    // An answer is matched by its id, so a claim without one is not sent, and neither callback is
    // called.
    if (impressionId.empty()) return Log::Error("QADE: method=Validate msg=impressionId is null or empty");
    // Stored before the SDK is called, so that an answer arriving during the call already finds
    // its callbacks.
    processingCredits[impressionId] = {std::move(success), std::move(failure)};
    NativeBridge::CallStatic("validateCredit", {impressionId});
}

void Credit::NotifyGranted() const {
    Log::Plain("QADE: method=NotifyGranted msg=impressionId={0}", impressionId);
    NativeBridge::CallStatic("notifyCreditProcessed", {impressionId});
}

void Credit::OnCreditAvailable(const std::string& text) {
    const auto credit = Parse<Credit>(text, kOffer);
    if (!credit) return;
    Log::Plain("QADE: method={0}, msg=msgType=CreditAvailable impressionId={1}{2}", kOffer, credit->impressionId,
               CreditAvailable.HasListeners() ? "" : " Credit.CreditAvailable is null");
    // The claim lives only until this function returns. A listener that wants to validate it later
    // must keep a copy.
    CreditAvailable.Raise(*credit);
}

void Credit::OnValidationSuccess(const std::string& text) {
    const auto message = Parse<RewardMsg>(text, kResult);
    if (!message) return;
    if (message->impressionId.empty()) return Log::Plain("QADE: method={0} msg=impressionId is null", kResult);
    const auto found = processingCredits.find(message->impressionId);
    // The success callback is also empty when this impression has already had its success, so a
    // repeated message is logged and goes no further.
    if (found == processingCredits.end() || !found->second.success) {
        return Log::Plain("QADE: method={0} msg=Credit or Credit.ValidationSuccess is null with ImpressionId={1}",
                          kResult, message->impressionId);
    }
    Log::Plain("QADE: method={0} msg=Invoking credit.ValidationSuccess with impressionId({1})", kResult,
               message->impressionId);
    // A failure may still follow, and is heard.
    const Success success = std::exchange(found->second.success, nullptr);
    // The callback was taken out of the map first, so it may call Validate for the same impression
    // without spoiling the new entry. The reward it gets points into the local message and must be
    // copied to outlast the call.
    success(message->reward ? &*message->reward : nullptr);
}

void Credit::OnValidationFailure(const std::string& text) {
    const auto message = Parse<RewardErrorMsg>(text, kResult);
    if (!message) return;
    if (message->impressionId.empty()) {
        return Log::Error("QADE: method={0} msg=RewardError.impressionId is empty, RewardError=({1})", kResult, text);
    }
    Log::Error("QADE: method={0} msg=credit validation fails, impressionId={1}, errorCode={2} errorMessage={3}",
               kResult, message->impressionId, message->errorCode, message->errorMsg);
    const auto found = processingCredits.find(message->impressionId);
    if (found == processingCredits.end()) {
        return Log::Error("QADE: method={0} msg=CreditValidationFailure: credit is null, impressionId={1}", kResult,
                          message->impressionId);
    }
    // Taken out and erased before the call, for otherwise a callback that validates the same
    // impression again would have its new entry erased.
    const Failure failure = std::move(found->second.failure);
    processingCredits.erase(found);
    failure(message->errorCode, message->errorMsg);
}

}  // namespace Tarvo::Ads
