#include "Framework/Services/Analytics/Client/BufferAsync.h"

#include <algorithm>
#include <array>

#include "Engine/Core/Ref.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Analytics/Client/HttpAdapter.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework::SDK {
namespace {

bool WasReportedTooOften(const Event& event) {
    constexpr std::array kNames = {"asset_bundle_load", "asset_bundle_download"};
    constexpr std::array kVersions = {"8.2.0", "8.3.0", "8.3.1", "8.3.2"};
    const auto isOneOf = [&](const auto& texts, const char* key) {
        const auto* value = Find(event.d, key);
        return value && std::ranges::find(texts, *value) != texts.end();
    };
    return isOneOf(kNames, "ev") && isOneOf(kVersions, "app_version");
}

}  // namespace

BufferAsync::BufferAsync(std::string path, KAConfig& config) : _config(config), _file(std::move(path)) {}

void BufferAsync::Send(Event event) {
    _isEmpty = false;
    _worker.Do([this, event = std::move(event)] { _file.Add(event); });
    KickQueue();
}

void BufferAsync::KickQueue() {
    _isAskedAgain = _isInProgress;
    if (_isInProgress) return;
    _isInProgress = true;
    if (_first) return SendFirst();
    _worker.Do([this] {
        _worker.Answer([this, first = _file.ReadFirst()] {
            _first = first;
            if (_first) return SendFirst();
            _isInProgress = false;
            _isEmpty = !_isAskedAgain;
            if (_isAskedAgain) KickQueue();
        });
    });
}

void BufferAsync::SendFirst() {
    HttpAdapter::SendEvent(_config, *_first, [buffer = Engine::Ref(*this)](bool taken) {
        if (buffer) buffer->OnAnswer(taken);
    });
}

void BufferAsync::OnAnswer(bool taken) {
    _isInProgress = false;
    _config.isSDKOnline = taken ? "1" : "0";
    if (taken) {
        _first.reset();
        _worker.Do([this] { _file.RemoveFirst(); });
    } else if (_first->p) {
        SDK::Set(*_first->p, "o", _config.isSDKOnline);
    }
    if (taken || _isAskedAgain) KickQueue();
}

void BufferAsync::RemoveIf(std::function<bool(const Event&)> isUnwanted, std::function<void()> then) {
    _worker.Do([=, this] {
        for (const int64_t line : _file.Lines()) {
            const auto event = UnserializeEvent(_file.ReadLine(line));
            if (event && isUnwanted(*event)) _file.Blank(line);
        }
        _worker.Answer(then);
    });
}

BufferAsyncThreadOptimizedWithVarnel4275Fix::BufferAsyncThreadOptimizedWithVarnel4275Fix(std::string path,
                                                                                         KAConfig& config)
    : BufferAsync(std::move(path), config) {
    constexpr const char* kCompleted = "Varnel_4275_cleanup_completed";
    auto& db = ServiceLocator::Instance().GetService<IPersistencyService>();
    if (!db.GetBool(kCompleted)) RemoveIf(WasReportedTooOften, [&db] { db.SetBool(kCompleted, true, true); });
}

}  // namespace ZazaVediv::Framework::SDK
