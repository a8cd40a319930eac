// The gremlins: brushes that have had enough of being used.
#include "game/content/monsters/MonsterOf.h"
#include "game/content/powers/GrowthPowers.h"

namespace quillmarn {

namespace {

// A gremlin runs away when its leader falls.
struct Gremlin : MonsterVerbs {
    static constexpr int8_t ESCAPE = 99;
    static constexpr Move RUN{.id = ESCAPE, .intent = Intent::ESCAPE};
    struct Voice {
        const char* who;
        int escapes, deaths; // how many recorded lines there are; 0: silent
    };
    using MonsterVerbs::MonsterVerbs;

    virtual Voice voice() const = 0;
    virtual size_t farewell() const { return 1; } // its line as it leaves; the next one is for its fright
    virtual void work(int8_t moveId) = 0;

    void act(int8_t moveId) final {
        if (moveId != ESCAPE) return work(moveId);
        if (voice().escapes > 0) sound(voiceOf(voice().who, '1', voice().escapes));
        sayNow(farewell(), 2.5f);
        queueLast<EscapeAction>(this);
        setNextMove(ESCAPE);
    }

    void startEscape() override {
        if (intent == Intent::ESCAPE || dying) return;
        sayNow(farewell() + 1, 3);
        changeMindNow(ESCAPE);
    }

