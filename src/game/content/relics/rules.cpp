// Relics that change a rule of the fight. What applies the rule checks for them.
#include "game/content/relics/RelicOf.h"

namespace quillmarn {

namespace {

// ---- applying a power

struct SneckoSkull final : RelicOf<SneckoSkull> {
    static constexpr RelicRow row{
        .id = "Snake Skull", .image = "snakeSkull.png", .tier = COMMON, .sound = FLAT, .numbers = {1}};
};

struct Ginger final : RelicOf<Ginger> {
    static constexpr RelicRow row{.id = "Ginger", .image = "ginger.png", .tier = RARE, .sound = FLAT};
};

struct Turnip final : RelicOf<Turnip> {
    static constexpr RelicRow row{.id = "Turnip", .image = "turnip.png", .tier = RARE, .sound = FLAT};
};

// ---- Vulnerable and Weak

struct OddMushroom final : RelicOf<OddMushroom> {
    static constexpr RelicRow row{
        .id = "Odd Mushroom", .image = "mushroom.png", .tier = SPECIAL, .sound = FLAT, .numbers = {25}};
};

struct PaperFrog final : RelicOf<PaperFrog> {
    static constexpr RelicRow row{
        .id = "Paper Frog", .image = "paperFrog.png", .tier = UNCOMMON, .sound = FLAT, .numbers = {75}};
};

struct PaperCrane final : RelicOf<PaperCrane> {
    static constexpr RelicRow row{
        .id = "Paper Crane", .image = "paperCrane.png", .tier = UNCOMMON, .sound = FLAT, .numbers = {40}};
};

// ---- what stays from turn to turn: Block, energy, the hand

struct Calipers final : RelicOf<Calipers> {
    static constexpr RelicRow row{.id = "Calipers", .image = "calipers.png", .tier = RARE, .numbers = {15}};
};

struct IceCream final : RelicOf<IceCream> {
    static constexpr RelicRow row{.id = "Ice Cream", .image = "iceCream.png", .tier = RARE, .sound = FLAT};
};

struct RunicPyramid final : RelicOf<RunicPyramid> {
    static constexpr RelicRow row{
        .id = "Runic Pyramid", .image = "runicPyramid.png", .tier = BOSS, .sound = FLAT};
};

// ---- cards that cost X, exhaust or scry; the view of the draw pile; the front orb

struct ChemicalX final : RelicOf<ChemicalX> {
    static constexpr RelicRow row{.id = "Chemical X", .image = "chemicalX.png", .tier = SHOP, .numbers = {2}};
};

struct StrangeSpoon final : RelicOf<StrangeSpoon> {
    static constexpr RelicRow row{.id = "Strange Spoon", .image = "bigSpoon.png", .tier = SHOP};
};

struct GoldenEye final : RelicOf<GoldenEye> {
    static constexpr RelicRow row{
        .id = "GoldenEye", .image = "golden_eye.png", .tier = RARE, .sound = HEAVY, .numbers = {2}};
};

struct FrozenEye final : RelicOf<FrozenEye> {
    static constexpr RelicRow row{.id = "Frozen Eye", .image = "frozenEye.png", .tier = SHOP, .sound = SOLID};
};

struct GoldPlatedCables final : RelicOf<GoldPlatedCables> {
    static constexpr RelicRow row{.id = "Cables", .image = "cables.png", .tier = UNCOMMON, .sound = FLAT};
};

} // namespace

RelicList ruleRelics() {
    return oneOfEachRelic<SneckoSkull, Ginger, Turnip, OddMushroom, PaperFrog, PaperCrane, Calipers, IceCream,
                          RunicPyramid, ChemicalX, StrangeSpoon, GoldenEye, FrozenEye, GoldPlatedCables>();
}

} // namespace quillmarn
