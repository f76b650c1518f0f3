#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Sound/AudioSource.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Services/AudioData.h"

namespace ZazaVediv::Plonko {

// Plays up to 14 effects at a time, and one piece of music. The player's two switches are stored; both act at once,
// whoever writes them.
class AudioProvider : public Framework::AbstractService, public IMusicAudio {
  public:
    void Start() override;

    void PlayEffect(std::string_view effect, float volume, float pitch, bool isLoop) override;
    bool IsMuted() const override { return !_isSfxOn; }
    void ToggleAudio() override;
    void StopEffect(std::string_view effect) override;
    void PauseLoopingSounds() override;
    void UnpauseLoopingSounds() override;

    void SetMusic(Music music, const std::string& ownPiece) override;
    void PlayMusic(float volume, float pitch) override;
    void PauseMusic() override { _musicSource->Pause(); }
    void UnpauseMusic() override;
    bool IsMusicMuted() const override { return !_isMusicOn; }
    void ToggleMusic() override;

  private:
    void SwitchEffects(bool on);
    void SwitchMusic(bool on);

    Framework::ServiceDependency<Framework::IPersistencyService> _db{this};
    AudioData _audioData;
    std::array<Engine::Ref<Engine::AudioSource>, 14> _audioSources;
    Engine::Ref<Engine::AudioSource> _musicSource;
    std::map<std::string, Engine::Ref<Engine::AudioSource>, std::less<>> _loopingSounds;  // the last one of each effect
    Music _currentMusic = Music::Menu;
    std::string _ownPiece;
    bool _isSfxOn = true;
    bool _isMusicOn = true;
};

}  // namespace ZazaVediv::Plonko
