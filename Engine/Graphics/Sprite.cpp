#include "Engine/Graphics/Sprite.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "Engine/Core/Log.h"
#include "Engine/Graphics/Picture.h"

namespace Engine {
namespace {

const std::string kFolder = "Assets/Sprites/";

}  // namespace

Sprite Sprite::Load(const std::string& path) {
    static std::map<std::string, std::shared_ptr<Picture>> pictures;
    const auto [found, isNew] = pictures.try_emplace(path);
    if (isNew) {
        if (std::filesystem::exists(kFolder + path + ".svg"))
            found->second = std::make_shared<Picture>(Picture{path, {}});
        else Log::Warning("There is no sprite \"{0}\"", path);
    }
    return Sprite(found->second);
}

std::vector<Sprite> Sprite::LoadAll(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(kFolder + folder, none)) {
        if (file.path().extension() == ".svg") names.push_back(file.path().stem().string());
    }
    std::ranges::sort(names);
    std::vector<Sprite> sprites;
    for (const std::string& name : names) sprites.push_back(Load(folder + "/" + name));
    return sprites;
}

const std::string& Sprite::Path() const {
    static const std::string none;
    return _picture ? _picture->path : none;
}

Vec2 Sprite::Size() const { return _picture ? _picture->size : Vec2{}; }

}  // namespace Engine
