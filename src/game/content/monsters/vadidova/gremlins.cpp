// Brushes that have had enough of being used.
#include <algorithm>

#include "game/QuillmarnGame.h"
#include "game/base/audio/SoundMaster.h"
#include "game/content/monsters/voiceOf.h"
#include "game/content/powers/GrowthPowers.h"
#include "game/run/actions/common/MonsterActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/monsters/MonsterLibrary.h"
#include "game/run/powers/CommonPowers.h"

namespace quillmarn {

namespace {

using enum AttackEffect;

// When their leader falls, they run.
struct Gremlin : AbstractMonster {
    static constexpr int8_t ESCAPE = 99;
    static constexpr Move RUN{.id = ESCAPE, .intent = Intent::ESCAPE};
    struct Voice {
        const char* who;
        int escapes, deaths; // so many lines; 0: silent
    };
    using AbstractMonster::AbstractMonster;

    virtual Voice voice() const = 0;
    virtual size_t farewell() const { return 1; } // the line behind it tells of their fright
    virtual void work(int8_t moveId) = 0;

    void act(int8_t moveId) final {
        if (moveId != ESCAPE) return work(moveId);
        if (voice().escapes > 0) queue<SFXAction>(voiceOf(voice().who, '1', voice().escapes));
        say(farewell(), 2.5f);
        queue<EscapeAction>(this);
        queue<SetMoveAction>(this, ESCAPE);
    }

    void startEscape() override {
        if (intent == Intent::ESCAPE || dying) return;
        say(farewell() + 1, 3);
        chooseMove(ESCAPE);
        buildIntent();
    }

    void perish() override {
        AbstractMonster::perish();
        if (voice().deaths > 0) QuillmarnGame::sound->play(voiceOf(voice().who, '2', voice().deaths));
    }
};

// Leaves whom it scrubs weak.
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
        queue<AnimateSlowAttackAction>(this);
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
        queue<AnimateSlowAttackAction>(this);
        attack(POKE, SLASH_HORIZONTAL);
        queue<SetMoveAction>(this, POKE);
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
        queue<AnimateSlowAttackAction>(this);
        attack(SCRATCH, SLASH_DIAGONAL);
        queue<SetMoveAction>(this, SCRATCH);
    }
};

// Holds its pan over a friend. Alone, it hits with it.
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
            queue<GainBlockRandomMonsterAction>(this, BLOCK);
            const auto left =
                std::ranges::count_if(AbstractDungeon::monstersInRoom()->monsters,
                                      [](const auto& it) { return !it->dying && !it->escaping; });
            chooseMove(left > 1 ? PROTECT : BASH);
        } else {
            queue<AnimateSlowAttackAction>(this);
            attack(BASH, BLUNT_LIGHT);
            queue<SetMoveAction>(this, BASH);
        }
    }
};

// Saves up for a few turns, then lets go.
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
        queue<TextAboveCreatureAction>(this, texts.DIALOG[CHARGING]);
        if (++charge < 3) return chooseMove(CHARGE);
        queue<SFXAction>(voiceOf("GREMLINDOPEY", '1', 2));
        queue<TalkAction>(this, texts.DIALOG[CHARGED], 1.5f, 3.f);
        queue<SetMoveAction>(this, BLAST);
    }

    int charge = 1;
};

} // namespace

MonsterList vadidovaGremlins() {
    return monstersOf<GremlinFat, GremlinThief, GremlinTsundere, GremlinWarrior, GremlinWizard>();
}

} // namespace quillmarn
