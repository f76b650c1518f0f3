/*
 * Tells a caller the time, its address and its country in signed replies. The reply records build
 * on one another, and their default values supply the content as soon as one is made; a handler
 * then only adds the header, a hash over the fields' texts. The requests themselves are not looked
 * at.
 */
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"
#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

using enum Engine::HttpMethod;
using Framework::RestUtils;
using Framework::Servers;

struct TimeReply {
    // Read once, when the record is made; the hash and the JSON must both use this value, not a
    // second call of Now().
    int64_t responseTimestamp = Now();
    std::optional<std::string> header;
    std::string status = "ok";

    FIELDS(TimeReply, responseTimestamp, header, status)
};
struct IpReply : TimeReply {
    std::string ipAddress = "127.0.0.1";

    FIELDS_AND_BASE(IpReply, TimeReply, ipAddress)
};
struct PlaceReply : IpReply {
    std::string country = Country();
    std::string city;
    std::string location;  // the state, in the United States

    FIELDS_AND_BASE(PlaceReply, IpReply, country, city, location)
};

std::string TellTime(const Call&) {
    TimeReply reply;
    reply.header =
        RestUtils::CreateHeaderHash(Servers::Get().instrumentsTime.secret, {std::to_string(reply.responseTimestamp)});
    return Engine::ToJson(reply);
}

std::string TellIp(const Call&) {
    IpReply reply;
    reply.header = RestUtils::CreateHeaderHash(Servers::Get().instruments.secret,
                                               {std::to_string(reply.responseTimestamp), reply.ipAddress});
    return Engine::ToJson(reply);
}

std::string TellPlace(const Call&) {
    PlaceReply reply;
    // The hash takes the fields in this order; city and location are empty here but are still
    // passed in their places.
    reply.header = RestUtils::CreateHeaderHash(
        Servers::Get().instruments.secret,
        {std::to_string(reply.responseTimestamp), reply.ipAddress, reply.country, reply.city, reply.location});
    return Engine::ToJson(reply);
}

}  // namespace

// How a server sees the device.
Endpoints Instruments() {
    static constexpr Endpoint kEndpoints[] = {
        {Get, "/ip", TellIp},
        {Get, "/ipAndLocation", TellPlace},
    };
    return kEndpoints;
}

// The server sits at "/time", so "/time/" leaves "/" and fits, while "/time" leaves an empty path,
// which does not.
Endpoints InstrumentsTime() {
    static constexpr Endpoint kEndpoints[] = {
        {Get, "/", TellTime},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
