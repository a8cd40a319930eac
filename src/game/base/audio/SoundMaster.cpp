#include "game/base/audio/SoundMaster.h"

#include "compat/LogManager.h"
#include "engine/FileHandle.h"
#include "engine/math/Interpolation.h"
#include "engine/math/MathUtils.h"
#include "engine/utils/Stopwatch.h"
#include "game/base/audio/soundFiles.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

namespace quillmarn {

using engine::Engine;
using engine::MathUtils;

static constexpr float FADE_TIME = 5;

static float settingsVolume() { return Settings::soundVolume * Settings::masterVolume; }

SoundMaster::SoundMaster() {
    const compat::Logger logger = compat::LogManager::obtainLogger();
    const engine::Stopwatch watch;
    Settings::soundVolume = 0.5f;
    for (const std::string_view key : SOUND_KEYS) soundTable[key].filePath = soundFile(key);
    logger.logInfo(fmt::format("Sound Effect Volume: {}", Settings::soundVolume));
    logger.logInfo(fmt::format("Loaded {} Sound Effects", soundTable.size()));
    logger.logInfo(fmt::format("SFX load time: {}ms", watch.millis()));
    if (!Engine::audio) logger.logWarning("Engine.audio is null");
}

SoundMaster::~SoundMaster() = default;

engine::Sound* SoundMaster::loaded(std::string_view key) const {
    const auto found = soundTable.find(key);
    return found == soundTable.end() ? nullptr : found->second.engineSound.get();
}

template <class Play> int64_t SoundMaster::start(std::string_view key, Play&& play) {
    const auto found = soundTable.find(key);
    if (found == soundTable.end()) {
        compat::LogManager::obtainLogger().logWarning(fmt::format("Missing: {}", key));
        return 0;
    }
    if (!Engine::audio) return 0;
    Sfx& sfx = found->second;
    if (!sfx.engineSound)
        sfx.engineSound = Engine::audio->newSound(Engine::files->internalFile(sfx.filePath));
    const int64_t id = play(*sfx.engineSound);
    return id == engine::Sound::FAILED ? 0 : id;
}

int64_t SoundMaster::playSound(std::string_view key, bool useMusicVolume) {
    return start(key, [&](engine::Sound& sound) {
        return sound.play(useMusicVolume ? Settings::musicVolume * Settings::masterVolume : settingsVolume());
    });
}

int64_t SoundMaster::playWithPitchVariation(std::string_view key, float range) {
    return playWithPitchOffset(key, MathUtils::randomFloatBetween(-range, range));
}

int64_t SoundMaster::playWithPitchOffset(std::string_view key, float offset) {
    return playWithPitchAndVolume(key, offset, 1);
}

int64_t SoundMaster::playAtVolumeScale(std::string_view key, float scale) {
    return playWithPitchAndVolume(key, 0, scale);
}

int64_t SoundMaster::playWithPitchAndVolume(std::string_view key, float pitchOffset, float volumeScale) {
    return start(key, [&](engine::Sound& sound) {
        return sound.play(settingsVolume() * volumeScale, 1 + pitchOffset, 0);
    });
}

int64_t SoundMaster::loopSound(std::string_view key) {
    const int64_t id = loopSoundAtVolume(key, settingsVolume());
    if (id != 0) followers[id] = loaded(key);
    return id;
}

int64_t SoundMaster::loopSoundAtVolume(std::string_view key, float volume) {
    return start(key, [&](engine::Sound& sound) { return sound.loop(volume); });
}

void SoundMaster::setInstanceVolume(std::string_view key, int64_t id, float volume) {
    followers.erase(id);
    if (engine::Sound* sound = loaded(key)) sound->setVolume(id, volume);
}

void SoundMaster::restoreInstanceVolume(std::string_view key, int64_t id) {
    setInstanceVolume(key, id, settingsVolume());
    if (engine::Sound* sound = loaded(key); sound && id != 0) followers[id] = sound;
}

void SoundMaster::fadeOutInstance(std::string_view key, int64_t id) {
    followers.erase(id);
    if (engine::Sound* sound = loaded(key)) fadingSounds.push_back({sound, id, FADE_TIME});
}

void SoundMaster::stopInstance(std::string_view key, int64_t id) {
    followers.erase(id);
    if (engine::Sound* sound = loaded(key)) sound->stop(id);
}

void SoundMaster::update() {
    if (Engine::audio) Engine::audio->muteInBackground(Services::muteInBackground);
    const float volume = settingsVolume();
    if (std::exchange(followedVolume, volume) != volume)
        for (const auto& [id, sound] : followers) sound->setVolume(id, volume);
    for (SoundInfo& fading : fadingSounds) {
        fading.fadeLeft = std::max(0.0f, fading.fadeLeft - Engine::graphics->frameDelta());
        const float factor = engine::Interpolation::fade.ease(fading.fadeLeft / FADE_TIME);
        fading.sound->setVolume(fading.id, volume * factor);
        if (fading.fadeLeft == 0) fading.sound->stop(fading.id);
    }
    std::erase_if(fadingSounds, [](const SoundInfo& fading) { return fading.fadeLeft == 0; });
}

} // namespace quillmarn
