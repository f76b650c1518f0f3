#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace ZazaVediv::Framework::Services::Persistence {

class IPersistencyService;

// Secrets among the stored values, such as bearer tokens. They are encrypted under a random key that is made once an
// installation and lies in a file of its own, so that a copy of the preferences gives none of them away.
class Secrets {
  public:
    static void Set(IPersistencyService& db, const std::string& key, std::string_view secret, bool flush = false);
    // Nothing when there is none, or when it cannot be decrypted: it was changed, copied from another key or machine,
    // or is no secret at all.
    static std::optional<std::string> Get(const IPersistencyService& db, const std::string& key);
};

}  // namespace ZazaVediv::Framework::Services::Persistence

namespace ZazaVediv::Framework {
using Services::Persistence::Secrets;
}
