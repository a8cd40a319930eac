#include "engine/FileHandle.h"
#include "platform/host/ConsoleAudio.h"
#include "platform/host/ImaWav.h"
#include "sound/encode.h"
#include "support/DrawingTest.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cmath>
#include <functional>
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

    bundle::Wave record(double seconds, const std::function<void()>& begin = {}) {
        {
            const std::lock_guard guard(lock);
            heard.clear();
        }
        if (begin) begin();
        within(5s, [&] {
            const std::lock_guard guard(lock);
            return heard.size() >= bundle::samples(seconds);
        });
        const std::lock_guard guard(lock);
        return heard;
    }

    // The loudest moment of a tenth of a second, and how many times a second its wave repeats.
    struct Heard {
        float peak;
        double pitch;
    };
    Heard listen() {
        record(0.05); // a sound that was just started or changed is heard a moment later
        const bundle::Wave wave = record(0.1);
        Heard result{0, 0};
        bool wasLow = false;
        for (const float sample : wave) {
            result.peak = std::max(result.peak, std::abs(sample));
            // The faint rustle where a loop begins anew is no wave.
            if (wasLow && sample > 0.02f) result.pitch += 44100.0 / double(wave.size());
            wasLow = sample < -0.02f || (wasLow && sample <= 0.02f);
        }
        return result;
    }

    support::MemoryFiles files;
    std::mutex lock;
    bundle::Wave heard; // the left channel
    std::optional<ConsoleAudio> audio{[this](std::span<const float> samples) {
        const std::lock_guard guard(lock);
        for (size_t i = 0; i < samples.size(); i += 2) heard.push_back(samples[i]);
    }};
};

// How far the recorded sound, wherever it begins, strays from the wave.
double strayingOf(const bundle::Wave& recorded, const bundle::Wave& wave, float loudness) {
    double least = 1;
    for (size_t start = 0; start + wave.size() <= recorded.size(); start++) {
        double most = 0;
        for (size_t i = 0; i < wave.size() && most < least; i++)
            most = std::max<double>(most, std::abs(recorded[start + i] - loudness * wave[i]));
        least = std::min(least, most);
    }
    return least;
}

TEST_F(AudioTest, AnEffectSoundsAsItWasMadeAndAsLoudAsAsked) {
    files.contents["loud.wav"] = bundle::encodeWav(bundle::Wave(hum(0.3).size(), 1));
    audio->newSound(files.internalFile("loud.wav")); // leaves its memory to the next sound
    const auto sound = audio->newSound(files.internalFile("hum.wav"));
    for (const float volume : {1.0f, 0.5f}) {
        const bundle::Wave recorded = record(0.5, [&] { sound->play(volume); });
        EXPECT_LT(strayingOf(recorded, hum(0.3), volume), 0.02);
    }
}

TEST_F(AudioTest, ASoundingEffectCanBeMadeSofterAndStopped) {
    files.contents["hum.wav"] = bundle::encodeWav(hum(5)); // long enough not to begin anew meanwhile
    const auto sound = audio->newSound(files.internalFile("hum.wav"));
    const int64_t id = sound->loop(1);
    const double loud = listen().peak;
    sound->setVolume(id, 0.5f);
    EXPECT_NEAR(listen().peak, loud / 2, 0.03);
    sound->stop(id);
    EXPECT_LT(listen().peak, 0.01);
}

TEST_F(AudioTest, WhatIsStoppedInMidWaveDoesNotTick) {
    bundle::Wave wave = hum(3);
    // Cut so that the wave is on a crest whenever the audio library hands on a block.
    wave.erase(wave.begin(), wave.begin() + 22);
    files.contents["crest.wav"] = bundle::encodeWav(wave);
    files.contents["crest.ogg"] = bundle::encodeVorbis(wave, wave);
    const auto sound = audio->newSound(files.internalFile("crest.wav"));
    const auto music = audio->newMusic(files.internalFile("crest.ogg"));
    int64_t id = 0;
    const struct {
        const char* what;
        std::function<void()> begin, stop;
    } cases[] = {{"an effect", [&] { id = sound->loop(1); }, [&] { sound->stop(id); }},
                 {"music", [&] { music->play(); }, [&] { music->dispose(); }}};
    for (const auto& [what, begin, stop] : cases) {
        begin();
        ASSERT_GT(listen().peak, 0.4) << what;
        const bundle::Wave recorded = record(0.2, stop);
        float leap = 0;
        for (size_t i = 1; i < recorded.size(); i++)
            leap = std::max(leap, std::abs(recorded[i] - recorded[i - 1]));
        EXPECT_LT(leap, 0.1) << what;
        EXPECT_LT(std::abs(recorded.back()), 0.01) << what;
    }
}

TEST_F(AudioTest, ThePlayerMayWantSilenceWhileElsewhere) {
    const auto sound = audio->newSound(files.internalFile("hum.wav"));
    sound->loop(1);
    for (const bool isMuted : {false, true}) {
        audio->muteInBackground(isMuted);
        audio->setFocus(false);
        EXPECT_EQ(listen().peak < 0.01, isMuted);
    }
    audio->setFocus(true);
    EXPECT_GT(listen().peak, 0.2);
}

TEST_F(AudioTest, AnOldIdNeverReachesANewerSound) {
    const auto sound = audio->newSound(files.internalFile("hum.wav"));
    const int64_t old = sound->play(1);
    sound->stop(old);
    sound->loop(1);
    sound->stop(old);
    sound->setVolume(old, 0);
    EXPECT_GT(listen().peak, 0.2);
}

TEST_F(AudioTest, ManyEffectsMakeRoomForOneAnother) {
    std::vector<std::unique_ptr<engine::Sound>> sounds(200);
    for (auto& sound : sounds) sound = audio->newSound(files.internalFile("hum.wav"));
    for (int round = 0; round < 2; round++) {
        for (const auto& sound : sounds) EXPECT_NE(sound->play(0.001f), engine::Sound::FAILED);
        record(0.5);
    }
}

TEST_F(AudioTest, WhatBeginsTogetherIsNeitherTooLoudNorCutOff) {
    files.contents["hum.wav"] = bundle::encodeWav(hum(5));
    std::vector<std::unique_ptr<engine::Sound>> sounds(4);
    for (auto& sound : sounds) sound = audio->newSound(files.internalFile("hum.wav"));
    {
        const std::lock_guard guard(lock); // no time passes between the sounds
        for (const float volume : {0.1f, 0.2f, 0.1f}) sounds[0]->play(volume);
    }
    EXPECT_NEAR(listen().peak, 0.1, 0.01); // the copies are one, as loud as the loudest
    for (const auto& sound : sounds) sound->loop(1);
    EXPECT_NEAR(listen().peak, 1, 0.01);
}

TEST_F(AudioTest, MusicEndsAndCanBePlayedAgain) {
    const auto music = audio->newMusic(files.internalFile("hum.ogg"));
    EXPECT_FALSE(music->isPlaying());
    for (int time = 0; time < 2; time++) {
        music->play();
        EXPECT_TRUE(music->isPlaying());
        EXPECT_NEAR(listen().pitch, PITCH, 15);
        EXPECT_TRUE(within(5s, [&] { return !music->isPlaying(); }));
    }
}

TEST_F(AudioTest, LoopingMusicGoesOnUntilItIsDisposed) {
    const auto music = audio->newMusic(files.internalFile("hum.ogg"));
    music->setLooping(true);
    music->play();
    record(1.5); // five rounds: a block lost in each would end it
    EXPECT_NEAR(listen().pitch, PITCH, 25);
    music->dispose();
    music->dispose();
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
