#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// Which computers have saved a record, and how often each. Where several share one, it tells whether a record was saved
// in the knowledge of another: by whoever played on with it, or went over it and set it aside.
class SaveHistory {
  public:
    SaveHistory() = default;
    // "laptop-3fa9 12 desktop-07c1 5": whoever saved last comes first.
    explicit SaveHistory(std::string_view text);
    std::string ToText() const;

    void Add(const std::string& computer);
    void Learn(const SaveHistory& other);
    bool Knows(const SaveHistory& other) const;
    // Empty when nobody has noted himself yet.
    std::string LastComputer() const { return _computers.empty() ? "" : _computers.front().name; }
    int64_t SavesOf(const std::string& computer) const;

    bool operator==(const SaveHistory&) const = default;

  private:
    struct Computer {
        std::string name;
        int64_t saves = 0;
        bool operator==(const Computer&) const = default;
    };

    std::vector<Computer> _computers;
};

}  // namespace Engine
