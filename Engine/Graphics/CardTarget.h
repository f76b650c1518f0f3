#pragma once

#include "Engine/Graphics/Target.h"

struct SDL_Renderer;

namespace Engine {

// Draws through the graphics card. Pictures stay there as textures for as long as they are kept here.
class CardTarget : public Target {
  public:
    CardTarget(SDL_Renderer* renderer, int width, int height);

    void Clear(Color color) override;
    void SetClip(const PixelRect& clip) override;
    void Fill(const PixelRect& area, Color color) override;
    void Draw(const Raster& raster, const PixelRect& part, const Affine& place, Color color) override;

  private:
    SDL_Renderer* _renderer;
    unsigned _blend;
};

}  // namespace Engine
