#include "game/base/audio/MusicMaster.h"

#include "compat/LogManager.h"
#include "engine/FileHandle.h"
#include "engine/math/Interpolation.h"
#include "game/base/audio/musicFiles.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"

#include <fmt/format.h>

#include <algorithm>

namespace quillmarn {

using engine::Engine;

static const compat::Logger logger = compat::LogManager::obtainLogger();

static constexpr float SLOW = 4, AT_ONCE = 0.25f;

// One stream and its fades. A silence can be lifted again; a track told to fade out goes for good.
class MusicTrack {
public:
    MusicTrack(std::string_view file, float fadeIn, bool loop)
        : file(file), fadeLength(fadeIn), fadeLeft(fadeIn) {
        stream = Engine::audio->newMusic(Engine::files->internalFile(musicFile(file)));
        stream->setLooping(loop);
        stream->setVolume(0);
    }

    void start() {
        if (stream->isPlaying()) return logger.logInfo("Attempted to play music that is already playing.");
        stream->play();
        isStarted = true;
    }
    void fadeOut(float time = SLOW) {
        isFadingOut = true;
        fadeLeft = time;
        fromVolume = stream->getVolume();
    }
    void silence(float time) {
        isSilenced = true;
        silenceLength = silenceLeft = time;
        silencedVolume = stream->getVolume();
    }
    void unsilence() {
        if (!isSilenced) return;
        logger.logInfo("Unsilencing " + file);
        isSilenced = false;
        fadeLeft = fadeLength = SLOW;
        fromVolume = stream->getVolume();
    }
    bool update(); // false once the track has faded out

    const std::string file;
    bool isStarted = false, isFadingOut = false;

private:
    std::unique_ptr<engine::Music> stream;
    bool isSilenced = false;
    float fadeLength, fadeLeft, fromVolume = 0;
    float silenceLength = 0, silenceLeft = 0, silencedVolume = 0;
};

bool MusicTrack::update() {
    if (!stream->isPlaying()) return !isFadingOut; // not started yet, or played to its end
    const auto progress = [](float& left, float length) {
        left = std::max(0.0f, left - Engine::graphics->frameDelta());
        return 1 - left / length;
    };
    const auto& curve = engine::Interpolation::fade;
    if (isSilenced) {
        stream->setVolume(curve.easeBetween(silencedVolume, 0, progress(silenceLeft, silenceLength)));
        return !isFadingOut || silenceLeft > 0;
    }
    if (isFadingOut) {
        stream->setVolume(curve.easeBetween(fromVolume, 0, progress(fadeLeft, SLOW)));
        return fadeLeft > 0;
    }
    stream->setVolume(curve.ease(progress(fadeLeft, fadeLength)) * Settings::musicVolume *
                      Settings::masterVolume);
    return true;
}

MusicMaster::MusicMaster() {
    Settings::masterVolume = Settings::musicVolume = 0.5f;
    logger.logInfo(fmt::format("Music Volume: {}", Settings::musicVolume));
    if (!Engine::audio) {
        logger.logWarning("Engine.audio is null so no Music instance can be initialized.");
    }
}

MusicMaster::~MusicMaster() = default;

void MusicMaster::add(Tracks& tracks, std::string_view file, float fadeIn, bool loop, bool start) {
    if (!Engine::audio) return;
    tracks.push_back(std::make_unique<MusicTrack>(file, fadeIn, loop));
    if (start) tracks.back()->start();
}

void MusicMaster::switchMainTrack(std::string_view key) {
    const MainTheme* theme = std::ranges::find(MAIN_THEMES, key, &MainTheme::key);
    if (theme == std::end(MAIN_THEMES)) {
        logger.logWarning(fmt::format("NO SUCH MAIN BGM (playing level_1 instead): {}", key));
        return add(mainTracks, MAIN_THEMES[0].file, SLOW, true, true);
    }
    // The draw is made even where no music can play, so that the same seed gives the same run.
    Random* const misc = themeStream ? themeStream() : nullptr;
    const bool other = !theme->otherFile.empty() && misc && misc->random(1) == 1;
    add(mainTracks, other ? theme->otherFile : theme->file, SLOW, true, true);
}

void MusicMaster::addTemporary(std::string_view key, float fadeIn, bool loop, bool start) {
    if (key.find('/') != key.npos || key.find("..") != key.npos) return; // a file's name, never a path
    logger.logInfo(fmt::format("{} {}", start ? "Playing" : "Pre-caching", key));
    const TemporaryTheme* theme = std::ranges::find(TEMPORARY_THEMES, key, &TemporaryTheme::key);
    add(tempTracks, theme == std::end(TEMPORARY_THEMES) ? key : theme->file, fadeIn, loop, start);
}

void MusicMaster::startTemporaryTrack(std::string_view key) {
    if (key.empty()) return;
    addTemporary(key, SLOW, true, true);
    silenceMainTracks();
}

void MusicMaster::startTemporaryTrackAtOnce(std::string_view key) { startTemporaryTrackLooping(key, true); }

void MusicMaster::startTemporaryTrackLooping(std::string_view key, bool loop) {
    if (key.empty()) return;
    addTemporary(key, AT_ONCE, loop, true);
    silenceMainTracksAtOnce();
}

void MusicMaster::preloadTemporaryTrack(std::string_view key) {
    if (!key.empty()) addTemporary(key, AT_ONCE, true, false);
}

void MusicMaster::startPreloadedTrack() {
    const auto waiting = std::ranges::find_if(
        tempTracks, [](const auto& track) { return !track->isStarted && !track->isFadingOut; });
    if (waiting == tempTracks.end()) return;
    (*waiting)->start();
    silenceMainTracksAtOnce();
}

void MusicMaster::returnToMainTrack() {
    fadeOutTemporaryTracks();
    restoreMainTracks();
}

static void fadeOutUnlessFading(const auto& tracks, float time = SLOW) {
    for (const auto& track : tracks) {
        if (!track->isFadingOut) track->fadeOut(time);
    }
}

void MusicMaster::fadeOutMainTracks() { fadeOutUnlessFading(mainTracks); }
void MusicMaster::fadeOutTemporaryTracks() { fadeOutUnlessFading(tempTracks); }

void MusicMaster::fadeOutAllTracks() {
    for (const auto& track : mainTracks) track->fadeOut();
    for (const auto& track : tempTracks) track->fadeOut();
}

void MusicMaster::silenceMainTracks() {
    for (const auto& track : mainTracks) track->silence(SLOW);
}

void MusicMaster::silenceMainTracksAtOnce() {
    for (const auto& track : mainTracks) track->silence(AT_ONCE);
}

void MusicMaster::silenceTemporaryTracksAtOnce() { fadeOutUnlessFading(tempTracks, 0); }

void MusicMaster::restoreMainTracks() {
    for (const auto& track : mainTracks) track->unsilence();
}

void MusicMaster::stopAllTracks() {
    mainTracks.clear();
    tempTracks.clear();
}

void MusicMaster::update() {
    const auto play = [](Tracks& tracks, const char* kind) {
        std::erase_if(tracks, [&](const auto& track) {
            if (track->update()) return false;
            logger.logInfo(fmt::format("Disposing {}: {}", kind, track->file));
            return true;
        });
    };
    play(mainTracks, "MainMusic");
    play(tempTracks, "TempMusic");
}

} // namespace quillmarn
