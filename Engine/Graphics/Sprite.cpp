/*
 * Finds pictures among the assets by path and hands them out as sprites. Load remembers the
 * outcome for every path it is given, failures included, so each is read at most once. LoadAll
 * goes through Load and shares its pictures, while Of makes a new picture that is not remembered.
 */
#include "Engine/Graphics/Sprite.h"

#include <map>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Assets.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Graphics/Pixels.h"

namespace Engine {
namespace {

const std::string kSpriteFolder = "Sprites/";

std::shared_ptr<Picture> ReadPicture(const std::string& path) {
    // The first ending that exists decides: a PNG that cannot be decoded throws and does not fall
    // back to the JPG.
    for (const char* ending : {".png", ".jpg"}) {
        const std::string name = kSpriteFolder + path + ending;
        if (!Assets::Find(name)) continue;
        const std::string file = Assets::Read(name);
        auto pixels = Pixels::Decode({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
        if (!pixels) throw FormatError("Assets/" + name + " is no picture");
        return Picture::FromPixels(path, std::move(*pixels));
    }
    return Picture::FromSvg(path, Assets::Read(kSpriteFolder + path + ".svg"));
}

}  // namespace

Sprite Sprite::Load(const std::string& path) {
    if (path.empty()) return {};
    // Every path that was asked for, the missing ones as empty sprites.
    static std::map<std::string, Sprite> loaded;
    // The empty sprite is entered before reading, so after a failure it stays, and later calls
    // neither try nor warn again.
    const auto [at, isNew] = loaded.try_emplace(path);
    if (isNew) {
        try {
            at->second = Sprite(ReadPicture(path));
        } catch (const std::exception& error) {
            Log::Warning("Nothing is drawn for \"{0}\": {1}.", path, error.what());
        }
    }
    return at->second;
}

std::vector<Sprite> Sprite::LoadAll(const std::string& folder) {
    std::vector<Sprite> sprites;
    for (const std::string& file : Assets::List(kSpriteFolder + folder)) {
        const std::string path = file.substr(kSpriteFolder.size(), file.rfind('.') - kSpriteFolder.size());
        // Leaves out subfolders: for "UI", "UI/Panel" is taken and "UI/Icons/Star" is not.
        if (path.find('/', folder.size() + 1) == path.npos) sprites.push_back(Load(path));
    }
    return sprites;
}

Sprite Sprite::Of(Pixels pixels, const std::string& name) {
    return Sprite(Picture::FromPixels(name, std::move(pixels)));
}

const std::string& Sprite::Path() const {
    // Static because a reference to it is returned.
    static const std::string none;
    return _picture ? _picture->path : none;
}

Vec2 Sprite::Size() const { return _picture ? _picture->size : Vec2{}; }

}  // namespace Engine
