#pragma once

#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Raster.h"

namespace Engine {

class SceneObject;

// Everything active below an object, in the order in which it is drawn. Drawing walks it forwards, touches backwards.
class DrawOrder {
  public:
    struct Place {
        SceneObject* object;
        Affine toWorld;
        Rect rect;  // in the object's own space
        float alpha;
        float depth;
        int sortingOrder;
        int clip;   // the innermost clip that holds it, or -1
        int index;  // in the order of the tree
    };
    // Outer ones stand before inner ones.
    struct Clip {
        Affine toWorld;
        Rect rect;
        int outer;
        PixelRect pixels;  // for whoever draws
    };
    enum class For { Drawing, Touching };

    // Begins anew; the memory is used again.
    void Collect(SceneObject& top, For purpose);

    std::vector<Place> places;
    std::vector<Clip> clips;

  private:
    void Add(SceneObject& object, const Place& parent);
    void AddChildren(const Place& parent);

    For _purpose = For::Drawing;
};

}  // namespace Engine
