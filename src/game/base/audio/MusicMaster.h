#pragma once
// The background music: `Services::music->switchMainTrack("MENU")`.
//
// Main tracks loop for an act or the menu. Temporary tracks (shop, elite, boss, stingers) play over a
// silenced main track until `returnToMainTrack`. Every change fades; `...AtOnce` means within a quarter of a
// second.
#include <memory>
#include <string_view>
#include <vector>

namespace quillmarn {

class MusicTrack;
class Random;

class MusicMaster {
public:
    MusicMaster();
    ~MusicMaster();

    // "Vadidova", "DurAriv", "VerOvidev", "DuvAvuvir" or "MENU". The first three draw once from the run's
    // misc stream.
    void switchMainTrack(std::string_view key);
    void fadeOutMainTracks();
    void silenceMainTracks();
    void silenceMainTracksAtOnce();
    void restoreMainTracks();

    // "SHOP", "SHRINE", "MINDBLOOM", "BOSS_BOTTOM", "BOSS_CITY", "BOSS_BEYOND", "BOSS_ENDING", "ELITE",
    // "CREDITS" or the name of a music file. An empty key does nothing.
    void startTemporaryTrack(std::string_view key);
    void startTemporaryTrackAtOnce(std::string_view key);
    void startTemporaryTrackLooping(std::string_view key, bool loop); // at once; without loop it plays once
    void preloadTemporaryTrack(std::string_view key);
    void startPreloadedTrack();
    void fadeOutTemporaryTracks();
    void silenceTemporaryTracksAtOnce(); // without a fade: what follows covers the cut
    void returnToMainTrack();

    void fadeOutAllTracks();
    void stopAllTracks();

    void update(); // once a frame; a changed volume is heard from then on
    void reloadVolumesFromPrefs();

    static inline Random* (*themeStream)() = nullptr; // what chooses between an act's two themes

private:
    using Tracks = std::vector<std::unique_ptr<MusicTrack>>;

    static void add(Tracks& tracks, std::string_view file, float fadeIn, bool loop, bool start);
    void addTemporary(std::string_view key, float fadeIn, bool loop, bool start);

    Tracks mainTracks, tempTracks;
};

} // namespace quillmarn
