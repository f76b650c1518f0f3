#include "Engine/Graphics/Sprite.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <optional>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Graphics/Pixels.h"

namespace Engine {
namespace {

constexpr const char* kFolder = "Assets/Sprites/";
constexpr const char* kEndings[] = {".svg", ".png", ".jpg"};

// Every path that was asked for, the missing ones as empty sprites.
std::map<std::string, Sprite, std::less<>>& Loaded() {
    static std::map<std::string, Sprite, std::less<>> loaded;
    return loaded;
}

std::optional<std::string> ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

std::shared_ptr<Picture> Read(const std::string& path) {
    for (const char* ending : kEndings) {
        const std::string name = kFolder + path + ending;
        std::optional<std::string> content = ReadFile(name);
        if (!content) continue;
        if (ending == kEndings[0]) return Picture::FromSvg(path, std::move(*content));
        const auto* bytes = reinterpret_cast<const uint8_t*>(content->data());
        if (auto pixels = Pixels::Decode({bytes, content->size()}))
            return Picture::FromPixels(path, std::move(*pixels));
        throw FormatError(name + " is no picture");
    }
    throw FormatError("there is no picture " + (kFolder + path));
}

}  // namespace

Sprite Sprite::Load(const std::string& path) {
    if (path.empty()) return {};
    const auto [at, isNew] = Loaded().try_emplace(path);
    if (isNew) {
        try {
            at->second = Sprite(Read(path));
        } catch (const std::exception& error) {
            Log::Warning("Nothing is drawn for \"{0}\": {1}.", path, error.what());
        }
    }
    return at->second;
}

std::vector<Sprite> Sprite::LoadAll(const std::string& folder) {
    std::vector<std::string> paths;
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(kFolder + folder, none)) {
        const std::string ending = entry.path().extension().string();
        if (std::ranges::find(kEndings, ending) == std::end(kEndings)) continue;
        paths.push_back(folder + "/" + entry.path().stem().string());
    }
    std::ranges::sort(paths);
    std::vector<Sprite> sprites;
    for (const std::string& path : paths) sprites.push_back(Load(path));
    return sprites;
}

Sprite Sprite::Of(Pixels pixels, const std::string& name) {
    return Sprite(Picture::FromPixels(name, std::move(pixels)));
}

int Sprite::MissingCount() {
    return static_cast<int>(std::ranges::count_if(Loaded(), [](const auto& each) { return !each.second; }));
}

const std::string& Sprite::Path() const {
    static const std::string none;
    return _picture ? _picture->path : none;
}

Vec2 Sprite::Size() const { return _picture ? _picture->size : Vec2{}; }

}  // namespace Engine
