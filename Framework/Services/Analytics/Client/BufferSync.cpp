#include "Framework/Services/Analytics/Client/BufferSync.h"

#include "Engine/Core/Ref.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/Client/HttpAdapter.h"

namespace ZazaVediv::Framework::SDK {

BufferSync::BufferSync(std::string path, const KAConfig& config) : _config(config), _file(std::move(path)) {
    Logger::Of<BufferSync>().Info("Buffer created");
}

void BufferSync::Send(Event event) {
    if (event.p) SDK::Set(*event.p, "o", _isSdkOnline);
    const bool isFirst = _file.IsEmpty();
    _file.Add(event);
    if (isFirst) _first = std::move(event);
    KickQueue();
}

void BufferSync::KickQueue() {
    if (_isInProgress) return;
    if (!_first) _first = _file.ReadFirst();
    if (!_first) return;
    _isInProgress = true;
    HttpAdapter::SendEvent(_config, *_first, [buffer = Engine::Ref(*this)](bool taken) {
        if (buffer) buffer->OnAnswer(taken);
    });
}

void BufferSync::OnAnswer(bool taken) {
    _isInProgress = false;
    _isSdkOnline = taken ? "1" : "0";
    if (taken) {
        _file.RemoveFirst();
        _first.reset();
        KickQueue();
    } else if (_first->p) {
        SDK::Set(*_first->p, "o", _isSdkOnline);
        _file.ChangeFirst(*_first);
    }
}

}  // namespace ZazaVediv::Framework::SDK
