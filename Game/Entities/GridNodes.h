#pragma once

#include <vector>

#include "Game/Entities/Entity.h"
#include "Game/Stage/GridTypes.h"

namespace ZazaVediv::Plonko {

// The enemy on each cell of the board; no entity where a cell is empty.
class GridNodes {
  public:
    GridNodes() = default;
    explicit GridNodes(Size size) : _size(size), _cells(static_cast<size_t>(size.width) * size.height) {}

    // Throws outside of the board.
    Entity& At(int x, int y) {
        if (x < 0 || x >= _size.width || y < 0 || y >= _size.height) throw Engine::InvalidArgument("no such cell");
        return _cells[static_cast<size_t>(y) * _size.width + x];
    }
    Entity& At(Index cell) { return At(cell.x, cell.y); }

  private:
    Size _size;
    std::vector<Entity> _cells;
};

}  // namespace ZazaVediv::Plonko
