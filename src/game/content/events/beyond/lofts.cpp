// The events of the Root Lofts.
#include "game/content/events/EventOf.h"

namespace quillmarn {

namespace {

struct Falling final : ImageEventOf<Falling> {
    static constexpr EventRow row{.id = "Falling", .picture = "missingStep.jpg", .sound = "EVENT_FALLING"};
    static constexpr int HP = 10, GOLD = 45;
    void begin() override {
        offer(option(0, {{"hp", HP}}), [this] {
            if (survivesLoss(HP)) conclude("Jumped", 1);
        });
        const int toll = std::min(GOLD, player().gold); // or the poor might have to jump to their death
        offer(option(1, {{"gold", toll}}), [=, this] { loseGold(toll), conclude("Threw Purse", 2); });
    }
};

struct SensoryStone final : ImageEventOf<SensoryStone> {
    static constexpr EventRow row{.id = "SensoryStone", .picture = "warmBrick.jpg", .sound = "EVENT_SENSORY"};
    void begin() override {
        const Healing healing{toInt(percentOfMaxHp(15))};
        offer(option(0, {{"hp", healing}}), [=, this] { heal(healing), conclude("Held", 1); });
        offer(option(1).explains("COLORLESS"), [this] {
            obtainCard(randomCard(CardColor::COLORLESS, CardRarity::UNCOMMON));
            conclude("Packed", 2);
        });
        offerLeave(3);
    }
};

struct WindingHalls final : ImageEventOf<WindingHalls> {
    static constexpr EventRow row{
        .id = "Winding Halls", .picture = "longWayRound.jpg", .sound = "EVENT_WINDING"};
    static constexpr int HP = 12;
    static int missingHp() { return player().maxHp - player().currentHp; }
    int firstPageHangsOn() const override { return missingHp(); }
    void begin() override {
        offer(option(0, {{"hp", HP}}).needs(upgradableCard()), [this] {
            if (survivesLoss(HP)) upgradeRandomCards(2), conclude("Pressed On", 1);
        });
        const Healing healing{missingHp()};
        offer(option(1, {{"hp", healing}}).showsCard("Doubt"), [=, this] {
            heal(healing), obtainCard("Doubt");
            conclude("Sat It Out", 2);
        });
        offerLeave(3);
    }
};

struct MoaiHead final : ImageEventOf<MoaiHead> {
    static constexpr EventRow row{.id = "The Moai Head", .picture = "lostProperty.jpg"};
    static bool mayCome() { return player().holdsRelic("Golden Idol") || isBadlyWorn(); }
    static bool isBadlyWorn() { return player().currentHp <= player().maxHp / 2; }
    int firstPageHangsOn() const override { return player().currentHp; }
    void begin() override {
        offer(option(0, {{"lost", lostRelicName("Golden Idol")}}).needs(relic("Golden Idol")), [this] {
            loseRelic("Golden Idol"), obtainRelic(Dungeon::takeRelicForEvent(RelicTier::RARE));
            conclude("Handed In", 1);
        });
        const Healing healing{toInt(percentOfMaxHp(40))};
        offer(option(1, {{"hp", healing}}).needs({isBadlyWorn(), option(2).text}), [=, this] {
            heal(healing);
            for (int slot = 0; slot < player().potionSlots(); ++slot) player().putPotionInSlot(slot, nullptr);
            conclude("Claimed", 2);
        });
        offerLeave(3);
    }
};

struct TombRedMask final : ImageEventOf<TombRedMask> {
    static constexpr EventRow row{.id = "Tomb of Lord Red Mask", .picture = "robbersWardrobe.jpg"};
    static constexpr Gold GOLD{60};
    void begin() override {
        const bool hasMask = player().holdsRelic("Red Mask");
        offer((hasMask ? option(2) : option(0).showsRelic("Red Mask")).showsCard("Shame"), [=, this] {
            if (!hasMask) obtainRelic(relicOrCirclet("Red Mask"));
            obtainCard("Shame"), conclude("Wore Mask", 1);
        });
        offer(option(1, {{"gold", GOLD}}), [this] { gainGold(GOLD), conclude("Tried Pockets", 2); });
        offerLeave(3);
    }
};

struct MindBloom final : ImageEventOf<MindBloom> {
    static constexpr EventRow row{.id = "MindBloom", .picture = "nightFlower.jpg"};
    static constexpr const char* BOSSES[] = {"The Guardian", "Dezavuriz", "Slime Boss"};
    static constexpr Gold GOLD{80};
    static constexpr MaxHp MAX_HP{25};
    void begin() override {
        offer(option(0, {{"gold", GOLD}}), [this] {
            recordOutcome("Fight");
            meet(drawnFrom(BOSSES));
            room().addGoldReward(GOLD.amount), room().addRelicReward(RelicTier::UNCOMMON);
            room().playTempTrackNow("MINDBLOOM");
            beginEventCombat();
        });
        offer(option(1, {{"hp", MAX_HP}}).showsRelic("Mark of the Bloom"), [this] {
            gainMaxHp(MAX_HP); // before the relic comes, which ends all healing
            obtainRelic(relicOrCirclet("Mark of the Bloom"));
            conclude("Breathed", 1);
        });
        offerLeave(2);
    }
};

struct MysteriousSphere final : ImageEventOf<MysteriousSphere> {
    static constexpr EventRow row{.id = "Mysterious Sphere", .picture = "airingCupboard.jpg"};
    static constexpr Gold GOLD{40};
    void begin() override {
        offer(option(0, {{"gold", GOLD}}), [this] {
            recordOutcome("Fight");
            playSound(anyOf({"SPHERE_DETECT_VO_1", "SPHERE_DETECT_VO_2"}));
            meet("Mysterious Sphere");
            room().addGoldReward(GOLD.amount), room().addRelicReward(RelicTier::UNCOMMON);
            beginEventCombat();
        });
        offerLeave(1);
    }
};

} // namespace

EventList loftEvents() {
    return eventsOf<Falling, SensoryStone, WindingHalls, MoaiHead, TombRedMask, MindBloom,
                    MysteriousSphere>();
}

} // namespace quillmarn
