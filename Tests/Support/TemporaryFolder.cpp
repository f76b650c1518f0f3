#include "Tests/Support/TemporaryFolder.h"

#include <stdlib.h>

#include <stdexcept>

TemporaryFolder::TemporaryFolder() : _path((std::filesystem::temp_directory_path() / "plonko-XXXXXX").string()) {
    if (!mkdtemp(_path.data())) throw std::runtime_error("no temporary folder can be made");
}
