#include "game/run/characters/Characters.h"

#include "engine/Engine.h"
#include "engine/FileHandle.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/drawSkeletons.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/characters/AbstractPlayer.h"
#include "platform/skeleton/AnimationState.h"
#include "platform/skeleton/Skeleton.h"

namespace quillmarn {

namespace {

using enum AttackEffect;

const CharacterRow ROWS[] = {
    {
        .playerClass = PlayerClass::ZEZAZUZI,
        .cardColor = CardColor::RED,
        .classKey = "ZEZAZUZI",
        .stringsId = "Zezazuzi",
        .prefsName = "KDRDataVagabond",

        .maxHp = 80,
        .deck = {{5, "Strike_R"}, {4, "Defend_R"}, {1, "Bash"}},
        .signatureCard = "Bash",
        .relic = "Burning Blood",
        .ascensionMaxHpPenalty = 5,

        .folder = "zezazuzi",
        .speechY = 220,
        .hitbox = {-4, -16, 220, 290},
        .idleSpeed = 0.6f,
        .hitSpeed = 0.6f,

        .ownCards = Color::SCARLET,
        .theme = {1, 0.4f, 0.1f, 1},
        .heartSlash = Palette::DAMAGE,
        .energyFont = &FontHelper::energyNumFontRed,
        .energyVfx = &ImageMaster::TOP_PANEL_ENERGY_RED_VFX,
        .leaderboardImage = &ImageMaster::LEADERBOARDS_ZEZAZUZI,
        .energyIcon = "[R]",
        .selectionSound = "ATTACK_HEAVY",
        .heartAttacks = {SLASH_HEAVY, FIRE, BLUNT_HEAVY, SLASH_HEAVY, FIRE, BLUNT_HEAVY},

        .titleText = 1,
        .statsText = 2,
        .heartText = 1,
        .vampiresText = 0,

        .finalAchievement = "RUBY",
        .winStreak = "win_streak_zezazuzi",
        .consecutiveWins = "ZEZAZUZI_CONSECUTIVE_WINS",
    },
    {
        .playerClass = PlayerClass::THE_SILENT,
        .cardColor = CardColor::GREEN,
        .classKey = "SILENT",
        .stringsId = "Rizedi",
        .prefsName = "KDRDataVodIzuzav",

        .maxHp = 70,
        .deck = {{5, "Strike_G"}, {5, "Defend_G"}, {1, "Survivor"}, {1, "Neutralize"}},
        .signatureCard = "Neutralize",
        .relic = "Ring of the Snake",

        .folder = "vodIzuzav",
        .hitbox = {-20, -24, 240, 240},
        .idleSpeed = 0.9f,
        .hitSpeed = 0.9f,

        .ownCards = Palette::LEAF,
        .theme = Palette::LEAF,
        .heartSlash = Palette::HEAL,
        .energyFont = &FontHelper::energyNumFontGreen,
        .energyVfx = &ImageMaster::TOP_PANEL_ENERGY_GREEN_VFX,
        .leaderboardImage = &ImageMaster::LEADERBOARDS_SILENT,
        .energyIcon = "[G]",
        .selectionSound = "ATTACK_DAGGER_2",
        .heartAttacks = {SLASH_HEAVY, POISON, SLASH_DIAGONAL, SLASH_HEAVY, POISON, SLASH_DIAGONAL},

        .titleText = 2,
        .statsText = 3,
        .heartText = 2,
        .vampiresText = 1,

        .finalAchievement = "EMERALD",
        .winStreak = "win_streak_silent",
        .consecutiveWins = "SILENT_CONSECUTIVE_WINS",
    },
    {
        .playerClass = PlayerClass::DEFECT,
        .cardColor = CardColor::BLUE,
        .classKey = "DEFECT",
        .stringsId = "Vazadi",
        .prefsName = "KDRDataDefect",

        .maxHp = 75,
        .orbSlots = 3,
        .deck = {{4, "Strike_B"}, {4, "Defend_B"}, {1, "Zap"}, {1, "Dualcast"}},
        .signatureCard = "Zap",
        .relic = "Cracked Core",

        .folder = "defect",
        .shiftX = 5,
        .shiftY = 7,
        .hitbox = {0, -5, 240, 244},
        .idleSpeed = 0.9f,
        .hitFrom = 0.9f,

        .ownCards = Color::SKY,
        .theme = Color::SKY,
        .heartSlash = Color::SKY,
        .energyFont = &FontHelper::energyNumFontBlue,
        .energyVfx = &ImageMaster::TOP_PANEL_ENERGY_BLUE_VFX,
        .leaderboardImage = &ImageMaster::LEADERBOARDS_DEFECT,
        .energyIcon = "[B]",
        .selectionSound = "ATTACK_MAGIC_BEAM_SHORT",
        .heartAttacks = {SLASH_HEAVY, FIRE, SLASH_DIAGONAL, SLASH_HEAVY, FIRE, SLASH_DIAGONAL},

        .titleText = 3,
        .statsText = 4,
        .heartText = 3,
        .vampiresText = 5,

        .finalAchievement = "SAPPHIRE",
        .winStreak = "win_streak_defect",
        .consecutiveWins = "DEFECT_CONSECUTIVE_WINS",
    },
    {
        .playerClass = PlayerClass::WATCHER,
        .cardColor = CardColor::PURPLE,
        .classKey = "WATCHER",
        .stringsId = "Vuzudiz",
        .prefsName = "KDRDataWatcher",

        .maxHp = 72,
        .deck = {{4, "Strike_P"}, {4, "Defend_P"}, {1, "Eruption"}, {1, "Vigilance"}},
        .signatureCard = "Eruption",
        .relic = "PureWater",

        .folder = "watcher",
        .shiftY = 7,
        .hitbox = {0, -5, 240, 270},
        .idleSpeed = 0.7f,
        .hitFrom = 0.9f,

        .ownCards = Settings::PURPLE_COLOR,
        .theme = Color::PURPLE,
        .heartSlash = Palette::SILK,
        .energyFont = &FontHelper::energyNumFontPurple,
        .energyVfx = &ImageMaster::TOP_PANEL_ENERGY_PURPLE_VFX,
        .leaderboardImage = &ImageMaster::LEADERBOARDS_WATCHER,
        .energyIcon = "[W]",
        .selectionSound = "SELECT_WATCHER",
        .heartAttacks = {BLUNT_LIGHT, BLUNT_HEAVY, BLUNT_LIGHT, BLUNT_HEAVY, BLUNT_HEAVY, BLUNT_LIGHT},

        .titleText = 4,
        .statsText = 5,
        .heartText = 4,
        .vampiresText = 1,

        .finalAchievement = "AMETHYST",
        .winStreak = "win_streak_watcher",
        .consecutiveWins = "WATCHER_CONSECUTIVE_WINS",
    },
};

// An eye of light over the body shows the stance.
class Vuzudiz final : public AbstractPlayer {
public:
    using AbstractPlayer::AbstractPlayer;

