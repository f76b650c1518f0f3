/*
 * Checks the mixer by fetching samples from it, the audio source by counting frames, and the way
 * to the sound card by letting SDL write to a file. The mixer tests play a known tone and measure
 * its loudness and number of waves. Their time passes as samples are fetched, so a call to Heard
 * whose result is dropped is a way of waiting. SpeakerTest sleeps between frames instead, because
 * sound is fetched in real time there.
 */
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <memory>
#include <sndfile.hh>
#include <thread>
#include <utility>
#include <vector>

#include "Engine/Files/Assets.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Sound/AudioSource.h"
#include "Engine/Sound/Mixer.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;

namespace {

// A steady tone of 441 Hz: 100 pairs of samples a wave.
AudioClip Tone(float seconds, float loudness = 4000) {
    AudioClip::Samples samples(static_cast<size_t>(seconds * Mixer::kRate) * 2);
    for (size_t i = 0; i < samples.size(); ++i) {
        // i / 2 gives the left and right sample of a pair the same value. The step is 2 pi / 100,
        // so a wave takes 100 pairs: 44100 / 441.
        samples[i] = static_cast<int16_t>(loudness * std::sin(static_cast<float>(i / 2) * 0.06283185f));
    }
    return AudioClip(std::move(samples));
}

std::vector<int16_t> Heard(Mixer& mixer, float seconds) {
    std::vector<int16_t> samples(static_cast<size_t>(seconds * Mixer::kRate) * 2);
    mixer.Fill(samples);
    return samples;
}
int Loudest(const std::vector<int16_t>& samples) {
    int loudest = 0;
    for (const int sample : samples) loudest = std::max(loudest, std::abs(sample));
    return loudest;
}
int Waves(const std::vector<int16_t>& samples) {
    int waves = 0;
    // Looks at the left side and counts climbs from below zero. The start of a tone has nothing
    // before it and is not counted, so the tests allow for a wave more or less.
    for (size_t i = 2; i < samples.size(); i += 2) waves += samples[i - 2] < 0 && samples[i] >= 0;
    return waves;
}

}  // namespace

TEST(MixerTest, PlaysAtItsVolumeAndPitchToTheEndOrRoundAndRound) {
    Mixer mixer;
    mixer.Play(Tone(0.1f), {.volume = 0.5f, .pitch = 2});
    const auto heard = Heard(mixer, 0.1f);
    EXPECT_NEAR(Loudest(heard), 2000, 20);
    EXPECT_NEAR(Waves(heard), 44, 1);  // as many as in the whole clip, in half the time
    // At pitch 2 the clip is over after 0.05 seconds, half of what was fetched. Ten samples are
    // left out as a margin.
    EXPECT_EQ(Loudest({heard.begin() + static_cast<int>(heard.size()) / 2 + 10, heard.end()}), 0);
    const auto voice = mixer.Play(Tone(0.1f), {.loop = true});
    EXPECT_NEAR(Waves(Heard(mixer, 1)), 441, 5);
    mixer.Pause(*voice, true);
    // The fade after a pause or stop falls into this stretch, which is dropped before silence is
    // measured.
    Heard(mixer, 0.1f);
    EXPECT_EQ(Loudest(Heard(mixer, 0.1f)), 0);
    mixer.Pause(*voice, false);
    EXPECT_NEAR(Loudest(Heard(mixer, 0.1f)), 4000, 20);
    mixer.Stop(*voice);
    Heard(mixer, 0.1f);
    EXPECT_EQ(Loudest(Heard(mixer, 0.1f)), 0);
}

TEST(MixerTest, WhatWasStoppedIsLetGo) {
    Mixer mixer;
    for (const bool isPaused : {false, true}) {
        auto playing = mixer.Play(Tone(0.1f), {.loop = true});
        Heard(mixer, 0.1f);
        mixer.Pause(*playing, isPaused);
        Heard(mixer, 0.1f);
        mixer.Stop(*playing);
        // Takes away the test's own pointer. The temporary ends with this statement, and from then
        // on the voice lives as long as the mixer holds it.
        const std::weak_ptr voice = std::exchange(playing, nullptr);
        EXPECT_FALSE(voice.expired());  // it still fades out
        Heard(mixer, 0.1f);
        EXPECT_TRUE(voice.expired());
    }
}

