#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Scene/Component.h"

namespace Engine {

class SceneObject;

// Puts the children of its object in a column, a row or a grid, before every drawing. In a column each child keeps its
// own x, in a row its own y. Children that are off take no room.
class LayoutGroup : public Component {
  public:
    enum class Direction { Vertical, Horizontal, Grid };

    Direction direction = Direction::Vertical;
    Vec2 gap;   // between children
    Vec2 pad;   // around them all
    Vec2 cell;  // the size that children of a grid get
    // The object takes the size of its children, where its anchors don't stretch it.
    bool fit = false;

    // Does it now: for whoever needs the places before the next drawing.
    void Arrange();

  protected:
    void OnEnable() override;
    void OnDisable() override;

  private:
    friend class Loop;
    static void ArrangeAll();
    static void Reset();

    void Fit();
    int Columns() const;
};

}  // namespace Engine
