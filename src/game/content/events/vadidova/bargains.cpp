// Events of the Stair Hall that have something to give.
#include "game/content/events/EventOf.h"
#include "game/run/cards/CardHelper.h"

namespace quillmarn {

namespace {

struct BigFish final : ImageEventOf<BigFish> {
    static constexpr EventRow row{.id = "Big Fish", .picture = "fishing.jpg"};
    static constexpr MaxHp MAX_HP{5};
    void begin() override {
        const Healing healing{player().maxHp / 3};
        offer(option(0, {{"hp", healing}}), [=, this] { heal(healing), conclude("Banana", 1); });
        offer(option(1, {{"hp", MAX_HP}}), [this] { gainMaxHp(MAX_HP), conclude("Donut", 2); });
        offer(option(2).showsCard("Regret"), [this] {
            obtainCard("Regret"), obtainRelic(randomRelic());
            conclude("Box", 3);
        });
    }
};

struct Cleric final : ImageEventOf<Cleric> {
    static constexpr EventRow row{.id = "The Cleric", .picture = "cleric.jpg"};
    static constexpr int HEALING_PRICE = 35;
    static constexpr Scaled REMOVAL_PRICE{50, {15, 75}};
    static bool mayCome() { return player().gold >= HEALING_PRICE; }
    void begin() override {
        const Healing healing{toInt(percentOfMaxHp(25))};
        offer(option(0, {{"gold", HEALING_PRICE}, {"hp", healing}}).needs(gold(HEALING_PRICE)), [=, this] {
            loseGold(HEALING_PRICE), heal(healing);
            conclude("Healed", 1);
        });
        offer(option(1, {{"gold", REMOVAL_PRICE}}).needs(gold(REMOVAL_PRICE)), [this] {
            if (removableCard().isMet) loseGold(REMOVAL_PRICE);
            changeCard(REMOVE, "Card Removal", 2);
        });
        offer(phrase(Phrase::LEAVE), [this] { conclude("Leave", 3); });
    }
};

struct GoldenWing final : ImageEventOf<GoldenWing> {
    static constexpr EventRow row{.id = "Golden Wing", .picture = "goldenWing.jpg"};
    static constexpr int DAMAGE = 7;
    static constexpr Gold LEAST{50}, MOST{80};
    void begin() override {
        offer(option(0, {{"hp", DAMAGE}}), [this] {
            if (survivesBurn(DAMAGE))
                offerContinue(text(1), [this] { changeCard(REMOVE, "Card Removal", 1); });
        });
        const Need bigAttack{CardHelper::deckHasBigAttack(), option(2, {{"n", 10}}).text};
        offer(option(1, {{"least", LEAST}, {"most", MOST}}).needs(bigAttack), [this] {
            gainGold({chance().random(LEAST.amount, MOST.amount)});
            conclude("Gained Gold", 2);
        });
        offerLeave(3);
    }
};

struct Sssserpent final : ImageEventOf<Sssserpent> {
    static constexpr EventRow row{.id = "Liars Game", .picture = "liarsGame.jpg", .sound = "EVENT_SERPENT"};
    static constexpr Gold GOLD{{175, {15, 150}}};
    void begin() override {
        offer(option(0, {{"gold", GOLD}}).showsCard("Doubt"), [this] {
            say(text(1));
            offer(option(1), [this] {
                obtainCard("Doubt"), gainGold(GOLD);
                conclude("AGREE", 2);
            });
        });
        offerLeave(3);
    }
};

struct LivingWall final : ImageEventOf<LivingWall> {
    static constexpr EventRow row{
        .id = "Living Wall", .picture = "livingWall.jpg", .sound = "EVENT_LIVING_WALL"};
    void begin() override {
        offer(option(0), [this] { changeCard(REMOVE, "Forget", 1); });
        offer(option(1), [this] { changeCard(TRANSFORM, "Change", 1); });
        offer(option(2).needs(upgradableCard()), [this] { changeCard(UPGRADE, "Grow", 1); });
    }
};

} // namespace

EventList hallBargains() { return eventsOf<BigFish, Cleric, GoldenWing, Sssserpent, LivingWall>(); }

} // namespace quillmarn
