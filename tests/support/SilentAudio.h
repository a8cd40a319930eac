#pragma once
// Audio that is not heard but written down.
#include "engine/FileHandle.h"

#include <string>
#include <vector>

namespace support {

class SilentAudio final : public engine::Audio {
public:
    // The files of all sounds and music that were started, in their order. The game keeps its sounds for
    // longer than one driver lives, so the list is everybody's.
    static inline std::vector<std::string> played;

    std::unique_ptr<engine::Sound> newSound(const engine::FileHandle& file) override {
        return std::make_unique<Sound>(file.path());
    }
    std::unique_ptr<engine::Music> newMusic(const engine::FileHandle& file) override {
        return std::make_unique<Music>(file.path());
    }

private:
    struct Sound final : engine::Sound {
        explicit Sound(std::string path) : path(std::move(path)) {}
        int64_t play(float) override {
            played.push_back(path);
            return int64_t(played.size());
        }
        int64_t play(float volume, float, float) override { return play(volume); }
        int64_t loop(float volume) override { return play(volume); }
        void stop(int64_t) override {}
        void setVolume(int64_t, float) override {}

        const std::string path;
    };

    struct Music final : engine::Music {
        explicit Music(std::string path) : path(std::move(path)) {}
        void play() override {
            played.push_back(path);
            playing = true;
        }
        bool isPlaying() const override { return playing; }
        void setLooping(bool) override {}
        void setVolume(float value) override { volume = value; }
        float getVolume() const override { return volume; }
        void dispose() override { playing = false; }

        const std::string path;
        bool playing = false;
        float volume = 1;
    };
};

} // namespace support
