#include "engine/FileHandle.h"
#include "platform/host/ConsoleAudio.h"
#include "platform/host/ImaWav.h"
#include "sound/encode.h"
#include "support/DrawingTest.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cmath>
#include <mutex>
#include <numbers>
#include <thread>

using namespace std::chrono_literals;
using platform::ConsoleAudio;
using platform::ImaWav;

namespace {

std::string number(uint32_t value, int bytes) {
    std::string text;
    for (int i = 0; i < bytes; i++) text += char(value >> (8 * i));
    return text;
}

std::string wav(int channels, int blockAlign, const std::string& chunks) {
    return "RIFF" + number(0, 4) + "WAVEfmt " + number(16, 4) + number(17, 2) + number(channels, 2) +
           number(44100, 4) + number(0, 4) + number(blockAlign, 2) + number(4, 2) + chunks;
}

std::string data(size_t size) { return "data" + number(uint32_t(size), 4) + std::string(size, '\0'); }

TEST(ImaWav, ReadsWholeBlocksAndNothingElse) {
    const std::string oddList = "LIST" + number(3, 4) + "abc" + '\0';
    const struct {
        const char* what;
        std::string file;
        int samplesPerBlock; // 0: refused
    } cases[] = {
        {"stereo", wav(2, 2048, data(4096)), 2041},
        {"mono", wav(1, 512, data(512)), 1017},
        {"a chunk of odd length before the data", wav(1, 512, oddList + data(512)), 1017},
        {"no channels", wav(0, 512, data(512)), 0},
        {"half a block", wav(1, 512, data(700)), 0},
        {"a file cut off", wav(1, 512, data(1024)).substr(0, 700), 0},
        {"a chunk larger than any file", wav(1, 512, "LIST" + number(0xfffffff8, 4) + data(512)), 0},
        {"a file cut off in its head", wav(1, 512, "").substr(0, 30), 0},
        {"something else", "OggS" + std::string(100, '\0'), 0},
    };
    for (const auto& test : cases) {
        const auto sound = ImaWav::read(test.file);
        EXPECT_EQ(sound ? sound->samplesPerBlock : 0, test.samplesPerBlock) << test.what;
    }
}

// Listens to what would come out of the loudspeakers.
class AudioTest : public testing::Test {
protected:
    static constexpr double PITCH = 500;

    static bundle::Wave hum(double seconds) {
        bundle::Wave wave(bundle::samples(seconds));
        for (size_t i = 0; i < wave.size(); i++) {
            wave[i] = float(0.5 * std::sin(2 * std::numbers::pi * PITCH * double(i) / bundle::rate));
        }
        return wave;
    }

    AudioTest() {
        engine::Engine::files = &files;
        files.contents["hum.wav"] = bundle::encodeWav(hum(0.3));
        files.contents["hum.ogg"] = bundle::encodeVorbis(hum(0.3), hum(0.3));
        files.contents["long.ogg"] = bundle::encodeVorbis(hum(3), hum(3));
    }

    ~AudioTest() override { engine::Engine::files = nullptr; }

    static bool within(std::chrono::seconds limit, const auto& isTrue) {
        const auto end = std::chrono::steady_clock::now() + limit;
        while (!isTrue()) {
            if (std::chrono::steady_clock::now() > end) return false;
            std::this_thread::sleep_for(5ms);
        }
        return true;
    }

    // The loudest moment of the next tenth of a second, and how often a second the wave comes round in it.
    struct Heard {
        float peak;
        double pitch;
    };
    Heard listen() {
        {
            const std::lock_guard guard(lock);
            heard.clear();
        }
        within(5s, [&] {
            const std::lock_guard guard(lock);
            return heard.size() >= 4410;
        });
        const std::lock_guard guard(lock);
        Heard result{0, 0};
        bool wasLow = false;
        for (const float sample : heard) {
            result.peak = std::max(result.peak, std::abs(sample));
            // The faint rustle where a loop begins anew is no wave.
            if (wasLow && sample > 0.02f) result.pitch += 44100.0 / double(heard.size());
            wasLow = sample < -0.02f || (wasLow && sample <= 0.02f);
        }
        return result;
    }

