/*
 * Reads a file through one stream, so that ReadLine and ReadToEnd continue where the last read
 * stopped. A file that did not open makes both return nothing; only the log tells why.
 */
#include "Framework/Core/Files/LocalFileReader.h"

#include <cerrno>
#include <iterator>
#include <system_error>

#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

LocalFileReader::LocalFileReader(const std::string& fileName) : _reader(fileName, std::ios::binary) {
    if (IsAvailable()) return;
    // Taken before any logging, which could change errno.
    const std::system_error reason(errno, std::generic_category());
    const Logger& log = Logger::Of<LocalFileReader>();
    if (reason.code() == std::errc::no_such_file_or_directory) {
        log.Debug("File is not exists for reading: {0}", fileName);
    } else {
        log.Error("An exception occured during stream opening: {0}", fileName, reason);
    }
}

std::optional<std::string> LocalFileReader::ReadLine() {
    std::string line;
    // A last line without a line end still counts.
    if (!std::getline(_reader, line)) return std::nullopt;
    return line;
}

std::optional<std::string> LocalFileReader::ReadToEnd() {
    std::string text(std::istreambuf_iterator<char>(_reader), {});
    if (text.empty()) return std::nullopt;
    return text;
}

}  // namespace ZazaVediv::Framework
