#pragma once
// The music of the game: which key plays which file of "audio/music/". The bundle maker composes all of them.
#include <string>
#include <string_view>

namespace quillmarn {

// An act has two themes; the run's misc stream picks one.
struct MainTheme {
    std::string_view key, file, otherFile = "";
};
inline constexpr MainTheme MAIN_THEMES[] = {
    {"Vadidova", "KDR_Level1_NewMix_v1.ogg", "KDR_Level1-2_v2.ogg"},
    {"DurAriv", "KDR_Level2_NewMix_v1.ogg", "KDR_Level2-2_v2.ogg"},
    {"VerOvidev", "KDR_Level3_v2.ogg", "KDR_Level3-2_v2.ogg"},
    {"DuvAvuvir", "KDR_Act4_BGM_v2.ogg"},
    {"MENU", "KDR_MenuTheme_NewMix_v1.ogg"},
};

struct TemporaryTheme {
    std::string_view key, file;
};
inline constexpr TemporaryTheme TEMPORARY_THEMES[] = {
    {"SHOP", "KDR_Merchant_NewMix_v1.ogg"},     {"SHRINE", "KDR_Shrine_NewMix_v1.ogg"},
    {"MINDBLOOM", "KDR_Boss1MindBloom_v1.ogg"}, {"BOSS_BOTTOM", "KDR_Boss1_NewMix_v1.ogg"},
    {"BOSS_CITY", "KDR_Boss2_NewMix_v1.ogg"},   {"BOSS_BEYOND", "KDR_Boss3_NewMix_v1.ogg"},
    {"BOSS_ENDING", "KDR_Boss4_v6.ogg"},        {"ELITE", "KDR_EliteBoss_NewMix_v1.ogg"},
    {"CREDITS", "KDR_Credits_v5.ogg"},
};

// Pieces that play once and are asked for by their file names.
inline constexpr std::string_view STINGERS[] = {
    "KDR_EndingStinger_v1.ogg",
    "DownYouGo.ogg",
    "KDR_BossVictoryStinger_1_v3_MUSIC.ogg",
    "KDR_BossVictoryStinger_2_v3_MUSIC.ogg",
    "KDR_BossVictoryStinger_3_v3_MUSIC.ogg",
    "KDR_BossVictoryStinger_4_v3_MUSIC.ogg",
};

inline std::string musicFile(std::string_view name) { return "audio/music/" + std::string(name); }

} // namespace quillmarn
