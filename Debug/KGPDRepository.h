#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Json.h"

namespace ZazaVediv::Plonko::Debug {

// The packages that the program was built with, their versions, and the compiler flags that they ask for. The build
// generates the list.
class KGPDRepository {
  public:
    // Package names are in lower case.
#define PACKAGE(constant, name, version) static constexpr const char* constant = name;
#define FLAG(flag, value, owner)
#include "BuildManifest.inc"
#undef PACKAGE
#undef FLAG
    static constexpr const char* CPF_DEFINE = "define";
    static constexpr const char* CPF_REFERENCE = "reference";

    struct CompilerFlag {
        std::string Flag;
        std::vector<std::string> Value;
        std::vector<std::string> PackageOwnerList;  // who asks for any of them
    };

    static KGPDRepository& Instance();

    // These find a package without regard to case.
    bool IsInstalled(std::string_view name) const { return GetVersion(name).has_value(); }
    std::optional<std::string> GetVersion(std::string_view name) const;
    std::vector<std::string> GetAllPackages() const;
    const Engine::OrderedMap<std::string>& GetPackageVersionMap() const { return _packages; }
    size_t Count() const { return _packages.size(); }

    const std::vector<CompilerFlag>& GetAllCompilerFlags() const { return _flags; }
    bool IsCompilerFlagExists(std::string_view flag) const { return GetCompilerFlagInfo(flag) != nullptr; }
    // nullptr when there is none.
    const CompilerFlag* GetCompilerFlagInfo(std::string_view flag) const;

  private:
    KGPDRepository();
    void AddFlag(const char* flag, const char* value, const char* owner);

    Engine::OrderedMap<std::string> _packages;
    std::vector<CompilerFlag> _flags;
};

}  // namespace ZazaVediv::Plonko::Debug
