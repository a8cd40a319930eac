#pragma once
// Cards that are only made during a fight, by other cards, relics or potions, and are gone after it.
#include "game/content/cards/CardOf.h"

namespace quillmarn {

// Shuffle an Omega into the draw pile. Exhaust.
struct Beta final : ColorlessSkill<Beta> {
    static constexpr auto row = special("Beta", NONE, {.cost = {2, 1}, .exhaust = true, .preview = "Omega"});
    void play();
};

// Deal damage as often as setHitCount says.
struct Expunger final : ColorlessAttack<Expunger> {
    static constexpr auto row = special("Expunger", ENEMY, {.cost = 1, .damage = {9, 15}});
    void play(AbstractMonster* target);
    void setHitCount(int count); // one hit more if the card is upgraded
    Ref<AbstractCard> copyWithStats() const override;
};

// Draw cards. Exhaust.
struct Insight final : ColorlessSkill<Insight> {
    static constexpr auto row =
        special("Insight", SELF, {.cost = 0, .magic = {2, 3}, .exhaust = true, .selfRetain = true});
    void play();
};

// Gain energy. Exhaust.
struct Miracle final : ColorlessSkill<Miracle> {
    static constexpr auto row = special("Miracle", NONE, {.cost = 0, .exhaust = true, .selfRetain = true});
    void play();
};

// Burn all enemies after each turn.
struct Omega final : ColorlessPower<Omega> {
    static constexpr auto row = special("Omega", SELF, {.cost = 3, .magic = {50, 60}});
    void play();
};

// Gain Block. Exhaust.
struct Safety final : ColorlessSkill<Safety> {
    static constexpr auto row =
        special("Safety", SELF, {.cost = 1, .block = {12, 16}, .exhaust = true, .selfRetain = true});
    void play() { gainBlock(); }
};

// Deal damage. Exhaust.
struct Shiv final : ColorlessAttack<Shiv> {
    static constexpr auto row = special("Shiv", ENEMY, {.cost = 0, .damage = {4, 6}, .exhaust = true});
    Shiv();
    void play(AbstractMonster* target) { attack(target, SLASH_HORIZONTAL); }
};

// Deal damage. Exhaust.
struct Smite final : ColorlessAttack<Smite> {
    static constexpr auto row =
        special("Smite", ENEMY, {.cost = 1, .damage = {12, 16}, .exhaust = true, .selfRetain = true});
    void play(AbstractMonster* target) { attack(target, BLUNT_HEAVY); }
};

// Deal a lot of damage. Exhaust.
struct ThroughViolence final : ColorlessAttack<ThroughViolence> {
    static constexpr auto row = special("ThroughViolence", ENEMY,
                                        {.cost = 0, .damage = {20, 30}, .exhaust = true, .selfRetain = true});
    void play(AbstractMonster* target);
};

} // namespace quillmarn
