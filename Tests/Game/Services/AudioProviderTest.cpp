/*
 * Checks the sounds of the game: the recordings themselves, the choice of a clip for an effect,
 * and the provider that plays effects and music. The fixture registers a store and an
 * AudioProvider as services, and the tests read the result from the AudioSources in the scene
 * instead of asking the provider. The switches for sound live in the store. Time passes only by
 * running frames, which is how one-shot effects come to their end.
 */
#include "Game/Services/AudioProvider.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "Engine/Files/Assets.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Core/ServiceBatch.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Game/Regions/RegionFactory.h"
#include "Tests/Support/ProcessEach.h"

using namespace ZazaVediv;
using namespace ZazaVediv::Framework;
using Engine::AudioSource;

namespace {

class AudioProviderTest : public testing::Test {
  protected:
    AudioProviderTest() {
        // Puts the loop back before the services are loaded. Both members are made by their
        // initialisers, so they already exist here.
        Engine::Loop::Reset();
        auto& services = ServiceLocator::Instance();
        services.LoadServices(ServiceBatch().Add<IPersistencyService>(store).Add<Plonko::IMusicAudio>(audio));
    }

    static int CountPlaying(const char* player) {
        int count = 0;
        for (const AudioSource* source : Engine::Scene::Find(player)->GetAllInChildren<AudioSource>()) {
            // IsPlaying adds 1 or 0, so this counts the sources that sound, not those that exist.
            count += source->IsPlaying();
        }
        return count;
    }
    static AudioSource& MusicSource() { return *Engine::Scene::Find("MusicPlayer")->Get<AudioSource>(); }

    std::shared_ptr<PersistencyService> store = std::make_shared<PersistencyService>();
    std::shared_ptr<Plonko::AudioProvider> audio = std::make_shared<Plonko::AudioProvider>();
};

}  // namespace

PROCESS_EACH(AudioProviderTest);

TEST_F(AudioProviderTest, EverySoundOfTheCatalogueIsThereAndBeginsAndEndsWithoutAClick) {
    const auto table = nlohmann::json::parse(Engine::Assets::Read("Data/AudioData.json"));
    for (const char* music : {"inGameMusic", "menuMusic"}) {
        EXPECT_GT(Engine::AudioClip::Load(table[music].get<std::string>()).Seconds(), 60) << music;
    }
    for (const Plonko::RegionData& region : Plonko::RegionFactory::Load().regions) {
        if (region.music.empty()) continue;  // it has the one for all
        EXPECT_GT(Engine::AudioClip::Load(region.music).Seconds(), 50) << region.id;
    }
    for (const auto& [effect, paths] : table["effects"].items()) {
        for (const std::string path : paths) {
            const Engine::AudioClip clip = Engine::AudioClip::Load(path);
            // Stops before the samples are read, as a missing clip has no first or last one.
            ASSERT_TRUE(clip) << path;
            const auto& samples = clip.GetRecording().samples;
            // A recording that starts or ends far from zero jumps from or to silence, which is
            // heard as a click. 299 still passes on either side of zero, 300 does not.
            EXPECT_LT(std::abs(samples.front()), 300) << path;
            EXPECT_LT(std::abs(samples.back()), 300) << path;
        }
    }
}

TEST_F(AudioProviderTest, AVolleyClimbsAndTheNextOneBeginsAtTheBottom) {
    Plonko::AudioData sounds = Plonko::AudioData::Load();
    // Plays hits three frames apart and returns how many of them got the given clip. The second
    // request in the same frame must come back empty.
    const auto volley = [&](int hits, const char* path) {
        const Engine::AudioClip clip = Engine::AudioClip::Load(path);
        int heard = 0;
        for (int i = 0; i < hits; ++i) {
            heard += sounds.GetEffectClip("enemyhit") == clip;
            EXPECT_FALSE(sounds.GetEffectClip("enemyhit")) << "two hits at once are one sound";
            for (int frame = 0; frame < 3; ++frame) Engine::Loop::RunFrame(false);
        }
        return heard;
    };
    // The volleys follow each other without a break, so they are one climb: 100 hits do not reach
    // enemyhit10, the next 200 do, and after that enemyhit1 does not return.
    EXPECT_EQ(volley(100, "enemyhit10"), 0);
    EXPECT_GT(volley(200, "enemyhit10"), 10);
    EXPECT_EQ(volley(100, "enemyhit1"), 0);
    // A pause of 130 frames ends the volley. The 20 hits after it start low again and so do not
    // reach the top.
    for (int i = 0; i < 130; ++i) Engine::Loop::RunFrame(false);
    EXPECT_EQ(volley(20, "enemyhit10"), 0);
}

TEST_F(AudioProviderTest, FourteenEffectsSoundAtATime) {
    // An unknown name is passed over and takes up no source; of the 15 that follow, one finds no
    // room.
    audio->PlayEffect("no such effect", 1, 1, false);
    for (int i = 0; i < 15; ++i) audio->PlayEffect("levelwon", 1, 1, false);
    EXPECT_EQ(CountPlaying("AudioPlayer"), 14);
    for (int i = 0; i < 120; ++i) Engine::Loop::RunFrame(false);
    EXPECT_EQ(CountPlaying("AudioPlayer"), 0);
}

TEST_F(AudioProviderTest, TheSwitchForEffectsIsStoredAndEndsLoopsAtOnce) {
    audio->PlayEffect("ghost", 1, 1, true);
    audio->PlayEffect("clouds", 1, 1, true);
    audio->PlayEffect("levelwon", 1, 1, false);
    audio->StopEffect("clouds");
    audio->ToggleAudio();
    EXPECT_TRUE(audio->IsMuted());
    EXPECT_FALSE(store->GetBool("sfx_enabled", true));
    audio->PlayEffect("levelwon", 1, 1, false);
    // The levelwon that had begun may play to its end. The loop is cut off, and the effect asked
    // for while muted does not start.
    EXPECT_EQ(CountPlaying("AudioPlayer"), 1);
    // Written past the provider, so it has to follow the store and not a copy of its own. Ghost
    // sounds again beside levelwon, while clouds, stopped by name, stays silent.
    store->SetBool("sfx_enabled", true);  // whoever writes it
    EXPECT_FALSE(audio->IsMuted());
    EXPECT_EQ(CountPlaying("AudioPlayer"), 2);
}

TEST_F(AudioProviderTest, OnePieceOfMusicPlaysUntilItIsSwitchedOff) {
    audio->PlayMusic(0.5f, 1);
    const Engine::AudioClip menu = MusicSource().clip;
    EXPECT_TRUE(MusicSource().IsPlaying());
    audio->SetMusic(Plonko::Music::InGame, "music_snow");
    // SetMusic only chooses the piece; the one that plays goes on until PlayMusic is called.
    EXPECT_EQ(MusicSource().clip, menu);
    audio->ToggleMusic();
    EXPECT_FALSE(MusicSource().IsPlaying());
    // Asked for while the music is off, the piece stays silent but is remembered: switching on
    // starts music_snow, not the menu's piece.
    audio->PlayMusic(1, 1);
    EXPECT_FALSE(MusicSource().IsPlaying());
    audio->ToggleMusic();
    EXPECT_TRUE(MusicSource().IsPlaying());
    EXPECT_EQ(MusicSource().clip, Engine::AudioClip::Load("music_snow"));
    // An empty name stands for the usual piece, so the menu gets back the clip it began with.
    audio->SetMusic(Plonko::Music::Menu, {});
    audio->PlayMusic(1, 1);
    EXPECT_EQ(MusicSource().clip, menu);
}
