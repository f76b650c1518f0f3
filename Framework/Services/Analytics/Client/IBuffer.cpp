#include "Framework/Services/Analytics/Client/IBuffer.h"

#include "Framework/Services/Analytics/Client/BufferAsync.h"
#include "Framework/Services/Analytics/Client/BufferSync.h"
#include "Framework/Services/Analytics/Client/BufferThreadedSqlite.h"
#include "Framework/Services/Analytics/Client/ClientFiles.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"

namespace ZazaVediv::Framework::SDK {

std::unique_ptr<IBuffer> IBuffer::Create(KAConfig& config) {
    const std::string path = ClientFiles::Path(ClientFiles::kBuffer);
    switch (config.bufferType) {
        case BufferType::Async:
        case BufferType::AsyncThreadOptimized: return std::make_unique<BufferAsync>(path, config);
        case BufferType::AsyncThreadSqlite: return std::make_unique<BufferThreadedSqlite>(path, config);
        case BufferType::AsyncThreadOptimized_WithVarnel4275Fix:
            return std::make_unique<BufferAsyncThreadOptimizedWithVarnel4275Fix>(path, config);
        default: return std::make_unique<BufferSync>(path, config);
    }
}

}  // namespace ZazaVediv::Framework::SDK
