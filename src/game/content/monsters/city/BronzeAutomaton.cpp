// The Weighmaster sends its pans out, then strikes with the beam. Each pan keeps one of your cards.
#include "game/base/drawing/FontHelper.h"
#include "game/base/localization/fillIn.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/monsters/smallLaser.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/powers/PowerLibrary.h"

namespace quillmarn {

namespace {

// Holds one of the player's cards until the power's owner dies.
struct StasisPower final : PowerOf<StasisPower> {
    static constexpr PowerRow row{.id = "Stasis", .icon = "stasis"};
    explicit StasisPower(AbstractCreature* owner, Ref<AbstractCard> card = {})
        : PowerOf(owner), card(std::move(card)) {}

    void refreshDescription() override {
        description =
            fillIn(texts.DESCRIPTIONS[0], {{"card", card ? FontHelper::colorizeWords(card->name, 'y') : ""}});
    }

    void whenOwnerDies() override {
        if (!card) return;
        if (AbstractDungeon::player->isHandFull())
            queueLast<MakeTempCardInDiscardAction>(card, true);
        else
            queueLast<MakeTempCardInHandAction>(card, false, true);
    }

    const Ref<AbstractCard> card;
};

// Takes the rarest card of the draw pile, or else of the discard pile, and shows it.
class ApplyStasisAction final : public AbstractGameAction {
public:
    explicit ApplyStasisAction(AbstractMonster* owner) : AbstractGameAction(ActionType::WAIT, 1, owner) {}

    void frameUpdate() override {
        if (firstUpdate()) takeCard();
        if (!card) return void(isDone = true);
        countDownDuration();
        if (duration < 0.4f) vanishIntoOrb();
        if (!isDone) return;
        queueFirst<ApplyPowerAction>(target, target, make<StasisPower>(target.get(), card));
        queueFirst<ShowCardAction>(card);
    }

private:
    void takeCard() {
        AbstractPlayer& player = *AbstractDungeon::player;
        CardGroup& pile = player.drawPile.isEmpty() ? player.discardPile : player.drawPile;
        if (pile.isEmpty()) return;
        for (const CardRarity rarity : {CardRarity::RARE, CardRarity::UNCOMMON, CardRarity::COMMON})
            if (!card) card = pile.randomOfRarityWithRng(*AbstractDungeon::cardRandomRng, rarity);
        if (!card) card = pile.randomCardWithRng(*AbstractDungeon::cardRandomRng);
        pile.takeOut(*card);
        player.limbo.putAtBottom(card);
        card->setAngle(0, false);
        card->targetDrawScale = 0.75f;
        card->targetX = float(Settings::screenWidth) / 2;
        card->targetY = float(Settings::screenHeight) / 2;
        card->resetRenderState();
        card->unhoverScaleDown();
        card->clearHoverFlags();
        card->stopGlow();
    }

    void vanishIntoOrb() {
        card->targetX = target->hitbox.cX;
        card->targetY = target->hitbox.cY;
        card->targetDrawScale = 0.01f;
    }

    Ref<AbstractCard> card;
};

struct BronzeOrb final : MonsterOf<BronzeOrb> {
    enum : int8_t { ZAP = 1, PROTECT, STASIS };
    static constexpr Move MOVES[] = {{.id = ZAP, .intent = Intent::ATTACK, .damage = 8},
                                     {.id = PROTECT, .intent = Intent::DEFEND},
                                     {.id = STASIS, .intent = Intent::STRONG_DEBUFF}};
    static constexpr MonsterRow row{.id = "BronzeOrb",
                                    .figure = "durAriv/automaton/orb",
                                    .idle = "idle",
                                    .hp = {{52, {9, 54}}, {58, {9, 60}}},
                                    .box = {0, 0, 160, 160},
                                    .moves = MOVES,
                                    .flinch = "Hit"};
    BronzeOrb(float x, float y) : MonsterOf(x, y) { rollHpAgain(); }

