#include <algorithm>

#include "compat/toInt.h"
#include "engine/math/MathUtils.h"
#include "game/content/actions/HandActions.h"
#include "game/content/potions/PotionOf.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/powers/GrowthPowers.h"
#include "game/content/vfx/SmokeEffects.h"
#include "game/run/actions/StanceActions.h"
#include "game/run/orbs/Orbs.h"
#include "game/run/powers/MarkerPowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"

namespace quillmarn {

namespace {

// Raise the maximum HP. Can be used between fights, too.
struct FruitJuice final : PotionOf<FruitJuice> {
    static constexpr PotionRow row{
        .id = "Fruit Juice", .rarity = RARE, .size = HEART, .colors = Colors::FRUIT, .potency = 5};
    void use() { player()->raiseMaxHp(potency); }
    bool isUsableNow() const override { return isUsableBetweenFights(); }
};

// Heals the player who would die otherwise. AbstractPlayer::isSaved uses it.
struct FairyPotion final : PotionOf<FairyPotion> {
    static constexpr PotionRow row{.id = "FairyPotion",
                                   .rarity = RARE,
                                   .size = FAIRY,
                                   .colors = Colors::FAIRY,
                                   .potency = 30,
                                   .worksByItself = true};
    void use() {
        player()->restoreHp(std::max(compat::toInt(float(potency) / 100 * float(player()->maxHp)), 1));
    }
};

// Become Intangible.
struct GhostInAJar final : PotionOf<GhostInAJar> {
    static constexpr PotionRow row{.id = "GhostInAJar",
                                   .rarity = RARE,
                                   .size = GHOST,
                                   .colors = Colors::WHITE,
                                   .potency = 1,
                                   .keywords = {"INTANGIBLE"},
                                   .owner = PlayerClass::THE_SILENT};
    void use() { gain<IntangiblePlayerPower>(potency); }
};

// Gain Metallicize.
struct HeartOfIron final : PotionOf<HeartOfIron> {
    static constexpr PotionRow row{.id = "HeartOfIron",
                                   .rarity = RARE,
                                   .size = HEART,
                                   .colors = Colors::SWIFT,
                                   .potency = 6,
                                   .owner = PlayerClass::ZEZAZUZI};
    void use() { gain<MetallicizePower>(potency); }
};

// Channels `perSlot` Dark orbs for each slot.
struct EssenceOfDarknessAction final : VerbAction {
    explicit EssenceOfDarknessAction(int perSlot)
        : VerbAction(ActionType::BLOCK, pace(0, Settings::ACTION_DURATION_FAST), [=] {
              for (int left = perSlot * player()->maxOrbs; left > 0; --left)
                  player()->slotInOrb(make<Dark>());
          }) {}
};

// Channel a Dark orb for each orb slot.
struct EssenceOfDarkness final : PotionOf<EssenceOfDarkness> {
    static constexpr PotionRow row{.id = "EssenceOfDarkness",
                                   .rarity = RARE,
                                   .size = MOON,
                                   .colors = Colors::SMOKE,
                                   .potency = 1,
                                   .keywords = {"CHANNEL", "DARK"},
                                   .owner = PlayerClass::DEFECT};
    void use() { queueLast<EssenceOfDarknessAction>(potency); }
};

// Enter Divinity.
struct Ambrosia final : PotionOf<Ambrosia> {
    static constexpr PotionRow row{.id = "Ambrosia",
                                   .rarity = RARE,
                                   .size = EYE,
                                   .colors = Colors::WEAK,
                                   .potency = 2,
                                   .isForThisTurn = true,
                                   .keywords = {"STANCE"},
                                   .owner = PlayerClass::WATCHER};
    void use() { queueLast<ChangeStanceAction>("Divinity"); }
};

// Gain Ritual, and talk like a cultist.
struct CultistPotion final : PotionOf<CultistPotion> {
    static constexpr PotionRow row{.id = "CultistPotion",
                                   .rarity = RARE,
                                   .size = MOON,
                                   .potency = 1,
                                   .keywords = {"RITUAL", "STRENGTH"},
                                   .liquid = Color(0x2853BCFF),
                                   .hybrid = Color(0x1C2C60FF)};
    void use() {
        constexpr const char* VOICES[] = {"VO_CULTIST_1A", "VO_CULTIST_1B", "VO_CULTIST_1C"};
        sound(VOICES[engine::MathUtils::randomIntUpTo(2)]);
        queueLast<TalkAction>(player(), LocalizedStrings::getMonsterStrings("Byrd").DIALOG[0], 1.2f, 1.2f);
        gain<RitualPower>(potency, true);
    }
};

// Draw cards; then all in the hand get random costs.
struct SneckoOil final : PotionOf<SneckoOil> {
    static constexpr PotionRow row{
        .id = "SneckoOil", .rarity = RARE, .size = SNECKO, .colors = Colors::SNECKO, .potency = 5};
    void use() {
        drawCards(potency);
        queueLast<RandomizeHandCostAction>();
    }
};

// Run away, but not from a boss or from between two foes.
struct SmokeBomb final : PotionOf<SmokeBomb> {
    static constexpr PotionRow row{
        .id = "SmokeBomb", .rarity = RARE, .size = SPHERE, .colors = Colors::SMOKE, .isThrown = true};
    void use() {
        AbstractDungeon::roomOfCurrentNode()->playerEscaped = true;
        effectOn<SmokeBombEffect>(player(), 0);
        player()->hideHealthBar();
        player()->escaping = true;
        player()->flipX = !player()->flipX;
        player()->escapeTimer = 2.5f;
        AbstractDungeon::overlayMenu->endTurnButton->disableButton();
    }
    bool isUsableNow() const override {
        return AbstractPotion::isUsableNow() && !player()->escaping &&
               std::ranges::none_of(monsters(), [](const Ref<AbstractMonster>& monster) {
                   return monster->kind == EnemyType::BOSS || monster->holds<BackAttackPower>();
               });
    }
};

// Gives the potion in the next frame, when the one that was used has left its slot.
struct ObtainPotionEffect final : AbstractGameEffect {
    explicit ObtainPotionEffect(Ref<AbstractPotion> potion) : potion(std::move(potion)) {}
    void update() override { settle(); }
    void settle() override {
        AbstractPlayer& player = *AbstractDungeon::player;
        if (!std::exchange(done, true) && !player.holdsRelic("Ruzo")) player.addPotionToBelt(potion);
    }
    void render(SpriteBatch&) override {}
    const Ref<AbstractPotion> potion;
};

// Fill the belt.
struct EntropicBrew final : PotionOf<EntropicBrew> {
    static constexpr PotionRow row{.id = "EntropicBrew",
                                   .rarity = RARE,
                                   .size = M,
                                   .effect = PotionEffect::RAINBOW,
                                   .liquid = Color(0xFFFFFFFF)};
    void use() {
        const bool inCombat = AbstractDungeon::inCombat();
        AbstractRelic* const ban = player()->findRelic("Ruzo");
        if (ban) ban->startLongGlow();
        if (ban && !inCombat) return;
        for (int i = 0; i < player()->potionSlots(); ++i) {
            const Ref<AbstractPotion> potion = AbstractDungeon::rollPotionLimited(inCombat);
            if (inCombat && !isFightWon()) // the end of a fight empties the queue
                queueLast<ObtainPotionAction>(potion);
            else
                AbstractDungeon::effectsQueue.push_back(make<ObtainPotionEffect>(potion));
        }
    }
    int potencyForAscension(int) const override { return player() ? player()->potionSlots() : 3; }
    bool isUsableNow() const override { return isUsableBetweenFights(); }
};

} // namespace

PotionList rarePotions() {
    return oneOfEachPotion<HeartOfIron, GhostInAJar, EssenceOfDarkness, Ambrosia, CultistPotion, FruitJuice,
                           SneckoOil, FairyPotion, SmokeBomb, EntropicBrew>();
}

} // namespace quillmarn
