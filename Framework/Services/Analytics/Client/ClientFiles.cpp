#include "Framework/Services/Analytics/Client/ClientFiles.h"

#include <filesystem>

#include "Engine/Files/Folders.h"
#include "Engine/Platform/Settings.h"
#include "Framework/Core/Cryptography/RijndaelConverter.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework::SDK {
namespace {

struct CipherSettings {
    std::string cipherKey;
    std::string cipherIV;

    FIELDS(CipherSettings, cipherKey, cipherIV)
};

}  // namespace

std::string ClientFiles::Path(const std::string& name) { return Engine::Folders::Data() + "/" + name; }

const RijndaelConverter& ClientFiles::Cipher() {
    static const RijndaelConverter cipher = [] {
        const auto settings = Engine::Settings::Get<CipherSettings>("analyticsFiles");
        return RijndaelConverter(settings.cipherKey, RijndaelConverter::FromHexString(settings.cipherIV));
    }();
    return cipher;
}

void ClientFiles::RemoveAll() {
    std::error_code failure;
    for (const auto& file : std::filesystem::directory_iterator(Engine::Folders::Data(), failure)) {
        if (!file.path().filename().string().starts_with(kPrefix)) continue;
        std::error_code reason;
        std::filesystem::remove(file.path(), reason);
        if (!reason) continue;
        Logger::Of<ClientFiles>().Error("An error occured while deleting analytics data",
                                        std::system_error(reason, file.path().string()));
    }
}

}  // namespace ZazaVediv::Framework::SDK
