// Events that may be met once in every act.
#include "game/content/events/EventOf.h"

namespace quillmarn {

namespace {

struct GremlinMatchGame final : ImageEventOf<GremlinMatchGame> {
    static constexpr EventRow row{.id = "Match and Keep!", .picture = "oddSocks.jpg", .music = "SHRINE"};
    void begin() override {
        offer(option(0).showsCard("Clumsy"), [this] {
            const Ref<AbstractCard> card = randomCard(player().character.cardColor);
            if (card->isUpgradable()) card->applyUpgrade();
            obtainCard(card);
            const bool slips = chance().random(2) == 0;
            if (slips) obtainCard("Clumsy");
            conclude("Rummaged", slips ? 2 : 1);
        });
        offerLeave(3);
    }
};

struct GremlinWheelGame final : ImageEventOf<GremlinWheelGame> {
    static constexpr EventRow row{.id = "Wheel of Change", .picture = "tombola.jpg", .music = "SHRINE"};
    static constexpr Gold GOLD{80};
    static constexpr Healing HEALING{20};
    static constexpr int HP = 8;
    void begin() override {
        const int words = mayObtainPotions() && freePotionSlots() > 0 ? 0 : 1;
        offer(option(words, {{"gold", GOLD}, {"heal", HEALING}, {"hp", HP}}), [this] {
            playSound("WHEEL");
            switch (chance().random(3)) {
            case 0: gainGold(GOLD); return conclude("Gold", 1);
            case 1: obtainPotion(chance()); return conclude("Potion", 2);
            case 2: heal(HEALING); return conclude("Healed", 3);
            default:
                if (survivesLoss(HP)) conclude("Damaged", 4);
            }
        });
        offerLeave(5);
    }

    int firstPageHangsOn() const override { return freePotionSlots(); }
};

struct GoldShrine final : ImageEventOf<GoldShrine> {
    static constexpr EventRow row{.id = "Golden Shrine", .picture = "wishingSink.jpg", .music = "SHRINE"};
    static constexpr Gold HANDFUL{60}, ARMFUL{160};
    static constexpr int MAX_HP = 5;
    void begin() override {
        offer(option(0, {{"gold", HANDFUL}}), [this] { gainGold(HANDFUL), conclude("Handful", 1); });
        offer(option(1, {{"gold", ARMFUL}, {"hp", MAX_HP}}), [this] {
            gainGold(ARMFUL), loseMaxHp(MAX_HP);
            conclude("Up to the Elbow", 2);
        });
        offerLeave(3);
    }
};

struct Transmogrifier final : ImageEventOf<Transmogrifier> {
    static constexpr EventRow row{.id = "Transmorgrifier", .picture = "mangle.jpg", .music = "SHRINE"};
    void begin() override {
        offer(option(0).needs(removableCard()), [this] { changeCard(TRANSFORM, "Transformed", 1); });
        offerLeave(2);
    }
};

struct PurificationShrine final : ImageEventOf<PurificationShrine> {
    static constexpr EventRow row{.id = "Purifier", .picture = "rubbishChute.jpg", .music = "SHRINE"};
    void begin() override {
        offer(option(0).needs(removableCard()), [this] { changeCard(REMOVE, "Purged", 1); });
        offerLeave(2);
    }
};

struct UpgradeShrine final : ImageEventOf<UpgradeShrine> {
    static constexpr EventRow row{.id = "Upgrade Shrine", .picture = "whetstone.jpg", .music = "SHRINE"};
    void begin() override {
        offer(option(0).needs(upgradableCard()), [this] { changeCard(UPGRADE, "Upgraded", 1); });
        offerLeave(2);
    }
};

} // namespace

EventList shrines() {
    return eventsOf<GremlinMatchGame, GremlinWheelGame, GoldShrine, Transmogrifier, PurificationShrine,
                    UpgradeShrine>();
}

} // namespace quillmarn
