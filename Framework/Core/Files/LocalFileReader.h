#pragma once

#include <fstream>
#include <future>
#include <optional>
#include <string>

namespace ZazaVediv::Framework {

// Reads a text file line by line. Where there is no file there is simply nothing to read.
class LocalFileReader {
  public:
    explicit LocalFileReader(const std::string& fileName);
    virtual ~LocalFileReader() = default;

    bool IsAvailable() const { return _reader.is_open(); }
    // Nothing at the end of the file.
    virtual std::optional<std::string> ReadLine();
    // All that is left; nothing at the end of the file.
    virtual std::optional<std::string> ReadToEnd();
    void Close() { _reader.close(); }

    // The same on another thread. The reader has to outlive it.
    std::future<std::optional<std::string>> ReadLineAsync() {
        return std::async(std::launch::async, [this] { return ReadLine(); });
    }
    std::future<std::optional<std::string>> ReadToEndAsync() {
        return std::async(std::launch::async, [this] { return ReadToEnd(); });
    }

  private:
    std::ifstream _reader;
};

}  // namespace ZazaVediv::Framework
