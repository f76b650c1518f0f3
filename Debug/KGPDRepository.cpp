/*
 * Turns the generated manifest into a list of packages and a list of compiler flags, and answers
 * lookups from them. The constructor fills both when Instance is first called and no public method
 * changes them, so pointers and references into them stay good.
 */
#include "Debug/KGPDRepository.h"

#include <algorithm>

#include "Engine/Core/Text.h"

namespace ZazaVediv::Plonko::Debug {

KGPDRepository& KGPDRepository::Instance() {
    static KGPDRepository instance;
    return instance;
}

KGPDRepository::KGPDRepository() {
#define PACKAGE(constant, name, version) _packages.emplace_back(name, version);
#define FLAG(flag, value, owner) AddFlag(flag, value, owner);
#include "BuildManifest.inc"
}

void KGPDRepository::AddFlag(const char* name, const char* value, const char* owner) {
    // Entries for the same flag are merged: value X asked for by a and by b gives one flag with
    // the value X and the owners a and b.
    if (!IsCompilerFlagExists(name)) _flags.push_back({name, {}, {}});
    CompilerFlag& flag = *std::ranges::find(_flags, name, &CompilerFlag::Flag);
    const auto add = [](std::vector<std::string>& list, const char* text) {
        if (std::ranges::find(list, text) == list.end()) list.emplace_back(text);
    };
    add(flag.Value, value);
    add(flag.PackageOwnerList, owner);
}

std::optional<std::string> KGPDRepository::GetVersion(std::string_view name) const {
    // Only the wanted name is lowered, so the stored names must be in lower case already.
    const auto found = std::ranges::find_if(
        _packages, [&](const auto& package) { return package.first == Engine::Text::Lower(name); });
    return found == _packages.end() ? std::nullopt : std::optional(found->second);
}

std::vector<std::string> KGPDRepository::GetAllPackages() const {
    std::vector<std::string> names;
    for (const auto& [name, version] : _packages) names.push_back(name);
    return names;
}

const KGPDRepository::CompilerFlag* KGPDRepository::GetCompilerFlagInfo(std::string_view flag) const {
    const auto found = std::ranges::find(_flags, flag, &CompilerFlag::Flag);
    return found == _flags.end() ? nullptr : &*found;
}

}  // namespace ZazaVediv::Plonko::Debug
