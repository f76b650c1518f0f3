#include "Engine/Sound/AudioClip.h"

#include <SDL_mixer.h>

#include <map>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Assets.h"
#include "Engine/Sound/Mixer.h"
#include "Engine/Sound/Speaker.h"

namespace Engine {
namespace {

AudioClip::Samples Read(const std::string& path) {
    const std::string name = "Sounds/" + path;
    const std::string file = Assets::Find(name + ".ogg").value_or("");
    Speaker::Open();  // the library brings every file into the sound card's form
    Mix_Chunk* chunk = Mix_LoadWAV((file.empty() ? Assets::Path(name + ".wav") : file).c_str());
    if (!chunk) throw FormatError("Assets/" + name + " is no sound: " + Mix_GetError());
    const auto* samples = reinterpret_cast<const int16_t*>(chunk->abuf);
    AudioClip::Samples copy(samples, samples + chunk->alen / (2 * sizeof(int16_t)) * 2);
    Mix_FreeChunk(chunk);
    if (copy.empty()) throw FormatError("Assets/" + name + " is empty");
    return copy;
}

}  // namespace

AudioClip AudioClip::Load(const std::string& path) {
    // Every path that was asked for, the missing ones as empty clips.
    static std::map<std::string, AudioClip> loaded;
    const auto [at, isNew] = loaded.try_emplace(path);
    if (isNew) {
        try {
            at->second = AudioClip(Read(path));
        } catch (const std::exception& error) {
            Log::Warning("Nothing is heard for \"{0}\": {1}.", path, error.what());
        }
    }
    return at->second;
}

float AudioClip::Seconds() const { return _samples ? static_cast<float>(_samples->size() / 2) / Mixer::kRate : 0; }

}  // namespace Engine