    void perish() override {
        MonsterVerbs::perish();
        if (voice().deaths > 0) soundNow(voiceOf(voice().who, '2', voice().deaths));
    }
};

// Attacks, and makes you Weak.
struct GremlinFat final : MonsterOf<GremlinFat, Gremlin> {
    static constexpr int8_t SCRUB = 2;
    static constexpr Move MOVES[] = {
        {.id = SCRUB, .intent = Intent::ATTACK_DEBUFF, .damage = {4, {2, 5}}, .name = 0}, RUN};
    static constexpr MonsterRow row{.id = "GremlinFat",
                                    .figure = "theBottom/fatGremlin",
                                    .idle = "animation",
                                    .hp = {{13, {7, 14}}, {17, {7, 18}}},
                                    .box = {0, 0, 110, 220},
                                    .moves = MOVES,
                                    .speech = {0, 30}};
    using MonsterOf::MonsterOf;
    Voice voice() const override { return {"GREMLINFAT", 3, 3}; }
    void pickMove(int) override { chooseMove(SCRUB); }
    void work(int8_t) override {
        lunge();
        attack(SCRUB, BLUNT_LIGHT);
        inflict<WeakPower>(1);
        if (isHard()) inflict<FrailPower>(1);
        rollNextMove();
    }
};

struct GremlinThief final : MonsterOf<GremlinThief, Gremlin> {
    static constexpr int8_t POKE = 1;
    static constexpr Move MOVES[] = {{.id = POKE, .intent = Intent::ATTACK, .damage = {9, {2, 10}}}, RUN};
    static constexpr MonsterRow row{.id = "GremlinThief",
                                    .figure = "theBottom/thiefGremlin",
                                    .idle = "animation",
                                    .hp = {{10, {7, 11}}, {14, {7, 15}}},
                                    .box = {0, 0, 120, 160},
                                    .moves = MOVES,
                                    .speech = {0, 50}};
    using MonsterOf::MonsterOf;
    Voice voice() const override { return {"GREMLINSPAZZY", 2, 3}; }
    void pickMove(int) override { chooseMove(POKE); }
    void work(int8_t) override {
        lunge();
        attack(POKE, SLASH_HORIZONTAL);
        setNextMove(POKE);
    }
};

// Every hit makes it stronger.
struct GremlinWarrior final : MonsterOf<GremlinWarrior, Gremlin> {
    static constexpr int8_t SCRATCH = 1;
    static constexpr Scaled ANGER{1, {17, 2}};
    static constexpr Move MOVES[] = {{.id = SCRATCH, .intent = Intent::ATTACK, .damage = {4, {2, 5}}}, RUN};
    static constexpr MonsterRow row{.id = "GremlinWarrior",
                                    .figure = "theBottom/angryGremlin",
                                    .idle = "idle",
                                    .hp = {{20, {7, 21}}, {24, {7, 25}}},
                                    .box = {-4, 12, 130, 194},
                                    .moves = MOVES,
                                    .speech = {0, 30}};
    using MonsterOf::MonsterOf;
    Voice voice() const override { return {"GREMLINANGRY", 3, 2}; }
    void openingSetup() override { gain<AngryPower>(ANGER); }
    void pickMove(int) override { chooseMove(SCRATCH); }
    void work(int8_t) override {
        lunge();
        attack(SCRATCH, SLASH_DIAGONAL);
        setNextMove(SCRATCH);
    }
};

// Gives another monster Block. Once it stands alone, it attacks.
struct GremlinTsundere final : MonsterOf<GremlinTsundere, Gremlin> {
    enum : int8_t { PROTECT = 1, BASH };
    static constexpr Scaled BLOCK{7, {7, 8}, {17, 11}};
    static constexpr Move MOVES[] = {{.id = PROTECT, .intent = Intent::DEFEND, .name = 0},
                                     {.id = BASH, .intent = Intent::ATTACK, .damage = {6, {2, 8}}, .name = 1},
                                     RUN};
    static constexpr MonsterRow row{.id = "GremlinTsundere",
                                    .figure = "theBottom/femaleGremlin",
                                    .idle = "idle",
                                    .hp = {{12, {7, 13}}, {15, {7, 17}}},
                                    .box = {0, 0, 120, 200},
                                    .moves = MOVES,
                                    .speech = {0, 60}};
    using MonsterOf::MonsterOf;
    Voice voice() const override { return {}; }
    void pickMove(int) override { chooseMove(PROTECT); }
    void work(int8_t moveId) override {
        if (moveId == PROTECT) {
            queueLast<GainBlockRandomMonsterAction>(this, BLOCK);
            chooseMove(standing().size() > 1 ? PROTECT : BASH);
        } else {
            lunge();
            attack(BASH, BLUNT_LIGHT);
            setNextMove(BASH);
        }
    }
};

// Charges for a few turns, then deals much damage at once.
struct GremlinWizard final : MonsterOf<GremlinWizard, Gremlin> {
    enum : int8_t { BLAST = 1, CHARGE };
    enum Line : size_t { CHARGING = 1, CHARGED, FAREWELL };
    static constexpr Move MOVES[] = {
        {.id = CHARGE, .intent = Intent::UNKNOWN, .name = 0},
        {.id = BLAST, .intent = Intent::ATTACK, .damage = {25, {2, 30}}, .name = 1},
        RUN};
    static constexpr MonsterRow row{.id = "GremlinWizard",
                                    .figure = "theBottom/wizardGremlin",
                                    .idle = "animation",
                                    .hp = {{21, {7, 22}}, {25, {7, 26}}},
                                    .box = {40, -5, 130, 180},
                                    .moves = MOVES,
                                    .speech = {0, 50}};
    GremlinWizard(float x, float y) : MonsterOf(x - 35, y) {}
    Voice voice() const override { return {"GREMLINDOPEY", 0, 3}; }
    size_t farewell() const override { return FAREWELL; }
    void pickMove(int) override { chooseMove(CHARGE); }
    void work(int8_t moveId) override {
        if (moveId == BLAST) {
            charge = 0;
            attack(BLAST, FIRE);
            chooseMove(isHard() ? BLAST : CHARGE);
            return;
        }
        queueLast<TextAboveCreatureAction>(this, texts.DIALOG[CHARGING]);
        if (++charge < 3) return chooseMove(CHARGE);
        sound(voiceOf("GREMLINDOPEY", '1', 2));
        talk(CHARGED, 1.5f, 3);
        setNextMove(BLAST);
    }

    int charge = 1;
};

} // namespace

MonsterList vadidovaGremlins() {
    return monstersOf<GremlinFat, GremlinThief, GremlinTsundere, GremlinWarrior, GremlinWizard>();
}

} // namespace quillmarn
