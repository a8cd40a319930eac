#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Settings.h"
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
        for (int i = 0; i < count; i++) sound.update();
    }

    SilentAudio audio;
    support::MemoryFiles files;
    support::StillGraphics graphics;
    SoundMaster sound;
};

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

} // namespace