    void pickMove(int roll) override {
        if (roll >= 25 && !hasChosen(STASIS))
            chooseMove(STASIS);
        else
            chooseMove((roll >= 70 && !previousTwoMovesAre(PROTECT)) || previousTwoMovesAre(ZAP) ? PROTECT
                                                                                                 : ZAP);
    }

    void act(int8_t moveId) override {
        if (moveId == ZAP) {
            animate("Attack");
            queueSmallLaser(*this, *player(), 0.3f);
            attack(ZAP, NO_EFFECT);
        } else if (moveId == STASIS) {
            queueLast<ApplyStasisAction>(this);
        } else if (AbstractMonster* master =
                       AbstractDungeon::monstersInRoom()->findMonster("BronzeAutomaton")) {
            giveBlock(master, 12);
        }
        rollNextMove();
    }
};

struct BronzeAutomaton final : MonsterOf<BronzeAutomaton> {
    enum : int8_t { DOUBLE_STRIKE = 1, BEAM, STUNNED, SUMMON, FORTIFY };
    static constexpr Scaled STRENGTH{3, {4, 4}}, BLOCK{9, {9, 12}};
    static constexpr Move MOVES[] = {
        {.id = DOUBLE_STRIKE, .intent = Intent::ATTACK, .damage = {7, {4, 8}}, .hits = 2},
        {.id = BEAM, .intent = Intent::ATTACK, .damage = {45, {4, 50}}, .name = 0},
        {.id = STUNNED, .intent = Intent::STUN},
        {.id = SUMMON, .intent = Intent::UNKNOWN},
        {.id = FORTIFY, .intent = Intent::DEFEND_BUFF}};
    static constexpr MonsterRow row{.id = "BronzeAutomaton",
                                    .figure = "durAriv/automaton",
                                    .idle = "idle",
                                    .hp = {{300, {9, 320}}, {300, {9, 320}}},
                                    .box = {0, -30, 270, 400},
                                    .moves = MOVES,
                                    .kind = EnemyType::BOSS,
                                    .speech = {-100, 10},
                                    .place = {-50, 20},
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void openingSetup() override {
        startBossMusic("BOSS_CITY");
        gain<ArtifactPower>(3);
        noteBossSeen("AUTOMATON");
    }

    void pickMove(int) override {
        if (isFirstMove()) {
            chooseMove(SUMMON);
        } else if (movesSinceBeam == 4) {
            movesSinceBeam = 0;
            chooseMove(BEAM);
        } else if (previousMoveIs(BEAM)) {
            chooseMove(isHard() ? FORTIFY : STUNNED);
        } else {
            ++movesSinceBeam;
            chooseMove(previousMoveIs(DOUBLE_STRIKE) ? FORTIFY : DOUBLE_STRIKE);
        }
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case DOUBLE_STRIKE:
            animate("Attack");
            lungeFast();
            attack(DOUBLE_STRIKE, SLASH_DIAGONAL);
            break;
        case BEAM:
            animate("Beam");
            effect<LaserBeamEffect>(1.5f, hitbox.cX, hitbox.cY + 60 * Settings::scale);
            attack(BEAM, NO_EFFECT);
            break;
        case STUNNED: showStunned(); break;
        case SUMMON:
            sendPan(-300, 200);
            sendPan(200, 130);
            break;
        default: gainBlock(BLOCK); gain<StrengthPower>(STRENGTH);
        }
        rollNextMove();
    }

    void sendPan(float x, float y) {
        sound(MathUtils::randomBool() ? "AUTOMATON_ORB_SPAWN" : "MONSTER_AUTOMATON_SUMMON", 0.1f);
        summon(make<BronzeOrb>(x, y));
    }

    void perish() override {
        perishAsBoss("AUTOMATON", "AUTOMATON");
        takeMinionsAlong();
    }

    int movesSinceBeam = 0;
};

} // namespace

MonsterList cityAutomaton() { return monstersOf<BronzeAutomaton, BronzeOrb>(); }
PowerList powersOfAutomaton() { return powersOf<StasisPower>(); }

} // namespace quillmarn
