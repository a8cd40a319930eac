#include "game/base/input/InputHelper.h"
#include "game/content/actions/ChoiceActions.h"
#include "game/content/cards/colorless/generated.h"
#include "game/content/cards/colorless/options.h"
#include "game/content/potions/PotionOf.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/powers/ReplayPowers.h"
#include "game/run/actions/OrbActions.h"
#include "game/run/actions/StanceActions.h"
#include "game/run/powers/HealthPowers.h"

namespace quillmarn {

namespace {

// Exhaust any cards of the hand.
struct Elixir final : PotionOf<Elixir> {
    static constexpr PotionRow row{.id = "ElixirPotion",
                                   .rarity = UNCOMMON,
                                   .size = T,
                                   .colors = Colors::WHITE,
                                   .isForThisTurn = true,
                                   .keywords = {"EXHAUST"},
                                   .owner = PlayerClass::ZEZAZUZI};
    void use() { queueLast<ExhaustAction>(false, true, true); }
};

// Add upgraded Shivs to the hand.
struct CunningPotion final : PotionOf<CunningPotion> {
    static constexpr PotionRow row{.id = "CunningPotion",
                                   .rarity = UNCOMMON,
                                   .size = SPIKY,
                                   .potency = 3,
                                   .owner = PlayerClass::THE_SILENT,
                                   .liquid = Color(0x7F7F7FFF),
                                   .hybrid = Color(0x3F3F3FFF)};
    void use() { addToHand(upgradedIf(true, make<Shiv>()), potency); }
};

// Gain orb slots.
struct PotionOfCapacity final : PotionOf<PotionOfCapacity> {
    static constexpr PotionRow row{.id = "PotionOfCapacity",
                                   .rarity = UNCOMMON,
                                   .size = SPHERE,
                                   .colors = Colors::BLUE,
                                   .potency = 2,
                                   .keywords = {"ORB"},
                                   .owner = PlayerClass::DEFECT};
    void use() { queueLast<IncreaseMaxOrbAction>(potency); }
};

// Enter one of two stances.
struct StancePotion final : PotionOf<StancePotion> {
    static constexpr PotionRow row{.id = "StancePotion",
                                   .rarity = UNCOMMON,
                                   .size = SPHERE,
                                   .colors = Colors::WEAK,
                                   .keywords = {"CALM", "WRATH"},
                                   .owner = PlayerClass::WATCHER};
    void use() {
        InputHelper::moveCursorAside();
        queueLast<ChooseOneAction>(stanceOptions());
    }
};

// Gain Regeneration.
struct RegenPotion final : PotionOf<RegenPotion> {
    static constexpr PotionRow row{.id = "Regen Potion",
                                   .rarity = UNCOMMON,
                                   .size = HEART,
                                   .colors = Colors::WHITE,
                                   .potency = 5,
                                   .keywords = {"REGEN"}};
    void use() { gain<RegenPower>(potency); }
};

// Gain Artifact.
struct AncientPotion final : PotionOf<AncientPotion> {
    static constexpr PotionRow row{.id = "Ancient Potion",
                                   .rarity = UNCOMMON,
                                   .size = FAIRY,
                                   .colors = Colors::ANCIENT,
                                   .potency = 1,
                                   .keywords = {"ARTIFACT"}};
    void use() { gain<ArtifactPower>(potency); }
};

// Gain Thorns.
struct LiquidBronze final : PotionOf<LiquidBronze> {
    static constexpr PotionRow row{.id = "LiquidBronze",
                                   .rarity = UNCOMMON,
                                   .size = SPIKY,
                                   .potency = 3,
                                   .keywords = {"THORNS"},
                                   .liquid = Color(0xE2B821FF),
                                   .hybrid = Color(0x18BCC0FF)};
    void use() { gain<ThornsPower>(potency); }
};

// Discard any cards and draw as many.
struct GamblersBrew final : PotionOf<GamblersBrew> {
    static constexpr PotionRow row{
        .id = "GamblersBrew", .rarity = UNCOMMON, .size = S, .colors = Colors::SMOKE, .isForThisTurn = true};
    // Queued even with an empty hand: what waits in the queue may yet draw cards.
    void use() { queueLast<GamblingChipAction>(true); }
};

// Gain Plated Armor.
struct EssenceOfSteel final : PotionOf<EssenceOfSteel> {
    static constexpr PotionRow row{
        .id = "EssenceOfSteel", .rarity = UNCOMMON, .size = ANVIL, .potency = 4, .liquid = Color(0x007F7FFF)};
    void use() { gain<PlatedArmorPower>(potency); }
};

// The next card is played twice.
struct DuplicationPotion final : PotionOf<DuplicationPotion> {
    static constexpr PotionRow row{.id = "DuplicationPotion",
                                   .rarity = UNCOMMON,
                                   .size = CARD,
                                   .potency = 1,
                                   .isForThisTurn = true,
                                   .effect = PotionEffect::RAINBOW,
                                   .liquid = Color(0xFFFFFFFF)};
    void use() { gain<DuplicationPower>(potency); }
};

// Play the top cards of the draw pile.
struct DistilledChaosPotion final : PotionOf<DistilledChaosPotion> {
    static constexpr PotionRow row{.id = "DistilledChaos",
                                   .rarity = UNCOMMON,
                                   .size = T,
                                   .potency = 3,
                                   .isForThisTurn = true,
                                   .effect = PotionEffect::RAINBOW,
                                   .liquid = Color(0xFFFFFFFF)};
    void use() {
        for (int i = 0; i < potency; ++i) queueLast<PlayTopCardAction>(randomMonster(), false);
    }
};

// Take a discarded card back, free this turn.
struct LiquidMemories final : PotionOf<LiquidMemories> {
    static constexpr PotionRow row{.id = "LiquidMemories",
                                   .rarity = UNCOMMON,
                                   .size = EYE,
                                   .potency = 1,
                                   .liquid = Color(0x0D74BBFF),
                                   .hybrid = Color(0x173095FF)};
    void use() { enqueueLast(BetterDiscardPileToHandAction::atCost(potency, 0)); }
};

} // namespace

PotionList uncommonPotions() {
    return oneOfEachPotion<Elixir, CunningPotion, PotionOfCapacity, StancePotion, RegenPotion, AncientPotion,
                           LiquidBronze, GamblersBrew, EssenceOfSteel, DuplicationPotion,
                           DistilledChaosPotion, LiquidMemories>();
}

} // namespace quillmarn
