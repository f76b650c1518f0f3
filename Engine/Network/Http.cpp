#include "Engine/Network/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <memory>
#include <new>
#include <utility>
#include <vector>

#include "Engine/Core/Application.h"
#include "Engine/Core/Text.h"
#include "Engine/Network/LocalServers.h"
#include "Engine/Network/Url.h"

namespace Engine {
namespace {

using SteadyClock = std::chrono::steady_clock;
constexpr std::chrono::milliseconds kLongestGap{100};  // between two frames

// One request on its way. The library reads the request from here and writes into the reply.
struct Transfer {
    HttpRequest request;
    Http::Callback callback;
    HttpReply reply;
    std::string statusLine;
    size_t received = 0;             // bytes of headers and body
    SteadyClock::duration waited{};  // for the answer
    const char* fault = nullptr;     // why we ended it ourselves
    char error[CURL_ERROR_SIZE] = "";
    std::unique_ptr<curl_slist, decltype([](curl_slist* lines) { curl_slist_free_all(lines); })> headers;
    std::unique_ptr<CURL, decltype([](CURL* handle) { curl_easy_cleanup(handle); })> handle;
};

struct HttpState {
    CURLM* multi = curl_multi_init();
    std::vector<std::unique_ptr<Transfer>> transfers;
    SteadyClock::time_point lastFrame;
};

// Never destroyed: when the program ends, callbacks may hold what is gone by then.
HttpState& GetHttp() {
    static HttpState& state = *new HttpState;
    return state;
}

// Takes received data, unless it is too much. Exceptions must not pass through the library; returning 0 makes it abort
// the request.
template <void Take(Transfer&, std::string_view)>
size_t Receive(const char* data, size_t, size_t size, Transfer* transfer) {
    const auto giveUp = [&](const char* why) {
        transfer->fault = why;
        transfer->reply.body = {};
        return size_t{0};
    };
    transfer->received += size;
    if (transfer->received > transfer->request.largestReply) return giveUp("The answer is too large");
    try {
        Take(*transfer, {data, size});
    } catch (const std::bad_alloc&) {
        return giveUp("There is no memory left for the answer");
    }
    return size;
}

void TakeBody(Transfer& transfer, std::string_view part) { transfer.reply.body += part; }

void TakeHeader(Transfer& transfer, std::string_view text) {
    const std::string_view line = Text::Trim(text);
    HttpHeaders& headers = transfer.reply.headers;
    if (line.starts_with("HTTP/")) {  // a new answer begins: the one before only led here
        transfer.statusLine = line;
        headers.clear();
        // No redirect from https to http: the request or its reply may hold secrets.
        const char* scheme = nullptr;
        curl_easy_getinfo(transfer.handle.get(), CURLINFO_SCHEME, &scheme);
        if (scheme && Text::EqualNoCase(scheme, "https")) {
            curl_easy_setopt(transfer.handle.get(), CURLOPT_REDIR_PROTOCOLS_STR, "https");
        }
        long status = 0;
        curl_easy_getinfo(transfer.handle.get(), CURLINFO_RESPONSE_CODE, &status);
        constexpr long kSeeOther = 303;  // what was put is taken, and the answer is to be got elsewhere
        if (status == kSeeOther) curl_easy_setopt(transfer.handle.get(), CURLOPT_CUSTOMREQUEST, nullptr);
    } else if (const size_t colon = line.find(':'); colon != line.npos) {
        const std::string value(Text::Trim(line.substr(colon + 1)));
        const auto [header, isNew] = headers.emplace(line.substr(0, colon), value);
        if (!isNew) header->second += ", " + value;
    }
}

// Why a request cannot be sent at all; empty when it can.
std::string FaultOf(const HttpRequest& request) {
    if (!NamesServer(request.url)) return "No server is set for this address";
    const auto breaksLine = [](const std::string& text) { return text.find_first_of({"\r\n\0", 3}) != text.npos; };
    for (const auto& [name, value] : request.headers) {
        if (name.empty() || breaksLine(name) || breaksLine(value)) return "Invalid header";
    }
    return {};
}

void SetUp(Transfer& transfer, const std::string& url) {
    const HttpRequest& request = transfer.request;
    transfer.handle.reset(curl_easy_init());
    const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(transfer.handle.get(), option, value); };
    set(CURLOPT_PRIVATE, &transfer);
    set(CURLOPT_URL, url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 10L);
    set(CURLOPT_TCP_KEEPALIVE, 1L);  // a server that vanished must not be waited for for ever
    set(CURLOPT_QUICK_EXIT, 1L);     // giving up on a name server that does not answer must not wait for it
    // Each secure connection costs a part of a frame, so wait whether one that is being made serves several requests.
    // An open one would tell only with its first answer.
    if (url.starts_with("https:")) set(CURLOPT_PIPEWAIT, 1L);
    // Trusted certificates are looked up one by one in their folder; reading the whole bundle costs two frames.
    if (curl_version_info(CURLVERSION_NOW)->capath) set(CURLOPT_CAINFO, static_cast<char*>(nullptr));
    set(CURLOPT_ACCEPT_ENCODING, "gzip");
    set(CURLOPT_WRITEFUNCTION, Receive<TakeBody>);
    set(CURLOPT_WRITEDATA, &transfer);
    set(CURLOPT_HEADERFUNCTION, Receive<TakeHeader>);
    set(CURLOPT_HEADERDATA, &transfer);
    set(CURLOPT_ERRORBUFFER, transfer.error);

