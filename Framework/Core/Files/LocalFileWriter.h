#pragma once

#include <fstream>
#include <future>
#include <string>

namespace ZazaVediv::Framework {

// Writes a text file line by line, from its beginning. Each line is in the file when the call returns. A file that
// cannot be written throws.
class LocalFileWriter {
  public:
    explicit LocalFileWriter(const std::string& fileName);
    virtual ~LocalFileWriter() = default;

    virtual void WriteLine(const std::string& line);
    void Close();

    // The same on another thread. The writer has to outlive it.
    std::future<void> WriteLineAsync(std::string line) {
        return std::async(std::launch::async, [this, line = std::move(line)] { WriteLine(line); });
    }

  private:
    std::string _fileName;
    std::ofstream _writer;
};

}  // namespace ZazaVediv::Framework
