#pragma once

#include "Engine/Network/Http.h"

// The maker's servers in small, inside the program: as shipped, the game needs no other, and nothing that it reports
// leaves the machine. They remember nothing from one request to the next.
namespace ZazaVediv::LocalBackend {

// Where they are found, as Assets/settings.json says.
inline constexpr const char* kOrigin = "https://backend.localhost";

// From now on requests to that origin end here.
void Start();

// What the servers say to a request, whatever way it came: the path alone decides. Safe from any thread.
Engine::HttpReply Answer(const Engine::HttpRequest& request);

}  // namespace ZazaVediv::LocalBackend
