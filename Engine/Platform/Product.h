#pragma once

#include <string>

namespace Engine {

// What the program is, for players, systems and servers.
struct Product {
    std::string name;
    std::string version;     // "1.0.0"
    int versionCode = 0;     // grows with each version
    std::string identifier;  // the name by which systems and stores know the program

    // Tests may change it.
    static Product& Instance();
};

}  // namespace Engine
