#pragma once

#include <map>
#include <memory>
#include <string>

#include "Engine/SceneFiles/SceneNode.h"

namespace Engine {

class SceneObject;

// A scene file, read once and kept: a screen, or something of which many are needed. The README beside this file tells
// what such files look like.
class SceneTemplate {
  public:
    // "Prefab/Mage" is Assets/Prefab/Mage.ui. A file that breaks a rule throws a ContentError with file and line;
    // nullptr when there is no such file.
    static const SceneTemplate* Find(const std::string& path);
    // The same for a file that has to be there.
    static const SceneTemplate& Load(const std::string& path);

    // Takes the text for the content of that file from now on. What was read or built before stays as it is.
    static void Put(const std::string& path, const std::string& text);

    // Builds the object with all below it, then fills the fields of all scripts, then lets the hooks run, parents
    // first. Without a parent it stands at the top of the scene.
    SceneObject& Instantiate(SceneObject* parent = nullptr) const;

  private:
    static std::map<std::string, std::shared_ptr<SceneTemplate>, std::less<>>& Known();
    explicit SceneTemplate(const std::string& path) : _root(ReadSceneFile(path)) {}

    SceneNode _root;
    mutable bool _wasBuilt = false;  // the first instance shows whether all that the file says is of use
};

}  // namespace Engine
