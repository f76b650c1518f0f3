#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"

namespace Engine {

class Picture;
class Pixels;

// A picture by its path below "Sprites", without ending: "UI/Panel". Copies are cheap and share one picture. An empty
// sprite shows nothing.
class Sprite {
  public:
    Sprite() = default;
    explicit Sprite(std::shared_ptr<Picture> picture) : _picture(std::move(picture)) {}

    // The sprite of that path; empty, with a warning once, when there is no such file.
    static Sprite Load(const std::string& path);
    // Every sprite of a folder, in the order of their names.
    static std::vector<Sprite> LoadAll(const std::string& folder);
    // A sprite of pixels made by code or downloaded; each is a picture of its own.
    static Sprite Of(Pixels pixels, const std::string& name = {});

    explicit operator bool() const { return _picture != nullptr; }
    friend bool operator==(const Sprite&, const Sprite&) = default;

    const std::string& Path() const;
    // The drawn size in layout units; (0, 0) for an empty sprite.
    Vec2 Size() const;
    const std::shared_ptr<Picture>& GetPicture() const { return _picture; }

  private:
    std::shared_ptr<Picture> _picture;
};

}  // namespace Engine
