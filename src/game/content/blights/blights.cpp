#include "game/run/blights/BlightHelper.h"

#include "compat/toInt.h"
#include "engine/math/MathUtils.h"
#include "game/base/localization/fillIn.h"
#include "game/content/Verbs.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/powers/LifePowers.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

// ---- given at the start of each further round

// Multiplies the monsters' damage or hit points, by more each time it is given.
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

// Limits how many cards can be played in a turn.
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

// Treasure rooms hold elites. The map and the rooms check for the blight.
struct MimicInfestation final : BlightOf<MimicInfestation> {
    static constexpr BlightRow row{.id = "MimicInfestation", .image = "mimic.png"};
};

// Healing is halved, and nobody's maximum HP rises. The creatures check for the blight.
struct Muzzle final : BlightOf<Muzzle> {
    static constexpr BlightRow row{.id = "FullBelly", .image = "muzzle.png"};
};

// Adds curses to the deck.
struct GrotesqueTrophy final : BlightOf<GrotesqueTrophy> {
    static constexpr BlightRow row{.id = "GrotesqueTrophy", .image = "trophy.png", .counter = 1, .number = 3};
    void reactToAcquired() override {
        CardGroup curses(CardGroupType::UNSPECIFIED);
        for (int i = 0; i < row.number; ++i) curses.putAtBottom(CardLibrary::newCardCopy("Pride"));
        UnlockTracker::noteCardSeen("Pride");
        AbstractDungeon::gridSelectScreen->open(
            {.prompt = strings.DESCRIPTION[1], .cards = curses.cards, .purpose = CardQuestion::GIFT});
    }
    void reactToDuplicateObtained() override {
        ++counter;
        startGlow();
        reactToAcquired();
    }
};

// ---- out of a boss's chest

// A blight whose counter is its strength, "{n}" in its text. Obtaining it again adds to the counter.
template <class Blight> struct Stacking : BlightOf<Blight>, protected Verbs {
    void reactToDuplicateObtained() override {
        this->reactToAcquired();
        this->assignCounter(this->counter + Blight::row.counter);
        this->startGlow();
    }
    void assignCounter(int value) override {
        this->counter = std::clamp(value, 1, 999);
        composeDescription();
    }
    void composeDescription() override {
        const auto& texts = this->strings.DESCRIPTION; // a second text, if any, is for a counter of 1
        const int n = this->counter;
        this->describe(fillIn(texts[n == 1 && texts.size() > 1], {{"n", n}, {"n2", n * Blight::row.number}}));
    }
};

// Adds curses to the deck after each boss.
struct Accursed final : Stacking<Accursed> {
    static constexpr BlightRow row{.id = "Accursed", .image = "accursed.png", .counter = 2};
    void reactToBossDefeated() override {
        const auto somewhere = [](int length) {
            return float(length) * engine::MathUtils::randomFloatBetween(1 / 6.f, 5 / 6.f);
        };
        startGlow();
        for (int i = 0; i < counter; ++i)
            showTopEffect(make<ShowCardAndObtainEffect>(AbstractDungeon::newRandomCurse(),
                                                        somewhere(Settings::screenWidth),
                                                        somewhere(Settings::screenHeight)));
    }
};

// Draw fewer cards each turn.
struct Scatterbrain final : Stacking<Scatterbrain> {
    static constexpr BlightRow row{.id = "Scatterbrain", .image = "scatter.png", .counter = 1};
    void reactToAcquired() override { --player()->masterHandSize; }
};

// Puts status cards on top of the draw pile after each turn.
struct TwistingMind final : Stacking<TwistingMind> {
    static constexpr BlightRow row{.id = "TwistingMind", .image = "twist.png", .counter = 1};
    void reactToPlayerTurnEnd() override {
        startGlow();
        CardGroup statuses(CardGroupType::UNSPECIFIED);
        for (const char* id : {"Slimed", "Void", "Burn", "Dazed", "Wound"})
            statuses.putAtBottom(CardLibrary::newCardCopy(id));
        statuses.shuffleWithDungeonRng();
        queueLast<MakeTempCardInDrawPileAction>(statuses.bottomCard(), counter, false, true);
    }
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

// Less energy each turn.
struct VoidEssence final : Stacking<VoidEssence> {
    static constexpr BlightRow row{.id = "VoidEssence", .image = "void.png", .counter = 1};
    void reactToAcquired() override {
        if (player()->energy.baseEnergy > 0) --player()->energy.baseEnergy;
    }
};

template <class Power> void giveTo(AbstractMonster& monster, int amount) {
    queueLast<ApplyPowerAction>(&monster, &monster, make<Power>(&monster, amount), amount);
}

// Monsters start Intangible.
struct Hauntings final : Stacking<Hauntings> {
    static constexpr BlightRow row{.id = "GraspOfShadows", .image = "hauntings.png", .counter = 1};
    void reactToEnemyCreated(AbstractMonster& monster) override {
        giveTo<IntangiblePlayerPower>(monster, counter);
    }
};

// Monsters start with Artifact, armour and regeneration.
struct AncientAugmentation final : Stacking<AncientAugmentation> {
    static constexpr BlightRow row{
        .id = "MetallicRebirth", .image = "ancient.png", .counter = 1, .number = 10};
    void reactToEnemyCreated(AbstractMonster& monster) override {
        giveTo<ArtifactPower>(monster, counter);
        giveTo<PlatedArmorPower>(monster, counter * row.number);
        giveTo<RegenerateMonsterPower>(monster, counter * row.number);
    }
};

template <class... Blights> BlightList oneOfEachBlight() { return {make<Blights>()...}; }

} // namespace

BlightList endlessBlights() {
    return oneOfEachBlight<Spear, Shield, TimeMaze, MimicInfestation, Muzzle, GrotesqueTrophy>();
}
BlightList chestBlights() {
    return oneOfEachBlight<Accursed, Scatterbrain, TwistingMind, Durian, VoidEssence, Hauntings,
                           AncientAugmentation>();
}

} // namespace quillmarn
