#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Json.h"
#include "Framework/Core/Network/IHttpAdapter.h"
#include "Framework/Core/Network/JwtTokenAbstract.h"

namespace ZazaVediv::Framework {

struct URRequestOptionsFlags {
    enum : int {
        None = 0,
        CacheInMemory = 1,             // the first good reply answers all later requests for that type of reply
        IncludeHeadersInResponse = 2,  // or the reply has none
        ForcedCache = 1024             // with CacheInMemory: a refused reply is kept too
    };
};

// A value that a request puts into its address or headers. Without one nothing is sent.
struct URParameter {
    enum class Place {
        Path,   // in the place of "${name}"
        Query,  // as "name=value", just as it is
        Header
    };
    Place place;
    std::string name;
    std::optional<std::string> value;
    bool includeInHeaders = false;  // sent as a header of that name as well
};

// One endpoint of the unified REST API, and what a single call sends there:
//
//     struct PutChannelRequest : URBaseRequest {
//         std::string BaseUrl() const override { return settings.apiUrl; }
//         std::string UrlPath() const override { return "/app/${app-id}/channel"; }
//         std::vector<URParameter> Parameters() const override { return {{Path, "app-id", appId, true}}; }
//     };
class URBaseRequest {
  public:
    virtual ~URBaseRequest() = default;

    // An empty one means that there is no server; the call fails as if it could not be reached.
    virtual std::string BaseUrl() const = 0;
    virtual std::string UrlPath() const = 0;
    std::string Url() const { return BaseUrl() + UrlPath(); }
    virtual std::vector<URParameter> Parameters() const { return {}; }

    // False, with the reason, when the request must not be sent. Overrides ask their base first.
    virtual bool Validate(std::string& errorMessage) const;
    // Whether the reply is the one hoped for. Anything else fails the call.
    virtual bool AcceptResponse(const ResponseData& response) const { return response.statusCode == 200; }

    template <class Record>
    void SetBody(const Record& record) {
        body = Engine::ToJson(record);
        contentType = "application/json";
    }

    int options = URRequestOptionsFlags::None;
    std::string body;
    std::string contentType;
    std::shared_ptr<const JwtTokenAbstract> token;
    std::optional<float> timeout;  // in seconds; the adapter's own when there is none
};

}  // namespace ZazaVediv::Framework
