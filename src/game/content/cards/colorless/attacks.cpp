#include "game/base/drawing/screenTools.h"
#include "game/content/cards/CardOf.h"
#include "game/content/vfx/Beams.h"
#include "game/content/vfx/SlashEffects.h"
#include "game/run/cards/GetAllInBattleInstances.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

// Deal damage. Heal.
struct Bite final : ColorlessAttack<Bite> {
    static constexpr auto row =
        special("Bite", ENEMY, {.cost = 1, .damage = {7, 8}, .magic = {2, 3}, .tags = {HEALING}});
    void play(AbstractMonster* target) {
        if (target)
            effect<BiteEffect>(pace(0.1f, 0.3f), target->hitbox.cX, target->hitbox.cY - scaled(40),
                               Settings::GOLD_COLOR);
        attack(target, NO_EFFECT);
        heal(magicNumber);
    }
};

// Innate. Deal damage to all enemies. Exhaust.
struct DramaticEntrance final : ColorlessAttack<DramaticEntrance> {
    static constexpr auto row =
        uncommon("Dramatic Entrance", ALL_ENEMY,
                 {.cost = 0, .damage = {8, 12}, .exhaust = true, .innate = true, .hitsAll = true});
    void play() { attackAll(SLASH_DIAGONAL); }
};

// Deal damage. Draw a card.
struct FlashOfSteel final : ColorlessAttack<FlashOfSteel> {
    static constexpr auto row = uncommon("Flash of Steel", ENEMY, {.cost = 0, .damage = {3, 6}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HORIZONTAL);
        drawCards(1);
    }
};

struct GreedAction final : FatalHitAction, Verbs {
    GreedAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit, int gold)
        : FatalHitAction(target, hit, BLUNT_HEAVY, [=] {
              player()->addGold(gold);
              const Hitbox &from = target->hitbox, &to = player()->hitbox;
              for (int i = 0; i < gold; ++i)
                  show<GainPennyEffect>(player(), from.cX, from.cY, to.cX, to.cY, true);
          }) {}
};

// Deal damage. If that kills, gain gold.
struct HandOfGreed final : ColorlessAttack<HandOfGreed> {
    static constexpr auto row =
        rare("HandOfGreed", ENEMY, {.cost = 2, .damage = {20, 25}, .magic = {20, 25}});
    void play(AbstractMonster* target) { queueLast<GreedAction>(target, hit(), magicNumber); }
};

// Innate. Deal damage for each card in the draw pile.
struct MindBlast final : ColorlessAttack<MindBlast> {
    static constexpr auto row = uncommon("Mind Blast", ENEMY, {.cost = {2, 1}, .damage = 0, .innate = true});
    void whenComputed(const Compute& compute) override {
        baseDamage = player()->drawPile.cardCount();
        compute();
        tell();
    }
    void play(AbstractMonster* target) {
        effect<MindblastEffect>(0, player()->speechX, player()->speechY, player()->flipX);
        attack(target, NO_EFFECT);
    }
};

struct RitualDaggerAction final : FatalHitAction, Verbs {
    RitualDaggerAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit, int growth, InstanceId dagger)
        : FatalHitAction(target, hit, SLASH_HORIZONTAL,
                         [=] { GetAllInBattleInstances::raiseMiscForGood(dagger, growth); }) {}
};

// Deal damage. If that kills, it deals more for the rest of the run. Exhaust.
struct RitualDagger final : ColorlessAttack<RitualDagger> {
    static constexpr auto row = special(
        "RitualDagger", ENEMY, {.cost = 1, .damage = 15, .magic = {3, 5}, .exhaust = true, .misc = 15});
    void onMiscChanged() override { damage = baseDamage = misc; }
    void play(AbstractMonster* target) {
        queueLast<RitualDaggerAction>(target, hit(), magicNumber, instanceId);
    }
};

// Deal damage.
struct SwiftStrike final : ColorlessAttack<SwiftStrike> {
    static constexpr auto row =
        uncommon("Swift Strike", ENEMY, {.cost = 0, .damage = {7, 10}, .tags = {STRIKE}});
    void play(AbstractMonster* target) { attack(target, BLUNT_LIGHT); }
};

} // namespace

CardList colorlessAttacks() {
    return oneOfEach<Bite, DramaticEntrance, FlashOfSteel, HandOfGreed, MindBlast, RitualDagger,
                     SwiftStrike>();
}

PowerList powersOfColorlessAttacks() { return powersOf<>(); }

} // namespace quillmarn
