#pragma once

#include <string>
#include <string_view>

#include "Framework/Core/IService.h"

namespace ZazaVediv::Plonko {

enum class Music { InGame, Menu };

// Short sounds by name. Nothing is heard while the player has them switched off.
class IAudio : public Framework::IService {
  public:
    virtual void PlayEffect(std::string_view effect, float volume = 1, float pitch = 1, bool isLoop = false) = 0;
    virtual bool IsMuted() const = 0;
    virtual void ToggleAudio() = 0;
};

// The game's sounds, and one piece of music at a time.
class IMusicAudio : public IAudio {
  public:
    // Chooses the piece for the next PlayMusic: that of the place where it is heard, or else the one for all.
    virtual void SetMusic(Music music, const std::string& ownPiece = {}) = 0;
    virtual void PlayMusic(float volume = 1, float pitch = 1) = 0;
    virtual void PauseMusic() = 0;
    virtual void UnpauseMusic() = 0;
    virtual bool IsMusicMuted() const = 0;
    virtual void ToggleMusic() = 0;

    virtual void StopEffect(std::string_view effect) = 0;
    virtual void PauseLoopingSounds() = 0;
    virtual void UnpauseLoopingSounds() = 0;
};

}  // namespace ZazaVediv::Plonko
