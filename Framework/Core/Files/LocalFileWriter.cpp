/*
 * Writes lines through a stream and turns its failures into exceptions, except in Close, which
 * only logs them.
 */
#include "Framework/Core/Files/LocalFileWriter.h"

#include <cerrno>
#include <system_error>

#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

LocalFileWriter::LocalFileWriter(const std::string& fileName)
    : _fileName(fileName), _writer(fileName, std::ios::binary) {
    if (!_writer) throw std::system_error(errno, std::generic_category(), fileName);
}

void LocalFileWriter::WriteLine(const std::string& line) {
    // Flushed at once, so that a failed write shows in the check below and not at a later line.
    _writer << line << '\n' << std::flush;
    if (!_writer) throw std::system_error(errno, std::generic_category(), _fileName);
}

void LocalFileWriter::Close() {
    if (!_writer.is_open()) return;
    _writer.close();
    if (!_writer) Logger::Of<LocalFileWriter>().Error("unable to close file: {0}", _fileName);
}

}  // namespace ZazaVediv::Framework
