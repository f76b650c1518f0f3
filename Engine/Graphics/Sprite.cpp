#include "Engine/Graphics/Sprite.h"

#include "Engine/Graphics/Picture.h"

namespace Engine {

const std::string& Sprite::Path() const {
    static const std::string none;
    return _picture ? _picture->path : none;
}

Vec2 Sprite::Size() const { return _picture ? _picture->size : Vec2{}; }

}  // namespace Engine