    if (request.method != HttpMethod::Get) {
        set(CURLOPT_POSTFIELDS, request.body.c_str());
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        if (request.method == HttpMethod::Put) {
            set(CURLOPT_CUSTOMREQUEST, "PUT");
            // Or it would be sent on without its body.
            set(CURLOPT_POSTREDIR, long{CURL_REDIR_POST_301 | CURL_REDIR_POST_302});
        }
    }

    const auto addLine = [&](const std::string& line) {
        curl_slist* all = curl_slist_append(transfer.headers.get(), line.c_str());
        transfer.headers.release();
        transfer.headers.reset(all);
    };
    for (const auto& [name, value] : request.headers) addLine(value.empty() ? name + ";" : name + ": " + value);
    // "Accept:" without a value keeps the library from adding that header by itself.
    for (const char* own : {"Accept", "Content-Type", "Expect"}) {
        if (!request.headers.contains(own)) addLine(std::string(own) + ":");
    }
    set(CURLOPT_HTTPHEADER, transfer.headers.get());
}

void Answer(Http::Callback callback, HttpReply reply) {
    NextFrame([callback = std::move(callback), reply = std::move(reply)]() mutable { callback(std::move(reply)); });
}

// Tells the sender how the request ended, and frees the transfer's handle.
void End(Transfer& transfer, CURLcode code) {
    HttpReply& reply = transfer.reply;
    long status = 0;
    curl_easy_getinfo(transfer.handle.get(), CURLINFO_RESPONSE_CODE, &status);
    reply.status = static_cast<int>(status);
    if (code == CURLE_OPERATION_TIMEDOUT) {
        reply.result = HttpResult::ConnectionError;
        reply.error = "Request timeout";
    } else if (code != CURLE_OK) {
        const bool isAnswered = status != 0 && status / 100 != 3;  // who sends us on has not answered yet
        reply.result = isAnswered ? HttpResult::DataError : HttpResult::ConnectionError;
        reply.error = transfer.fault ? transfer.fault : transfer.error[0] ? transfer.error : curl_easy_strerror(code);
    } else if (status >= 400) {
        reply.result = HttpResult::ProtocolError;
        reply.error = transfer.statusLine;
    }
    curl_multi_remove_handle(GetHttp().multi, transfer.handle.get());
    transfer.handle.reset();
    Answer(std::move(transfer.callback), std::move(reply));
}

}  // namespace

bool HeaderNameOrder::operator()(std::string_view a, std::string_view b) const {
    return Text::Lower(a) < Text::Lower(b);
}

void Http::Send(HttpRequest request, Callback callback) {
    std::string fault = FaultOf(request);
    const auto url = ComposeUrl(request.url);
    if (fault.empty() && !url) fault = "Invalid address";
    if (!fault.empty()) {
        return Answer(std::move(callback), {.result = HttpResult::ConnectionError, .error = std::move(fault)});
    }
    if (LocalServers::Take(*url, request, callback)) return;
    HttpState& state = GetHttp();
    const auto& transfer =
        state.transfers.emplace_back(new Transfer{.request = std::move(request), .callback = std::move(callback)});
    SetUp(*transfer, *url);
    curl_multi_add_handle(state.multi, transfer->handle.get());
}

bool Http::IsBusy() { return !GetHttp().transfers.empty(); }

void Http::RunFrame() {
    HttpState& state = GetHttp();
    // Nobody looks for answers during a long frame, so it is not held against them.
    const auto now = SteadyClock::now();
    const auto passed = std::min<SteadyClock::duration>(now - std::exchange(state.lastFrame, now), kLongestGap);
    if (state.transfers.empty()) return;
    int count = 0;
    curl_multi_perform(state.multi, &count);
    while (const CURLMsg* message = curl_multi_info_read(state.multi, &count)) {
        CURL* handle = message->easy_handle;  // the message goes with it
        const CURLcode code = message->data.result;
        End(**std::ranges::find_if(state.transfers, [&](const auto& t) { return t->handle.get() == handle; }), code);
    }
    for (const auto& transfer : state.transfers) {
        if (!transfer->handle) continue;  // it has just ended
        transfer->waited += passed;
        const std::chrono::seconds timeout(transfer->request.timeout);
        if (timeout.count() > 0 && transfer->waited >= timeout) End(*transfer, CURLE_OPERATION_TIMEDOUT);
    }
    std::erase_if(state.transfers, [](const auto& transfer) { return !transfer->handle; });
}

void Http::Reset() {
    HttpState& state = GetHttp();
    for (const auto& transfer : state.transfers) curl_multi_remove_handle(state.multi, transfer->handle.get());
    state.transfers.clear();
}

}  // namespace Engine
