#pragma once

#include "Engine/Network/Http.h"

// The maker's servers in small, inside the program: as shipped, the game needs no other, and nothing that it reports
// leaves the machine. They remember nothing from one request to the next.
namespace ZazaVediv::LocalBackend {

// From now on requests to https://backend.localhost end here.
void Start();

// What the servers say to a request, whatever way it came: the path alone decides. Safe from any thread.
Engine::HttpReply Answer(const Engine::HttpRequest& request);

}  // namespace ZazaVediv::LocalBackend
