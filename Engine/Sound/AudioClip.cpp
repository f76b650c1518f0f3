/*
 * Loads sounds by path and shares each recording among the copies of its clip. Those found as .ogg
 * keep the bytes of their file, the others are decoded at once, and a clip that could not be
 * loaded has no recording.
 */
#include "Engine/Sound/AudioClip.h"

#include <map>

#include "Engine/Core/Log.h"
#include "Engine/Files/Assets.h"
#include "Engine/Sound/Mixer.h"
#include "Engine/Sound/SoundFile.h"

namespace Engine {
namespace {

AudioClip::Recording ReadRecording(const std::string& name) {
    const bool isLong = Assets::Find(name + ".ogg").has_value();
    AudioClip::Recording recording{.file = Assets::Read(name + (isLong ? ".ogg" : ".wav"))};
    SoundFile file(recording.file);
    recording.pairs = file.Pairs();
    if (isLong) return recording;
    // Two samples to a pair: 3 pairs take 6.
    recording.samples.resize(recording.pairs * 2);
    file.Read(recording.samples);
    // Built anew to leave the file's bytes behind, now that the samples are decoded.
    return {.samples = std::move(recording.samples), .pairs = recording.pairs};
}

}  // namespace

AudioClip::AudioClip(Samples samples) {
    const size_t pairs = samples.size() / 2;
    _recording = std::make_shared<const Recording>(Recording{.samples = std::move(samples), .pairs = pairs});
}

AudioClip AudioClip::Load(const std::string& path) {
    // Every path that was asked for, the missing ones as empty clips.
    static std::map<std::string, AudioClip> loaded;
    const auto [at, isNew] = loaded.try_emplace(path);
    // A path that failed stays in the map as an empty clip, so it is neither read nor warned about
    // again.
    if (isNew) {
        try {
            at->second = AudioClip(ReadRecording("Sounds/" + path));
        } catch (const std::exception& error) {
            Log::Warning("Nothing is heard for \"{0}\": {1}.", path, error.what());
        }
    }
    return at->second;
}

float AudioClip::Seconds() const { return _recording ? static_cast<float>(_recording->pairs) / Mixer::kRate : 0; }

}  // namespace Engine
