#pragma once

#include <string>

#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework::Services::Persistence {

// Purchases and gifts come again until whoever sent them has heard that they arrived. This remembers which were given,
// in the same file as what they brought, so that none is given twice.
class GivenOnce {
  public:
    // The key under which the ids are stored.
    explicit GivenOnce(std::string key) : _key(std::move(key)) {}

    // What has no id is always new.
    bool WasGiven(IPersistencyService& db, const std::string& id) const;
    // To be called together with the giving.
    void NoteGiven(IPersistencyService& db, const std::string& id) const;

  private:
    const std::string _key;
};

}  // namespace ZazaVediv::Framework::Services::Persistence

namespace ZazaVediv::Framework {
using Services::Persistence::GivenOnce;
}
