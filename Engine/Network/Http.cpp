#include "Engine/Network/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "Engine/Core/Text.h"
#include "Engine/Loop/Application.h"
#include "Engine/Network/LocalServers.h"
#include "Engine/Network/Url.h"

namespace Engine {
namespace {

// One request on its way. The library reads the request from here and writes into the reply.
struct Transfer {
    HttpRequest request;
    Http::Callback callback;
    HttpReply reply;
    std::string statusLine;
    char error[CURL_ERROR_SIZE] = "";
    std::unique_ptr<curl_slist, decltype([](curl_slist* lines) { curl_slist_free_all(lines); })> headers;
    std::unique_ptr<CURL, decltype([](CURL* handle) { curl_easy_cleanup(handle); })> handle;
};

struct State {
    CURLM* multi = curl_multi_init();
    std::vector<std::unique_ptr<Transfer>> transfers;
};

// Never destroyed: when the program ends, callbacks may hold what is gone by then.
State& GetState() {
    static State& state = *new State;
    return state;
}

size_t TakeBody(const char* data, size_t, size_t size, Transfer* transfer) {
    transfer->reply.body.append(data, size);
    return size;
}

size_t TakeHeader(const char* data, size_t, size_t size, Transfer* transfer) {
    const std::string_view line = Text::Trim({data, size});
    HttpHeaders& headers = transfer->reply.headers;
    if (line.starts_with("HTTP/")) {  // a new answer begins: the one before only led here
        transfer->statusLine = line;
        headers.clear();
    } else if (const size_t colon = line.find(':'); colon != line.npos) {
        const std::string value(Text::Trim(line.substr(colon + 1)));
        const auto [header, isNew] = headers.emplace(line.substr(0, colon), value);
        if (!isNew) header->second += ", " + value;
    }
    return size;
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
    set(CURLOPT_TIMEOUT, static_cast<long>(request.timeout));
    set(CURLOPT_QUICK_EXIT, 1L);  // giving up on a name server that does not answer must not wait for it
    // Trusted certificates are looked up one by one in their folder; reading the whole bundle costs two frames.
    if (curl_version_info(CURLVERSION_NOW)->capath) set(CURLOPT_CAINFO, static_cast<char*>(nullptr));
    set(CURLOPT_ACCEPT_ENCODING, "gzip");
    set(CURLOPT_WRITEFUNCTION, TakeBody);
    set(CURLOPT_WRITEDATA, &transfer);
    set(CURLOPT_HEADERFUNCTION, TakeHeader);
    set(CURLOPT_HEADERDATA, &transfer);
    set(CURLOPT_ERRORBUFFER, transfer.error);

    if (request.method != HttpMethod::Get) {
        set(CURLOPT_POSTFIELDS, request.body.c_str());
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        if (request.method == HttpMethod::Put) {
            set(CURLOPT_CUSTOMREQUEST, "PUT");
            set(CURLOPT_POSTREDIR, CURL_REDIR_POST_ALL);  // or it would be sent on without its body
        }
    }

    const auto addLine = [&](const std::string& line) {
        curl_slist* all = curl_slist_append(transfer.headers.get(), line.c_str());
        transfer.headers.release();
        transfer.headers.reset(all);
    };
    for (const auto& [name, value] : request.headers) addLine(value.empty() ? name + ";" : name + ": " + value);
    // A name without a value takes out what the library would add by itself.
    for (const char* own : {"Accept", "Content-Type", "Expect"}) {
        if (!request.headers.contains(own)) addLine(std::string(own) + ":");
    }
    set(CURLOPT_HTTPHEADER, transfer.headers.get());
}

void Answer(Http::Callback callback, HttpReply reply) {
    if (!callback) return;
    NextFrame([callback = std::move(callback), reply = std::move(reply)]() mutable { callback(std::move(reply)); });
}

void Finish(Transfer& transfer, CURLcode code) {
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
        reply.error = transfer.error[0] ? transfer.error : curl_easy_strerror(code);
    } else if (status >= 400) {
        reply.result = HttpResult::ProtocolError;
        reply.error = transfer.statusLine;
    }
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
    State& state = GetState();
    const auto& transfer =
        state.transfers.emplace_back(new Transfer{.request = std::move(request), .callback = std::move(callback)});
    SetUp(*transfer, *url);
    curl_multi_add_handle(state.multi, transfer->handle.get());
}

void Http::RunFrame() {
    State& state = GetState();
    if (state.transfers.empty()) return;
    int count = 0;
    curl_multi_perform(state.multi, &count);
    while (const CURLMsg* message = curl_multi_info_read(state.multi, &count)) {
        CURL* handle = message->easy_handle;
        const CURLcode code = message->data.result;
        const auto transfer =
            std::ranges::find_if(state.transfers, [&](const auto& t) { return t->handle.get() == handle; });
        curl_multi_remove_handle(state.multi, handle);  // this frees the message
        Finish(**transfer, code);
        state.transfers.erase(transfer);
    }
}

void Http::Reset() {
    State& state = GetState();
    for (const auto& transfer : state.transfers) curl_multi_remove_handle(state.multi, transfer->handle.get());
    state.transfers.clear();
}

}  // namespace Engine
