#pragma once

#include <string>
#include <string_view>

namespace ZazaVediv::Framework {

// Stands in the log for what its readers need not know: secrets, and who plays.
inline constexpr const char* kHidden = "***";

// Whether a member or header of that name holds what nobody else may know: a token, a password, a key.
bool IsSecretName(std::string_view name);

// A JSON text for the log: the values of secret members are replaced by "***", and so are texts that hold such members
// in JSON of their own. The JSON may be broken.
std::string WithoutSecrets(std::string_view json);

}  // namespace ZazaVediv::Framework