    void reactToStance(std::string_view stanceId) override {
        eyeAnimation = stanceId == "Neutral" ? "None" : stanceId;
        if (eye.animState) eye.animState->setAnimation(0, eyeAnimation, true);
    }

private:
    void loadBody() override {
        if (skeleton) return;
        AbstractPlayer::loadBody();
        const std::string path = "images/characters/watcher/eye_anim/skeleton";
        if (!skeleton || !engine::Engine::files->internalFile(path + ".json").exists()) return;
        eye.load(path + ".atlas", path + ".json", Settings::scale);
        eye.animStateData->setDefaultMix(0.2f);
        eye.animState->setAnimation(0, eyeAnimation, true);
        eyeBone = skeleton->findBone("eye_anchor");
    }

    void disposeAssets() override {
        eye = {};
        AbstractPlayer::disposeAssets();
    }

    void drawBody(SpriteBatch& batch) override {
        if (!eye.skeleton) return AbstractPlayer::drawBody(batch);
        poseSkeleton();
        eye.skeleton->setFlip(flipX, flipY);
        eye.animate(engine::Engine::graphics->frameDelta());
        eye.skeleton->setPosition(skeleton->getX() + eyeBone->worldX, skeleton->getY() + eyeBone->worldY);
        eye.skeleton->setColor(tint.color);
        drawSkeletons(batch, {skeleton.get(), eye.skeleton.get()});
    }

    platform::Figure eye;
    const platform::Bone* eyeBone = nullptr;
    std::string eyeAnimation = "None";
};

} // namespace

const CharacterStrings& CharacterRow::localizedName() const {
    return LocalizedStrings::getCharacterStrings(stringsId);
}

const CharacterRow& CharacterRow::of(PlayerClass playerClass) { return ROWS[int(playerClass)]; }

Ref<AbstractPlayer> createCharacter(PlayerClass playerClass, std::string name) {
    const CharacterRow& row = CharacterRow::of(playerClass);
    if (playerClass == PlayerClass::WATCHER) return make<Vuzudiz>(row, std::move(name));
    return make<AbstractPlayer>(row, std::move(name));
}

} // namespace quillmarn
