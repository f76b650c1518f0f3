// Makes the files of Assets/Sounds from the recipes beside them, which are explained there. With names as arguments
// only those are made. Runs in the project's folder.

#include <ogg/ogg.h>

#include <sndfile.hh>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <exception>
#include <fstream>
#include <string>
#include <utility>
#include <vector>

#include "Engine/Core/Error.h"
#include "Engine/Files/Files.h"
#include "Tools/MakeSounds/Loudness.h"
#include "Tools/MakeSounds/Orchestra.h"
#include "Tools/MakeSounds/Tune.h"

namespace {

const std::string kFolder = "Assets/Sounds/";
constexpr float kHighestPeak = 0.7f;

struct Form {
    const char* ending;
    int format, channels;
    float loudness;  // LUFS
    float range;     // what is so many dB below the loudest passage does not count
};
constexpr Form kEffect = {".wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, 1, -20, 0};
constexpr Form kMusic = {".ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, 2, -25, 10};

// The library writes a random serial number on every page of an Ogg file. It becomes 0, so that a file changes only
// when its music does.
void NumberPages(const std::string& path) {
    const std::string music = Engine::ReadFile(path).value();
    ogg_sync_state pages;
    ogg_sync_init(&pages);
    const auto size = static_cast<long>(music.size());
    std::ranges::copy(music, ogg_sync_buffer(&pages, size));
    ogg_sync_wrote(&pages, size);
    std::ofstream file(path, std::ios::binary);
    for (ogg_page page; ogg_sync_pageout(&pages, &page) == 1;) {
        constexpr int kNumber = 14, kNumberEnd = 18;  // where it stands in a page's header
        std::fill(page.header + kNumber, page.header + kNumberEnd, 0);
        ogg_page_checksum_set(&page);
        file.write(reinterpret_cast<const char*>(page.header), page.header_len);
        file.write(reinterpret_cast<const char*>(page.body), page.body_len);
    }
    ogg_sync_clear(&pages);
    if (!file.flush()) throw Engine::InvalidOperation(path + " cannot be written");
}

void Write(const std::string& name, const Form& form, float level, Sound sound) {
    sound.Scale(std::pow(10.0f, (form.loudness + level - Loudness(sound, form.range)) / 20));
    const float peak = sound.Peak();
    if (peak > kHighestPeak) sound.Scale(kHighestPeak / peak);
    std::printf("%-20s %6.2f s %6.1f LUFS  peak %5.1f dB\n", name.c_str(), static_cast<float>(sound.Size()) / kRate,
                Loudness(sound, form.range), 20 * std::log10(sound.Peak()));

    std::vector<float> samples;
    for (size_t i = 0; i < sound.Size(); ++i) {
        const float left = sound.sides[0][i], right = sound.sides[1][i];
        if (form.channels == 2) samples.insert(samples.end(), {left, right});
        else samples.push_back((left + right) / 2);
    }
    const std::string path = kFolder + name + form.ending;
    SndfileHandle file(path, SFM_WRITE, form.format, form.channels, static_cast<int>(kRate));
    double quality = 0.2;
    file.command(SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof(quality));
    // Packed all at once, a long piece would need more memory than the library can have.
    constexpr size_t kPortion = 8192;
    for (size_t at = 0; at < samples.size(); at += kPortion) {
        const auto count = static_cast<sf_count_t>(std::min(kPortion, samples.size() - at));
        if (file.write(&samples[at], count) != count) throw Engine::InvalidOperation(path + " cannot be written");
    }
    file = {};  // which closes it
    if (&form == &kMusic) NumberPages(path);
}

void MakeSounds(const std::vector<std::string>& wanted) {
    const auto isWanted = [&](const std::string& name) {
        return wanted.empty() || std::ranges::find(wanted, name) != wanted.end();
    };
    Orchestra orchestra;
    orchestra.Learn(kFolder + "Recipes/Instruments.txt");
    for (const std::string& name : orchestra.Learn(kFolder + "Recipes/Effects.txt")) {
        if (!isWanted(name)) continue;
        const Recipe& recipe = orchestra.Get(name);
        const bool isOne = recipe.notes.size() < 2;
        for (size_t i = 0; i < std::max<size_t>(1, recipe.notes.size()); ++i) {
            Sound sound = orchestra.Play(name, recipe.notes.empty() ? 440 : recipe.notes[i], 1);
            sound.Trim();
            Write(name + (isOne ? "" : std::to_string(i + 1)), kEffect, recipe.level, std::move(sound));
        }
    }
    for (const std::string name :
         {"music_menu", "music_battle", "music_desert", "music_fast", "music_swamp", "music_snow", "music_lava"}) {
        if (!isWanted(name)) continue;
        Write(name, kMusic, 0, Tune::Read(kFolder + "Recipes/" + name + ".txt").Play(orchestra));
    }
}

}  // namespace

int main(int count, char** arguments) {
    try {
        MakeSounds({arguments + 1, arguments + count});
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
