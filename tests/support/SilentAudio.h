#pragma once
// Audio that is not heard but written down.
#include "engine/FileHandle.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace support {

class SilentAudio final : public engine::Audio {
public:
    // The files of all sounds and music that were started, in their order. The game keeps its sounds for
    // longer than one driver lives, so all drivers share the list.
    static inline std::vector<std::string> played;
    // What sounds right now, and how loud: effects by their ids, music by its files.
    static inline std::map<int64_t, float> sounding;
    static inline std::map<std::string, float> playing;
    static inline std::set<int64_t> looping; // those effects that never end by themselves

    std::unique_ptr<engine::Sound> newSound(const engine::FileHandle& file) override {
        return std::make_unique<Sound>(file.path());
    }
    std::unique_ptr<engine::Music> newMusic(const engine::FileHandle& file) override {
        return std::make_unique<Music>(file.path());
    }

private:
    struct Sound final : engine::Sound {
        explicit Sound(std::string path) : path(std::move(path)) {}
        int64_t play(float volume) override {
            played.push_back(path);
            sounding[int64_t(played.size())] = volume;
            return int64_t(played.size());
        }
        int64_t play(float volume, float, float) override { return play(volume); }
        int64_t loop(float volume) override { return *looping.insert(play(volume)).first; }
        void stop(int64_t id) override { sounding.erase(id), looping.erase(id); }
        void setVolume(int64_t id, float volume) override {
            if (sounding.contains(id)) sounding[id] = volume;
        }

        const std::string path;
    };

    struct Music final : engine::Music {
        explicit Music(std::string path) : path(std::move(path)) {}
        ~Music() override { dispose(); }
        void play() override {
            played.push_back(path);
            playing[path] = volume;
        }
        bool isPlaying() const override { return playing.contains(path); }
        void setLooping(bool) override {}
        void setVolume(float value) override {
            volume = value;
            if (isPlaying()) playing[path] = value;
        }
        float getVolume() const override { return volume; }
        void dispose() override { playing.erase(path); }

        const std::string path;
        float volume = 1;
    };
};

} // namespace support
