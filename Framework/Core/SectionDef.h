#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Framework/Core/AnyValue.h"
#include "Framework/Core/ISubContextDef.h"

namespace ZazaVediv::Framework {

// A section of the configuration and what its keys have to hold:
//
//     SectionDef::Of("ctx/shop", {{"hosts", SectionDef::Is<Hosts>, true}, {"isquick", SectionDef::Is<bool>}})
class SectionDef : public ISubContextDef {
  public:
    struct Key {
        const char* name;
        bool (*isValid)(const AnyValue& value);
        bool isNeeded = false;
        const char* complaint = "Invalid:{0},";
    };
    template <class T>
    static bool Is(const AnyValue& value) {
        return value.As<T>() != nullptr;
    }

    static std::unique_ptr<ISubContextDef> Of(std::string section, std::vector<Key> keys) {
        return std::make_unique<SectionDef>(std::move(section), std::move(keys));
    }
    SectionDef(std::string section, std::vector<Key> keys) : _section(std::move(section)), _keys(std::move(keys)) {}
    void Init() override {}
    bool Validate(std::string& reason) override;

  protected:
    // What is wrong although each key has the right type; empty when nothing is.
    virtual std::string Misfits() const { return {}; }

  private:
    const std::string _section;
    const std::vector<Key> _keys;
};

}  // namespace ZazaVediv::Framework
