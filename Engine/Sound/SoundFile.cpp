/*
 * Lets libsndfile decode from memory through callbacks that work on a Reader's content and
 * position. The constructor opens the file and refuses a form that the mixer could not play as it
 * is. Read then moves on through the sound and hands out stereo, even from a mono file, until
 * Rewind goes back to the start.
 */
#include "Engine/Sound/SoundFile.h"

#include <sndfile.h>

#include <algorithm>

#include "Engine/Core/Error.h"
#include "Engine/Sound/Mixer.h"

namespace Engine {

struct SoundFile::Reader {
    std::string_view content;
    sf_count_t at = 0;
    SF_INFO info{};
    SNDFILE* file = nullptr;

    // How the library finds its way in memory
    static Reader& Of(void* reader) { return *static_cast<Reader*>(reader); }
    static sf_count_t Size(void* reader) { return static_cast<sf_count_t>(Of(reader).content.size()); }
    static sf_count_t Tell(void* reader) { return Of(reader).at; }
    static sf_count_t Seek(sf_count_t offset, int from, void* reader) {
        const sf_count_t origin = from == SEEK_SET ? 0 : from == SEEK_CUR ? Tell(reader) : Size(reader);
        // Kept within the content, so that the count in Read can't fall below 0.
        return Of(reader).at = std::clamp<sf_count_t>(origin + offset, 0, Size(reader));
    }
    static sf_count_t Read(void* to, sf_count_t count, void* reader) {
        count = std::min(count, Size(reader) - Tell(reader));
        std::copy_n(Of(reader).content.data() + Tell(reader), count, static_cast<char*>(to));
        Of(reader).at += count;
        return count;
    }
};

SoundFile::SoundFile(std::string_view content) : _reader(std::make_unique<Reader>(Reader{content})) {
    static SF_VIRTUAL_IO memory{Reader::Size, Reader::Seek, Reader::Read, nullptr, Reader::Tell};
    const SF_INFO& info = _reader->info;
    _reader->file = sf_open_virtual(&memory, SFM_READ, &_reader->info, _reader.get());
    if (!_reader->file) throw FormatError(sf_strerror(nullptr));
    if (info.samplerate == Mixer::kRate && info.channels <= 2 && info.frames > 0) return;
    // A constructor that throws is not followed by the destructor, so the file has to be closed
    // here.
    sf_close(_reader->file);
    throw FormatError("it is empty, or not in one or two channels of 44100 Hz");
}

SoundFile::~SoundFile() { sf_close(_reader->file); }

size_t SoundFile::Pairs() const { return static_cast<size_t>(_reader->info.frames); }

size_t SoundFile::Read(std::span<int16_t> samples) {
    const auto wanted = static_cast<sf_count_t>(samples.size() / 2);
    const auto pairs = static_cast<size_t>(sf_readf_short(_reader->file, samples.data(), wanted));
    if (_reader->info.channels == 1) {
        // One channel fills just the front of the buffer. Spreading goes from the back, or samples
        // would be overwritten before they are copied: of three, 2 goes to 4 and 5, then 1 to 2
        // and 3.
        for (size_t i = pairs; i-- > 0;) samples[2 * i] = samples[2 * i + 1] = samples[i];
    }
    return pairs * 2;
}

void SoundFile::Rewind() { sf_seek(_reader->file, 0, SEEK_SET); }

}  // namespace Engine