    support::MemoryFiles files;
    std::mutex lock;
    std::vector<float> heard; // left
    std::optional<ConsoleAudio> audio{[this](std::span<const float> samples) {
        const std::lock_guard guard(lock);
        for (size_t i = 0; i < samples.size(); i += 2) heard.push_back(samples[i]);
    }};
};

TEST_F(AudioTest, AnEffectSoundsAsItWasMadeAndAsLoudAsAsked) {
    files.contents["hum.wav"] = bundle::encodeWav(hum(5)); // no seam of the loop comes by meanwhile
    const auto sound = audio->newSound(files.internalFile("hum.wav"));
    const int64_t id = sound->loop(1);
    std::this_thread::sleep_for(50ms);
    const Heard loud = listen();
    EXPECT_NEAR(loud.pitch, PITCH, 15);
    EXPECT_GT(loud.peak, 0.2);

    sound->setVolume(id, 0.5f);
    std::this_thread::sleep_for(50ms);
    EXPECT_NEAR(listen().peak, loud.peak / 2, 0.03);

    sound->stop(id);
    std::this_thread::sleep_for(50ms);
    EXPECT_LT(listen().peak, 0.01);
}

TEST_F(AudioTest, ThePlayerMayWantSilenceWhileElsewhere) {
    const auto sound = audio->newSound(files.internalFile("hum.wav"));
    sound->loop(1);
    for (const bool isMuted : {false, true}) {
        audio->muteInBackground(isMuted);
        audio->setFocus(false);
        std::this_thread::sleep_for(50ms);
        EXPECT_EQ(listen().peak < 0.01, isMuted);
    }
    audio->setFocus(true);
    std::this_thread::sleep_for(50ms);
    EXPECT_GT(listen().peak, 0.2);
}

TEST_F(AudioTest, AnOldIdNeverReachesANewerSound) {
    const auto sound = audio->newSound(files.internalFile("hum.wav"));
    const int64_t old = sound->play(1);
    sound->stop(old);
    sound->loop(1);
    sound->stop(old);
    sound->setVolume(old, 0);
    std::this_thread::sleep_for(50ms);
    EXPECT_GT(listen().peak, 0.2);
}

TEST_F(AudioTest, ManyEffectsMakeRoomForOneAnother) {
    const auto sound = audio->newSound(files.internalFile("hum.wav"));
    for (int round = 0; round < 2; round++) {
        for (int i = 0; i < 200; i++) EXPECT_NE(sound->play(0.001f), engine::Sound::FAILED);
        std::this_thread::sleep_for(500ms);
    }
}

TEST_F(AudioTest, MusicEndsAndCanBePlayedAgain) {
    const auto music = audio->newMusic(files.internalFile("hum.ogg"));
    EXPECT_FALSE(music->isPlaying());
    for (int time = 0; time < 2; time++) {
        music->play();
        EXPECT_TRUE(music->isPlaying());
        std::this_thread::sleep_for(50ms);
        EXPECT_NEAR(listen().pitch, PITCH, 15);
        EXPECT_TRUE(within(5s, [&] { return !music->isPlaying(); }));
    }
}

TEST_F(AudioTest, LoopingMusicGoesOnUntilItIsDisposed) {
    const auto music = audio->newMusic(files.internalFile("hum.ogg"));
    music->setLooping(true);
    music->play();
    std::this_thread::sleep_for(900ms);
    EXPECT_NEAR(listen().pitch, PITCH, 25);
    music->dispose();
    music->dispose();
    std::this_thread::sleep_for(50ms);
    EXPECT_LT(listen().peak, 0.01);
    EXPECT_FALSE(music->isPlaying());
}

TEST_F(AudioTest, WhatIsMissingIsSilent) {
    files.contents["noise.ogg"] = std::string(5000, 'x');
    const auto sound = audio->newSound(files.internalFile("nowhere.wav"));
    EXPECT_NE(sound->play(1), engine::Sound::FAILED);
    for (const char* file : {"nowhere.ogg", "noise.ogg"}) {
        const auto music = audio->newMusic(files.internalFile(file));
        music->play();
        music->setVolume(0.25f);
        EXPECT_FALSE(music->isPlaying());
        EXPECT_EQ(music->getVolume(), 0.25f);
    }
}

TEST_F(AudioTest, LeavingTheGameEndsAllMusic) {
    const auto sound = audio->newSound(files.internalFile("hum.wav"));
    const auto music = audio->newMusic(files.internalFile("long.ogg"));
    music->play();
    const int64_t id = sound->loop(1);
    audio.reset();
    EXPECT_FALSE(music->isPlaying());
    music->play();
    music->setVolume(1);
    sound->stop(id);
    EXPECT_EQ(sound->play(1), engine::Sound::FAILED);
}

} // namespace
