#include "Framework/Services/Analytics/Client/ClientFiles.h"

#include <filesystem>

#include "Engine/Files/Folders.h"
#include "Engine/Platform/Settings.h"
#include "Framework/Core/Cryptography/CipherSettings.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework::SDK {

std::string ClientFiles::Path(const std::string& name) { return Engine::Folders::Data() + "/" + name; }

const RijndaelConverter& ClientFiles::Cipher() {
    static const RijndaelConverter cipher = Engine::Settings::Get<CipherSettings>("analyticsFiles").Cipher();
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
