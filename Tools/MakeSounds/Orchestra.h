#pragma once

#include <map>
#include <string>
#include <vector>

#include "Tools/MakeSounds/Recipe.h"
#include "Tools/MakeSounds/Sound.h"

// All recipes by name. Each is an instrument for those after it.
class Orchestra {
  public:
    // Answers the names that the file adds, in its order.
    std::vector<std::string> Learn(const std::string& path);

    const Recipe& Get(const std::string& name) const;
    Sound Play(const std::string& name, float pitch, float seconds) const;

  private:
    void Play(const Line& line, float pitch, float seconds, Sound& sound) const;

    std::map<std::string, Recipe> _recipes;
};
