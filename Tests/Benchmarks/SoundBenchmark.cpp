#include <benchmark/benchmark.h>

#include <vector>

#include "Engine/Sound/Mixer.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Services/AudioData.h"

using namespace ZazaVediv::Plonko;

// A sound is read when it is first heard, in the middle of a frame. Music may take 4 ms.
static void LoadMusic(benchmark::State& state) {
    const AudioData sounds = AudioData::Load();
    for (auto _ : state) benchmark::DoNotOptimize(sounds.GetMusic(Music::InGame));
}
BENCHMARK(LoadMusic)->Iterations(1)->Unit(benchmark::kMillisecond);

// A tenth of a second of a full battle: music, and as many effects as can be heard at a time. It may take 1 ms.
static void MixBattle(benchmark::State& state) {
    AudioData sounds = AudioData::Load();
    Engine::Mixer mixer;
    mixer.Play(sounds.GetMusic(Music::InGame), {.loop = true});
    const Engine::AudioClip hit = sounds.GetEffectClip("enemyhit");  // a second one at once would be silent
    for (int i = 0; i < 14; ++i) mixer.Play(hit, {.pitch = 1.1f, .loop = true});
    std::vector<int16_t> samples(Engine::Mixer::kRate / 10 * 2);
    for (auto _ : state) mixer.Fill(samples);
}
BENCHMARK(MixBattle)->Unit(benchmark::kMillisecond);
