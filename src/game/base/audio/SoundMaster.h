#pragma once
// Plays every sound effect of the game by its key: `Services::sound->play("UI_CLICK_1")`.
//
// An id names one playing instance and is never used again; 0 means that nothing was played.
// Ids of sounds that have ended, and keys without a sound, do no harm anywhere.
// Pitches are handed on, but the platform plays every sound at its own pitch.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {
class Sound;
}

namespace quillmarn {

class SoundMaster {
public:
    SoundMaster();
    ~SoundMaster();

    int64_t play(std::string_view key) { return playSound(key); }
    int64_t playSound(std::string_view key, bool useMusicVolume = false);
    int64_t playWithPitchVariation(std::string_view key, float range);
    int64_t playWithPitchOffset(std::string_view key, float offset);
    int64_t playAtVolumeScale(std::string_view key, float scale);
    int64_t playWithPitchAndVolume(std::string_view key, float pitchOffset, float volumeScale);

    // The sound plays until it is stopped or faded out, always as loud as the settings say.
    int64_t loopSound(std::string_view key);
    int64_t loopSoundAtVolume(std::string_view key, float volume); // whatever the settings say

    void setInstanceVolume(std::string_view key, int64_t id, float volume); // whatever the settings say
    void restoreInstanceVolume(std::string_view key, int64_t id);           // back to the settings' volume
    void fadeOutInstance(std::string_view key, int64_t id);                 // over 5 seconds
    void stopInstance(std::string_view key, int64_t id);

    void update(); // once a frame
    void reloadVolumeFromPrefs();

private:
    struct Sfx {
        std::string filePath;
        std::unique_ptr<engine::Sound> engineSound; // loaded when first played
    };
    struct SoundInfo {
        engine::Sound* sound;
        int64_t id;
        float fadeLeft;
    };

    template <class Play> int64_t start(std::string_view key, Play&& play);
    engine::Sound* loaded(std::string_view key) const;

    std::unordered_map<std::string_view, Sfx> soundTable;
    std::vector<SoundInfo> fadingSounds;
    std::unordered_map<int64_t, engine::Sound*> followers; // by id: sounds as loud as the settings say
    float followedVolume = 0;
};

} // namespace quillmarn
