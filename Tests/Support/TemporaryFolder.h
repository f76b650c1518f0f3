#pragma once

#include <filesystem>
#include <string>

// An empty folder that goes with everything in it.
class TemporaryFolder {
  public:
    TemporaryFolder();
    ~TemporaryFolder();

    std::string operator/(const std::string& name) const { return _path + "/" + name; }
    const std::string& Path() const { return _path; }

  private:
    std::string _path;
};
