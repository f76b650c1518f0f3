#include "Framework/Services/Analytics/Client/DictionaryFile.h"

#include <algorithm>
#include <filesystem>

#include "Engine/Core/Text.h"
#include "Engine/Files/Files.h"
#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "Framework/Core/Cryptography/RijndaelConverter.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/Client/ClientFiles.h"

namespace ZazaVediv::Framework::SDK {
namespace {

std::string Digest(const std::string& text) { return Engine::Text::Upper(CryptoExtensions::ToMD5(text)); }

std::vector<std::string> LinesOf(const std::string& content) {
    std::vector<std::string> lines = Engine::Text::Split(content, '\n');
    std::erase(lines, "");
    for (std::string& line : lines) line = ClientFiles::Cipher().Decrypt(line);
    return lines;
}

}  // namespace

DictionaryFile::DictionaryFile(std::string path)
    : _path(std::move(path)), _salt(Digest(std::filesystem::path(_path).filename())) {
    Engine::RemoveUnfinished(_path);
    try {
        if (Load()) return;
    } catch (const std::exception& exception) {
        Log().Error("[Analytics] Error reading analytics '" + _path + "' file. First launch?", exception);
    }
    Log().Info("[Analytics] Loading file " + _path + " failed.");
    _data.clear();
    _signature.clear();
}

bool DictionaryFile::Load() {
    const auto content = Engine::ReadFile(_path), signature = Engine::ReadFile(SignaturePath());
    if (!content || !signature) {
        const bool isFirstStart = !content && !signature;
        Log().Log(isFirstStart ? LogLevel::Info : LogLevel::Warn, "[Analytics] Dictionary file cannot be opened: {0}",
                  _path);
        return false;
    }
    std::string signedText;
    for (const std::string& line : LinesOf(*content)) {
        _data = Engine::FromJson<Engine::OrderedMap<std::string>>(line);
        signedText += line;
    }
    _signature = SignatureOf(signedText);
    if (std::ranges::count(LinesOf(*signature), _signature) == 0) return false;
    Log().Info("[Analytics] Successfully restored analytics file '{0}'.", _path);
    return true;
}

std::string DictionaryFile::SignatureOf(const std::string& text) const { return Digest(_salt + text + _salt); }

// The signature goes first and names the content before as well: whenever the program is ended, the two files fit.
void DictionaryFile::Write() {
    const RijndaelConverter& cipher = ClientFiles::Cipher();
    const std::string text = Engine::ToJson(_data);
    const std::string before = std::exchange(_signature, SignatureOf(text));
    const std::string signatures =
        cipher.Encrypt(_signature) + "\n" + (before.empty() ? "" : cipher.Encrypt(before) + "\n");
    if (!Engine::ReplaceFile(SignaturePath(), signatures, Engine::Flush::No) ||
        !Engine::ReplaceFile(_path, cipher.Encrypt(text) + "\n", Engine::Flush::No)) {
        _signature = before;
        Log().Fatal("[Analytics] Error writing to file '{0}'", _path);
    }
}

const std::string* DictionaryFile::Find(const std::string& key) const {
    const auto row = std::ranges::find(_data, key, [](const auto& each) { return each.first; });
    return row == _data.end() ? nullptr : &row->second;
}

int64_t DictionaryFile::GetLong(const std::string& key) const {
    const std::string* text = Find(key);
    return text ? Engine::Text::ToInteger(*text).value_or(0) : 0;
}

void DictionaryFile::Set(const std::string& key, std::string text) {
    const auto row = std::ranges::find(_data, key, [](const auto& each) { return each.first; });
    if (row == _data.end()) _data.emplace_back(key, std::move(text));
    else row->second = std::move(text);
}

void DictionaryFile::Remove(const std::string& key) {
    std::erase_if(_data, [&](const auto& each) { return each.first == key; });
}

}  // namespace ZazaVediv::Framework::SDK
