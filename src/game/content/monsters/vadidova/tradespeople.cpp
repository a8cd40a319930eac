// The bailiff and the two women of the wash-house, who are only doing their work.
#include "game/base/core/Options.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/monsters/Thief.h"
#include "game/content/vfx/WebEffects.h"
#include "game/run/powers/RulePowers.h"
#include "platform/skeleton/AnimationState.h"

namespace quillmarn {

namespace {

// The bailiff: takes gold and tries to get away with it.
struct Looter final : MonsterOf<Looter, Thief> {
    static constexpr Move MOVES[] = {
        {.id = MUG, .intent = Intent::ATTACK, .damage = {10, {2, 11}}},
        {.id = HEAVY_MUG, .intent = Intent::ATTACK, .damage = {12, {2, 14}}, .name = 0},
        {.id = GUARD, .intent = Intent::DEFEND},
        {.id = ESCAPE, .intent = Intent::ESCAPE}};
    static constexpr MonsterRow row{.id = "Looter",
                                    .figure = "theBottom/looter",
                                    .idle = "idle",
                                    .hp = {{44, {7, 46}}, {48, {7, 50}}},
                                    .box = {0, 0, 200, 220},
                                    .moves = MOVES,
                                    .speech = {-30, 50}};
    enum Line : size_t { GREETING, LAST_WORDS, LEAVING, GONE };
    using MonsterOf::MonsterOf;

    void act(int8_t moveId) override {
        if (moveId == GUARD) return talk(LEAVING, 0.75f, 2.5f), guard(6);
        if (moveId == ESCAPE) return talk(GONE, 0.3f, 2.5f), digOff();
        if (robberies == 0 && chance(0.6f)) talk(GREETING, 0.3f);
        sound(voiceOf("LOOTER", '1', 3));
        rob(moveId);
    }

    void perish() override {
        soundNow(voiceOf("LOOTER", '2', 3));
        if (MathUtils::randomChance(0.3f)) {
            sayNow(LAST_WORDS, 2);
            deathFadeTimer += pace(0, 1.5f);
        }
        MonsterOf::perish();
    }
};

// The two women of the wash-house are built alike. Each stabs, and has a lighter blow that leaves a debuff.
class Slaver : public MonsterVerbs {
protected:
    using MonsterVerbs::MonsterVerbs;
    static constexpr int8_t STAB = 1;

    static constexpr MonsterRow rowOf(const char* id, const char* figure, std::span<const Move> moves) {
        return {.id = id,
                .figure = figure,
                .idle = "idle",
                .hp = {{46, {7, 48}}, {50, {7, 52}}},
                .box = {0, 0, 170, 230},
                .moves = moves};
    }

    void chooseUnlessRepeated(int8_t lighter) {
        chooseMove((isHard() ? previousMoveIs(lighter) : previousTwoMovesAre(lighter)) ? STAB : lighter);
    }
    void strike(int8_t moveId) {
        lunge();
        attack(moveId, moveId == STAB ? SLASH_HORIZONTAL : SLASH_DIAGONAL);
    }
};

// Stabs, or rakes and makes you Weak.
struct SlaverBlue final : MonsterOf<SlaverBlue, Slaver> {
    static constexpr int8_t RAKE = 4;
    static constexpr Scaled WEAK{1, {17, 2}};
    static constexpr Move MOVES[] = {
        {.id = STAB, .intent = Intent::ATTACK, .damage = {12, {2, 13}}},
        {.id = RAKE, .intent = Intent::ATTACK_DEBUFF, .damage = {7, {2, 8}}, .name = 0}};
    static constexpr MonsterRow row = rowOf("SlaverBlue", "theBottom/blueSlaver", MOVES);
    using MonsterOf::MonsterOf;

    void pickMove(int roll) override {
        if (roll >= 40 && !previousTwoMovesAre(STAB))
            chooseMove(STAB);
        else
            chooseUnlessRepeated(RAKE);
    }

    void act(int8_t moveId) override {
        if (moveId == STAB) sound(voiceOf("SLAVERBLUE", '1', 2));
        strike(moveId);
        if (moveId == RAKE) inflict<WeakPower>(WEAK);
        rollNextMove();
    }

    void perish() override {
        MonsterOf::perish();
        soundNow(voiceOf("SLAVERBLUE", '2', 2));
    }
};

// Stabs, scrapes, and once entangles you in a wet sheet.
struct SlaverRed final : MonsterOf<SlaverRed, Slaver> {
    enum : int8_t { ENTANGLE = 2, SCRAPE };
    static constexpr Scaled VULNERABLE{1, {17, 2}};
    static constexpr Move MOVES[] = {
        {.id = STAB, .intent = Intent::ATTACK, .damage = {13, {2, 14}}},
        {.id = SCRAPE, .intent = Intent::ATTACK_DEBUFF, .damage = {8, {2, 9}}, .name = 0},
        {.id = ENTANGLE, .intent = Intent::STRONG_DEBUFF, .name = 1}};
    static constexpr MonsterRow row = rowOf("SlaverRed", "theBottom/redSlaver", MOVES);
    using MonsterOf::MonsterOf;

    void pickMove(int roll) override {
        if (isFirstMove())
            chooseMove(STAB);
        else if (roll >= 75 && hasNet)
            chooseMove(ENTANGLE);
        else if (roll >= 55 && !hasNet && !previousTwoMovesAre(STAB))
            chooseMove(STAB);
        else
            chooseUnlessRepeated(SCRAPE);
    }

    void act(int8_t moveId) override {
        if (moveId != SCRAPE) sound(voiceOf("SLAVERRED", '1', 2));
        if (moveId == ENTANGLE) {
            queueLast<ChangeStateAction>(this, "Use Net");
            if (!Settings::fastMode)
                effect<EntangleEffect>(0.5f, hitbox.cX - 70 * Settings::scale,
                                       hitbox.cY + 10 * Settings::scale, player()->hitbox.cX,
                                       player()->hitbox.cY);
            inflict<EntanglePower>(1);
            hasNet = false;
        } else {
            strike(moveId);
            if (moveId == SCRAPE) inflict<VulnerablePower>(VULNERABLE);
        }
        rollNextMove();
    }

    void switchState(std::string_view) override {
        if (!animState) return;
        const float time = animState->getCurrent(0).time;
        animState->setAnimation(0, "idleNoNet", true).time = time;
    }

    void perish() override {
        MonsterOf::perish();
        soundNow(voiceOf("SLAVERRED", '2', 2));
    }

    bool hasNet = true;
};

} // namespace

MonsterList vadidovaTradespeople() { return monstersOf<Looter, SlaverBlue, SlaverRed>(); }

} // namespace quillmarn
