#include "Engine/Files/FileWithReserve.h"

#include <zlib.h>

#include <array>
#include <cstdio>

#include "Engine/Core/Error.h"
#include "Engine/Files/Files.h"

namespace Engine {
namespace {

// The last line of the file: "sum", a tab and the checksum of all before it.
constexpr std::string_view kSum = "sum\t";
constexpr size_t kSumLine = kSum.size() + 8 + 1;

std::string SumLine(std::string_view content) {
    std::array<char, 9> digits{};
    const uLong sum = crc32_z(0, reinterpret_cast<const Bytef*>(content.data()), content.size());
    std::snprintf(digits.data(), digits.size(), "%08lx", sum);
    return std::string(kSum) + digits.data() + '\n';
}

// The content without its checksum, which has to fit when there is one.
std::string Checked(std::string text) {
    if (text.size() < kSumLine) return text;
    const std::string line = text.substr(text.size() - kSumLine);
    if (!line.starts_with(kSum) || !line.ends_with('\n')) return text;
    text.resize(text.size() - kSumLine);
    if (line != SumLine(text)) throw FormatError("the checksum in its last line does not fit");
    return text;
}

}  // namespace

FileWithReserve::~FileWithReserve() {
    {
        const std::lock_guard lock(_lock);
        _ending = true;
    }
    _changed.notify_one();
    if (_copying.joinable()) _copying.join();
}

bool FileWithReserve::Read(const std::function<void(const std::string&)>& reader) {
    RemoveUnfinished(_path);
    for (const std::string& path : {_path, ReservePath()}) {
        const auto text = ReadFile(path);
        if (!text) continue;
        try {
            reader(Checked(*text));
        } catch (const FormatError& error) {
            SetAside(path, error.what());
            continue;
        }
        if (path != _path) ReplaceFile(_path, *text, Flush::No);
        return true;
    }
    return false;
}

bool FileWithReserve::Write(std::string content) {
    content += SumLine(content);
    if (!ReplaceFile(_path, content, Flush::No)) return false;
    {
        const std::lock_guard lock(_lock);
        _next = std::move(content);
        if (!_copying.joinable()) _copying = std::thread([this] { CopyToReserve(); });
    }
    _changed.notify_one();
    return true;
}

void FileWithReserve::CopyToReserve() {
    std::unique_lock lock(_lock);
    while (true) {
        _changed.wait(lock, [this] { return _next || _ending; });
        if (!_next) return;
        const std::string content = std::move(*_next);
        _next.reset();
        lock.unlock();
        ReplaceFile(ReservePath(), content);
        lock.lock();
    }
}

}  // namespace Engine
