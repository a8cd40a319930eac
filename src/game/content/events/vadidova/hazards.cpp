// Events of the Stair Hall in which the player may get hurt.
#include "game/content/events/EventOf.h"

namespace quillmarn {

namespace {

struct GoldenIdolEvent final : ImageEventOf<GoldenIdolEvent> {
    static constexpr EventRow row{.id = "Golden Idol", .picture = "goldenIdol.jpg", .sound = "EVENT_GOLDEN"};
    static constexpr Scaled DAMAGE_PERCENT{25, {15, 35}}, MAX_HP_PERCENT{8, {15, 10}};
    void begin() override {
        offer(option(0).showsRelic("Golden Idol"), [this] {
            obtainRelic(relicOrCirclet("Golden Idol"));
            Services::screenShake->mildRumble(5);
            playSound("BLUNT_HEAVY");
            offerWaysOut();
        });
        offerLeave(5);
    }

    void offerWaysOut() {
        const int damage = toInt(percentOfMaxHp(DAMAGE_PERCENT));
        const int maxHpLoss = std::max(toInt(percentOfMaxHp(MAX_HP_PERCENT)), 1);
        say(text(1));
        offer(option(1).showsCard("Injury"), [this] {
            shakeScreen(Intensity::MED, ShakeDur::MED);
            obtainCard("Injury"), conclude("Take Wound", 2);
        });
        offer(option(2, {{"hp", damage}}), [=, this] {
            slam();
            if (survivesHit(damage)) conclude("Take Damage", 3);
        });
        offer(option(3, {{"hp", maxHpLoss}}),
              [=, this] { slam(), loseMaxHp(maxHpLoss), conclude("Lose Max HP", 4); });
    }

    static void slam() { shakeScreen(Intensity::MED, ShakeDur::MED), playSound("BLUNT_FAST"); }
};

struct GoopPuddle final : ImageEventOf<GoopPuddle> {
    static constexpr EventRow row{
        .id = "World of Goop", .picture = "goopPuddle.jpg", .sound = "EVENT_SPIRITS"};
    static constexpr Gold GOLD{75};
    static constexpr int DAMAGE = 11;
    static constexpr Scaled LEAST_TOLL{20, {15, 35}}, MOST_TOLL{50, {15, 75}};
    void begin() override {
        offer(option(0, {{"gold", GOLD}, {"hp", DAMAGE}}), [this] {
            if (survivesBurn(DAMAGE)) gainGold(GOLD), conclude("Gather Gold", 1);
        });
        const int toll = std::min(chance().random(int(LEAST_TOLL), int(MOST_TOLL)), player().gold);
        offer(option(1, {{"gold", toll}}), [=, this] { loseGold(toll), conclude("Left Gold", 2); });
    }
};

struct ScrapOoze final : ImageEventOf<ScrapOoze> {
    static constexpr EventRow row{.id = "Scrap Ooze", .picture = "scrapOoze.jpg", .sound = "EVENT_OOZE"};
    static constexpr Scaled FIRST_DAMAGE{3, {15, 5}};
    void begin() override { offerReach(0, FIRST_DAMAGE, 25); }

    void offerReach(int label, int damage, int percent) {
        offer(option(label, {{"hp", damage}, {"chance", std::min(percent, 100)}}), [=, this] {
            playSound("ATTACK_POISON");
            if (!survivesHit(damage)) return;
            if (chance().random(0, 99) >= 99 - percent) {
                obtainRelic(randomRelic());
                conclude("Success", 2);
            } else {
                say(text(1));
                offerReach(1, damage + 1, percent + 10);
            }
        });
        offer(phrase(Phrase::LEAVE), [this] { conclude("Fled", 3); });
    }
};

struct ShiningLight final : ImageEventOf<ShiningLight> {
    static constexpr EventRow row{
        .id = "Shining Light", .picture = "shiningLight.jpg", .sound = "EVENT_SHINING"};
    static constexpr Scaled DAMAGE_PERCENT{20, {15, 30}};
    void begin() override {
        const int damage = MathUtils::roundFast(percentOfMaxHp(DAMAGE_PERCENT));
        offer(option(0, {{"hp", damage}}).needs(upgradableCard()), [=, this] {
            if (survivesBurn(damage)) upgradeRandomCards(2), conclude("Entered Light", 1);
        });
        offerLeave(2);
    }
};

} // namespace

EventList hallHazards() { return eventsOf<GoldenIdolEvent, GoopPuddle, ScrapOoze, ShiningLight>(); }

} // namespace quillmarn
