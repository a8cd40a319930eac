#include "game/run/blights/BlightHelper.h"

#include "compat/toInt.h"
#include "game/base/localization/fillIn.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

namespace {

// ---- given at the start of each further round

// Multiplies a number of all monsters, more so each time it is given.
template <class Blight> class Multiplier : public BlightOf<Blight> {
public:
    float effectMultiplier() const override { return multiplier; }
    void raiseMultiplier() override {
        multiplier += Blight::step;
        ++this->increments;
        ++this->counter;
        composeDescription();
    }
    void composeDescription() override {
        const int percent = compat::toInt((multiplier - 1) * 100);
        this->describe(fillIn(this->strings.DESCRIPTION[0], {{"n", percent}}));
    }

private:
    float multiplier = Blight::start;
};

// Monsters deal more damage.
struct Spear final : Multiplier<Spear> {
    static constexpr BlightRow row{.id = "DeadlyEnemies", .image = "spear.png", .counter = 1};
    static constexpr float start = 2, step = 0.75f;
};

// Monsters have more hit points.
struct Shield final : Multiplier<Shield> {
    static constexpr BlightRow row{.id = "ToughEnemies", .image = "shield.png", .counter = 1};
    static constexpr float start = 1.5f, step = 0.5f;
};

// Only so many cards a turn.
struct TimeMaze final : BlightOf<TimeMaze> {
    static constexpr int MOST = 15;
    static constexpr BlightRow row{.id = "TimeMaze", .image = "maze.png", .counter = MOST, .number = MOST};
    void reactToCombatStart() override { counter = 0; }
    void reactToTurnStart() override { counter = 0; }
    void reactToCombatWon() override { counter = -1; }
    void reactToCardPlayedCount(AbstractCard& card, AbstractMonster*) override {
        if (counter >= MOST || card.type == CardType::CURSE) return;
        if (++counter == MOST) startGlow();
    }
    bool allowsCardPlay(AbstractCard& card) override {
        if (counter < MOST || card.type == CardType::CURSE) return true;
        card.unplayableReason = fillIn(strings.DESCRIPTION[1], {{"n", MOST}});
        return false;
    }
};

// Treasure rooms hold elites. The map and the rooms ask for it.
struct MimicInfestation final : BlightOf<MimicInfestation> {
    static constexpr BlightRow row{.id = "MimicInfestation", .image = "mimic.png"};
};

// Healing is halved. Whoever is healed asks for it.
struct Muzzle final : BlightOf<Muzzle> {
    static constexpr BlightRow row{.id = "FullBelly", .image = "muzzle.png"};
};

// ---- out of a boss's chest

// Draw fewer cards each turn.
struct Scatterbrain final : BlightOf<Scatterbrain> {
    static constexpr BlightRow row{.id = "Scatterbrain", .image = "scatter.png", .counter = 1};
    void reactToAcquired() override { --AbstractDungeon::player->masterHandSize; }
    void reactToDuplicateObtained() override {
        --AbstractDungeon::player->masterHandSize;
        ++counter;
        composeDescription();
        startGlow();
    }
    void composeDescription() override { describe(fillIn(strings.DESCRIPTION[0], {{"n", counter}})); }
};

// Lose half of the maximum HP.
struct Durian final : BlightOf<Durian> {
    static constexpr BlightRow row{.id = "BlightedDurian", .image = "durian.png", .counter = 1, .number = 50};
    void reactToAcquired() override {
        AbstractDungeon::player->lowerMaxHp(AbstractDungeon::player->maxHp / 2);
    }
    void reactToDuplicateObtained() override {
        ++counter;
        reactToAcquired();
    }
};

template <class... Blights> BlightList oneOfEachBlight() { return {make<Blights>()...}; }

} // namespace

BlightList endlessBlights() { return oneOfEachBlight<Spear, Shield, TimeMaze, MimicInfestation, Muzzle>(); }
BlightList chestBlights() { return oneOfEachBlight<Scatterbrain, Durian>(); }

} // namespace quillmarn
