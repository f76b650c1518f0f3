#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"
#include "Framework/Core/StringExtensions.h"

// How requests and replies prove from whom they are.
namespace ZazaVediv::Framework {

std::optional<std::string> RestUtils::CreateHeaderHash(std::string_view sharedSecret,
                                                       const std::vector<std::string>& args) {
    if (args.empty()) return std::nullopt;
    std::string text;
    for (const std::string& arg : args) text.append(arg) += '-';
    return StringExtensions::ToBase64(CryptoExtensions::ToMD5(text.append(sharedSecret)));
}

bool RestUtils::ValidateApiResponse(const RestBaseResponse& response, const std::string& sharedSecret) {
    if (!response.Validate() || response.header.empty()) return false;
    const auto expected = CreateHeaderHash(sharedSecret, response.SignedFields());
    if (!expected) return false;
    Logger::Of<RestUtils>().Debug(
        "Response validation debug data:\n--- successResponse.Header: '{0}'\n--- md5HeaderReconstructed: '{1}'"
        "\n--- base64MD5HeaderReconstructed: '{2}'",
        response.header, StringExtensions::FromBase64(*expected), *expected);
    return response.header == expected;
}

}  // namespace ZazaVediv::Framework