TEST(MixerTest, ManySoundsAtOnceAreSoftenedInsteadOfCutOff) {
    Mixer mixer;
    // Five tones in step add up to 60000, while a sample can hold 32767.
    for (int i = 0; i < 5; ++i) mixer.Play(Tone(0.1f, 12000), {});
    const auto heard = Heard(mixer, 0.05f);
    EXPECT_GT(Loudest(heard), 30000);
    // A wave that was cut off would stay at its limit for many samples.
    int longest = 0, same = 0;
    // Steps by two to stay on the left side. Cut off at 32767, a wave of 60000 would be flat for
    // about 32 pairs on end.
    for (size_t i = 2; i < heard.size(); i += 2) {
        same = heard[i] == heard[i - 2] ? same + 1 : 0;
        longest = std::max(longest, same);
    }
    EXPECT_LT(longest, 10);
}

TEST(MixerTest, AVolleyOfSoundsIsLittleLouderThanAFew) {
    Mixer mixer;
    std::vector<int> loudest;
    // The first half second of a volley is dropped and the second one measured. Two more seconds
    // outlast the tones, so the volleys do not overlap.
    for (const int count : {1, 4, 10}) {
        for (int i = 0; i < count; ++i) mixer.Play(Tone(1), {});
        Heard(mixer, 0.5f);
        loudest.push_back(Loudest(Heard(mixer, 0.5f)));
        Heard(mixer, 2);
    }
    EXPECT_NEAR(loudest[0], 4000, 20);
    EXPECT_GT(loudest[1], 1.3f * 4000);
    EXPECT_GT(loudest[2], loudest[1]);
    // Added up plainly, ten tones in step would reach 40000.
    EXPECT_LT(loudest[2], 3 * 4000);
}

TEST(MixerTest, APauseKeepsThePlaceOfEverything) {
    Mixer mixer;
    mixer.Play(Tone(0.2f), {});
    Heard(mixer, 0.1f);
    mixer.PauseAll(true);
    Heard(mixer, 0.01f);
    EXPECT_EQ(Loudest(Heard(mixer, 1)), 0);
    mixer.PauseAll(false);
    // Almost half of the tone is left, because the silent second used up none of it.
    EXPECT_GT(Loudest(Heard(mixer, 0.05f)), 3900);
}

TEST(MixerTest, MusicIsReadWhileItPlaysAndGoesRoundWithoutAGap) {
    const TemporaryFolder assets;
    std::filesystem::create_directory(assets / "Sounds");
    const AudioClip tone = Tone(0.5f);
    const AudioClip::Samples& samples = tone.GetRecording().samples;
    // The handle is a temporary, so the file is closed and complete once this statement ends. The
    // length counts single samples, not pairs.
    SndfileHandle(assets / "Sounds/tune.ogg", SFM_WRITE, SF_FORMAT_OGG | SF_FORMAT_VORBIS, 2, Mixer::kRate)
        .write(samples.data(), static_cast<sf_count_t>(samples.size()));
    Assets::TakeFrom(assets.Path());
    const AudioClip clip = AudioClip::Load("tune");
    EXPECT_EQ(clip.Seconds(), 0.5f);

    Mixer mixer;
    mixer.Play(clip, {.loop = true});
    // Volume -1 turns the same tone upside down, so the two cancel out. Two seconds take the clip
    // round four times, and a gap at a seam would leave the other tone at its full 4000.
    mixer.Play(tone, {.volume = -1, .loop = true});  // what is left of both is what packing has changed
    EXPECT_LT(Loudest(Heard(mixer, 2)), 400);
}

