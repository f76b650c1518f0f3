#include "Tests/Support/TemporaryFolder.h"

#include <stdlib.h>

#include <stdexcept>

TemporaryFolder::TemporaryFolder() : _path((std::filesystem::temp_directory_path() / "plonko-XXXXXX").string()) {
    if (!mkdtemp(_path.data())) throw std::runtime_error("no temporary folder can be made");
}

// A file may just be coming into being there, copied by a thread of its own.
TemporaryFolder::~TemporaryFolder() {
    std::error_code busy;
    for (int i = 0; i < 100; ++i) {
        std::filesystem::remove_all(_path, busy);
        if (!busy) return;
    }
}
