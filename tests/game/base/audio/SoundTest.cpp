#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "support/DrawingTest.h"
#include "support/SilentAudio.h"

using namespace quillmarn;
using support::SilentAudio;

namespace {

class SoundTest : public testing::Test {
protected:
    SoundTest() {
        engine::Engine::audio = &audio;
        engine::Engine::files = &files;
        engine::Engine::graphics = &graphics;
        graphics.delta = 1 / 64.0f;
        Settings::masterVolume = 0.5f;
    }
    ~SoundTest() override {
        engine::Engine::audio = nullptr;
        engine::Engine::files = nullptr;
        engine::Engine::graphics = nullptr;
    }
    void frames(int count) {
        for (int i = 0; i < count; i++) music.update(), sound.update();
    }

    SilentAudio audio;
    support::MemoryFiles files;
    support::StillGraphics graphics;
    MusicMaster music;
    SoundMaster sound;
};

constexpr int SECOND = 64;
constexpr float FULL = 0.25f, GONE = -1;

float loudnessOf(std::string_view piece) {
    for (const auto& [file, volume] : SilentAudio::playing)
        if (file.find(piece) != std::string::npos) return volume;
    return GONE;
}

TEST_F(SoundTest, TheSettingsSayHowLoud) {
    Settings::soundVolume = 1;
    Settings::musicVolume = 0.2f;
    const auto loudness = [](int64_t id) { return SilentAudio::sounding.at(id); };
    EXPECT_FLOAT_EQ(loudness(sound.play("UI_CLICK_1")), 0.5f);
    EXPECT_EQ(SilentAudio::played.back(), "audio/sound/WUMO_SFX_UIClick_1_v2.wav");
    EXPECT_FLOAT_EQ(loudness(sound.playSound("ORB_FROST_EVOKE", true)), 0.1f);
    EXPECT_FLOAT_EQ(loudness(sound.playAtVolumeScale("VO_CULTIST_1A", 2)), 1);
    EXPECT_FLOAT_EQ(loudness(sound.loopSoundAtVolume("WIND", 0.8f)), 0.8f);
    EXPECT_EQ(sound.play("ui_click_1"), 0);
}

TEST_F(SoundTest, AFadingLoopStopsAfterFiveSeconds) {
    const int64_t id = sound.loopSound("AMBIANCE_BOTTOM");
    sound.fadeOutInstance("AMBIANCE_BOTTOM", id);
    frames(160);
    EXPECT_NEAR(SilentAudio::sounding.at(id), 0.125f, 0.0001f);
    frames(159);
    EXPECT_TRUE(SilentAudio::sounding.contains(id));
    frames(1);
    EXPECT_FALSE(SilentAudio::sounding.contains(id));
}

TEST_F(SoundTest, TheShopsTuneTakesThePlaceOfTheThemeAndGivesItBack) {
    const auto expectAfter = [&](int seconds, float theme, float shop) {
        frames(seconds * SECOND);
        EXPECT_NEAR(loudnessOf("MenuTheme"), theme, 0.0001f);
        EXPECT_NEAR(loudnessOf("Merchant"), shop, 0.0001f);
    };
    music.switchMainTrack("MENU");
    expectAfter(0, 0, GONE);
    expectAfter(2, FULL / 2, GONE);
    expectAfter(2, FULL, GONE);
    music.startTemporaryTrack("SHOP");
    expectAfter(2, FULL / 2, FULL / 2);
    expectAfter(2, 0, FULL);
    Settings::musicVolume = 1;
    expectAfter(1, 0, 2 * FULL);
    music.returnToMainTrack();
    expectAfter(2, FULL, FULL);
    expectAfter(2, 2 * FULL, GONE);
    music.fadeOutMainTracks();
    expectAfter(2, FULL, GONE);
    music.fadeOutMainTracks(); // the fade does not begin again
    expectAfter(2, GONE, GONE);
}

TEST_F(SoundTest, AnEliteThatWakesWhileTheShopFadesHasItsMusic) {
    music.switchMainTrack("MENU");
    music.startTemporaryTrack("SHOP");
    frames(4 * SECOND);
    music.returnToMainTrack();
    music.preloadTemporaryTrack("ELITE");
    frames(SECOND);
    EXPECT_EQ(loudnessOf("Elite"), GONE);
    music.startPreloadedTrack();
    frames(SECOND / 4);
    EXPECT_EQ(loudnessOf("Elite"), FULL);
    EXPECT_EQ(loudnessOf("MenuTheme"), 0);
}

TEST_F(SoundTest, ATrackThatWasNeverWokenIsNotHeardInALaterRoom) {
    music.preloadTemporaryTrack("ELITE");
    music.returnToMainTrack();
    music.preloadTemporaryTrack("BOSS_BOTTOM");
    music.startPreloadedTrack();
    frames(SECOND);
    EXPECT_EQ(loudnessOf("Elite"), GONE);
    EXPECT_EQ(loudnessOf("Boss1"), FULL);
}

TEST_F(SoundTest, WhatABossFallsToIsHeardWithoutItsMusic) {
    music.startTemporaryTrackAtOnce("BOSS_BOTTOM");
    frames(SECOND);
    music.silenceTemporaryTracksAtOnce();
    frames(1);
    EXPECT_EQ(loudnessOf("Boss1"), GONE);
}

TEST_F(SoundTest, AKeyReachesNoFileOutsideTheMusic) {
    for (const char* key : {"../sound/bowling.ogg", "/etc/hostname", ""}) music.startTemporaryTrack(key);
    EXPECT_TRUE(SilentAudio::playing.empty());
}

TEST_F(SoundTest, AnActDrawsItsThemeOnceWhetherAnybodyListensOrNot) {
    static std::optional<Random> misc;
    const auto before = std::exchange(MusicMaster::themeStream, [] { return &*misc; });
    const struct {
        const char *key, *piece;
        int seed, draws;
    } cases[] = {{"Vadidova", "Level1-2", 1, 1},  {"Vadidova", "Level1_New", 3, 1},
                 {"VerOvidev", "Level3-2", 4, 1}, {"DuvAvuvir", "Act4", 1, 0},
                 {"MENU", "MenuTheme", 1, 0},     {"Nowhere", "Level1_New", 1, 0}};
    for (const auto& [key, piece, seed, draws] : cases)
        for (const bool isHeard : {true, false}) {
            engine::Engine::audio = isHeard ? &audio : nullptr;
            misc.emplace(seed);
            music.stopAllTracks();
            music.switchMainTrack(key);
            EXPECT_EQ(loudnessOf(piece), isHeard ? 0 : GONE) << key;
            EXPECT_EQ(misc->counter, draws) << key;
        }
    MusicMaster::themeStream = before;
}

} // namespace