TEST(AudioSourceTest, TheGamesClockTellsWhenASoundIsOver) {
    Loop::Reset();
    auto& source = SceneObject::Create("speaker").AddComponent<AudioSource>();
    const auto run = [](int frames) {
        for (int i = 0; i < frames; ++i) Loop::RunFrame(false);
    };
    EXPECT_FALSE(source.IsPlaying());
    source.Play();  // nothing, without a clip
    EXPECT_FALSE(source.IsPlaying());
    source.clip = Tone(0.5f);
    source.Play();
    // At 60 frames a second the clip lasts 30 frames: it still plays after 29 and is over after
    // one more.
    run(29);
    EXPECT_TRUE(source.IsPlaying());
    run(1);
    EXPECT_FALSE(source.IsPlaying());

    source.pitch = 2;
    source.Play();
    // Pitch 2 shortens the clip to 15 frames: 10 before the pause, then 4 and 1. Position counts
    // seconds of the clip, 10 / 60 * 2 = 1/3, and the paused frames add nothing.
    run(10);
    source.Pause();
    run(100);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_NEAR(source.Position(), 1.0f / 3, 1e-3f);
    source.Resume();
    run(4);
    EXPECT_TRUE(source.IsPlaying());
    run(1);
    EXPECT_FALSE(source.IsPlaying());

    source.loop = true;
    source.Play();
    run(1000);
    EXPECT_TRUE(source.IsPlaying());
    source.Object().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
}

namespace {

// The sound card is a file.
class SpeakerTest : public testing::Test {
  protected:
    // SDL's disk driver writes to this file what it would play. The variables have to be set
    // before sound is opened. While the folder "plugged" is missing, the file cannot be created,
    // and that stands for a missing card.
    void Play() {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
        Loop::Reset();
        auto& source = SceneObject::Create("speaker").AddComponent<AudioSource>();
        source.clip = Tone(0.5f);
        source.loop = true;
        source.Play();
    }
    static void RunFrames() {
        for (int i = 0; i < 5; ++i) {
            Loop::RunFrame(false);
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
        }
    }

    const TemporaryFolder folder;
    const std::string file = folder / "plugged/sound";
};
PROCESS_EACH(SpeakerTest);

}  // namespace

TEST_F(SpeakerTest, SoundComesWithTheCardAndRestsInTheBackground) {
    Play();
    // How many bytes come in a moment, once the frames before it have run.
    const auto heard = [&] {
        const auto size = [&] { return std::filesystem::exists(file) ? std::filesystem::file_size(file) : 0; };
        RunFrames();
        const auto before = size();
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        return size() - before;
    };
    EXPECT_EQ(heard(), 0);
    std::filesystem::create_directory(folder / "plugged");
    // The card may be noticed late. A try takes 5 * 50 + 200 = 450 milliseconds, so the test gives
    // up after about nine seconds.
    for (int tries = 0; heard() == 0; ++tries) ASSERT_LT(tries, 20);
    Loop::Pause(true);
    EXPECT_EQ(heard(), 0);
    Loop::Pause(false);
    EXPECT_GT(heard(), 0);
}

// A pipe holds up whoever opens it, until somebody reads what comes.
TEST_F(SpeakerTest, AServerThatHangsHoldsUpNeitherTheGameNorItsEnd) {
    std::filesystem::create_directory(folder / "plugged");
    ASSERT_EQ(mkfifo(file.c_str(), 0600), 0);
    std::signal(SIGPIPE, SIG_IGN);  // it goes on playing when the pipe has been read
    const auto playAndEnd = [&] {
        Play();
        RunFrames();
        std::exit(0);
    };
    // The child has to end although nobody reads its pipe. It runs before Play is called in this
    // process, so it inherits no sound that is under way.
    EXPECT_EXIT(playAndEnd(), testing::ExitedWithCode(0), "");

    Play();
    RunFrames();
    std::vector<int16_t> samples(Mixer::kRate);
    // Opening the pipe for reading releases the writer. The samples fetched are half a second of
    // pairs.
    std::ifstream(file).read(reinterpret_cast<char*>(samples.data()), Mixer::kRate * sizeof(int16_t));
    EXPECT_NEAR(Loudest(samples), 4000, 20);
}

TEST(AudioClipTest, AMissingSoundIsToldOnceAndSilent) {
    const LogWatch log;
    for (int i = 0; i < 2; ++i) EXPECT_FALSE(AudioClip::Load("no/such"));
    EXPECT_EQ(log.Count(Log::Channel::Warning), 1);
    EXPECT_TRUE(log.Contains("no/such"));
}
