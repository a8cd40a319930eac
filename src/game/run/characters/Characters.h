#pragma once
// The four playable characters. Each is a row of data; only the Vuzudiz needs code of its own.
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"

namespace quillmarn {

struct CharacterStrings;

struct CharacterRow {
    struct Copies {
        int count;
        const char* cardId;
    };

    PlayerClass playerClass;
    CardColor cardColor;
    const char *classKey, *stringsId, *prefsName;

    // ---- how a run starts
    static constexpr int STARTING_GOLD = 99;
    int maxHp;
    int orbSlots = 0;
    std::vector<Copies> deck;
    const char *signatureCard, *relic;
    int ascensionMaxHpPenalty = 4;

    // ---- the body; lengths at a screen height of 1080
    const char* folder;
    float shiftX = 0, shiftY = 0, speechY = 170;
    struct {
        float x, y, width, height;
    } hitbox;
    float idleSpeed;                 // of the animation "Idle"
    float hitSpeed = 1, hitFrom = 0; // of the animation "Hit", and where it starts, in seconds

    // ---- colours, pictures, sounds
    Color ownCards, theme, heartSlash;
    engine::BitmapFont* energyFont;
    const TextureRef *energyVfx, *leaderboardImage;
    const char* energyIcon; // for FontHelper::getIcon
    const char* selectionSound;
    std::array<AttackEffect, 6> heartAttacks;

    // ---- places in the text lists "AbstractPlayer", "StatsScreen", "Drelt Heart" and "Vampires"
    int titleText, statsText, heartText, vampiresText;

    // ---- keys of achievement, streak and leaderboard
    const char *finalAchievement, *winStreak, *consecutiveWins;

    const CharacterStrings& localizedName() const; // the name and the flavour text
    static const CharacterRow& of(PlayerClass playerClass);
};

Ref<AbstractPlayer> createCharacter(PlayerClass playerClass, std::string name);

} // namespace quillmarn
