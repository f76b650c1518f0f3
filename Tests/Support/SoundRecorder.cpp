/*
 * Takes the mixer over from the speaker and writes its output as 16-bit stereo WAV, a sixtieth of
 * a second per TakeFrame.
 */
#include "Tests/Support/SoundRecorder.h"

#include <sndfile.hh>

#include <array>

#include "Engine/Core/Error.h"
#include "Engine/Sound/Mixer.h"
#include "Engine/Sound/Speaker.h"

namespace Engine {

struct SoundRecorder::File {
    Mixer& mixer = Speaker::Replace();
    SndfileHandle handle;
};

SoundRecorder::SoundRecorder(const std::string& path) : _file(std::make_unique<File>()) {
    _file->handle = SndfileHandle(path, SFM_WRITE, SF_FORMAT_WAV | SF_FORMAT_PCM_16, 2, Mixer::kRate);
    if (!_file->handle) throw InvalidOperation(path + " cannot be written");
}

// Defined here because unique_ptr needs the complete File to delete it.
SoundRecorder::~SoundRecorder() = default;

void SoundRecorder::TakeFrame() {
    // Two channels: a rate of 48000 would give 1600 samples.
    std::array<int16_t, Mixer::kRate / 60 * 2> samples;
    _file->mixer.Fill(samples);
    _file->handle.write(samples.data(), samples.size());
}

}  // namespace Engine
