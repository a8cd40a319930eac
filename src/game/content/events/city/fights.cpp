// Events of the Drowned Market that may end in a fight.
#include "game/base/core/RunFlags.h"
#include "game/content/events/EventOf.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

struct Colosseum final : ImageEventOf<Colosseum> {
    static constexpr EventRow row{.id = "Colosseum", .picture = "colosseum.jpg"};
    static constexpr Gold GOLD{100};
    static bool mayCome() {
        return Dungeon::currMapNode && Dungeon::currMapNode->y > std::ssize(Dungeon::actMap) / 2;
    }
    void begin() override {
        offer(option(0), [this] {
            say(text(1, {{"n", 4200}}));
            offer(phrase(Phrase::FIGHT), [this] {
                recordOutcome("Fight");
                room().rewardsEnabled = false;
                isFirstFight = true;
                meet("Colosseum Slavers"), beginEventCombat();
            });
        });
    }

    void reopenAfterCombat() override {
        if (!std::exchange(isFirstFight, false)) return;
        Dungeon::clearPlayerCombatState();
        player().drawX = onScreenX(0.25f);
        player().prepareForCombat();
        returnFromCombat();
        room().rewardsEnabled = true;
        say(text(2));
        offer(option(1), [this] { conclude("Fled From Nobs", 3), leaveToMap(); });
        offer(option(2, {{"gold", GOLD}}), [this] {
            recordOutcome("Fought Nobs");
            meet("Colosseum Nobs");
            room().addRelicReward(RelicTier::RARE);
            room().addRelicReward(RelicTier::UNCOMMON);
            room().addGoldReward(GOLD.amount);
            room().countsAsElite = true;
            beginEventCombat();
        });
    }

    bool isFirstFight = false;
};

struct MaskedBandits final : EventOf<MaskedBandits> {
    static constexpr EventRow row{.id = "Masked Bandits"};
    void begin() override {
        meet("Masked Bandits");
        offer(option(0), [this] {
            if (player().gold > 0) payBandits();
            offerContinue(text(1), [this] {
                offerContinue(text(2), [this] {
                    say(text(3));
                    offer(phrase(Phrase::LEAVE), [this] { offerProceed(text(4)), leaveToMap(); });
                });
            });
        });
        offer(option(1), [this] {
            recordOutcome("Fought Bandits");
            room().addGoldReward(Settings::isDailyRun ? chance().random(30) : chance().random(25, 35));
            room().addGivenRelicReward(relicOrCirclet("Red Mask"));
            beginEventCombat();
        });
    }

    void payBandits() {
        playSound("GOLD_JINGLE");
        const Hitbox& from = player().hitbox;
        for (int coin = 0; coin < player().gold; ++coin) {
            AbstractMonster* const bandit = room().monsters->randomMonster();
            show<GainPennyEffect>(bandit, from.cX, from.cY, bandit->hitbox.cX, bandit->hitbox.cY, false);
        }
        loseGold(player().gold);
        recordOutcome("Paid Fearfully");
    }
};

} // namespace

EventList marketFights() { return eventsOf<Colosseum, MaskedBandits>(); }

} // namespace quillmarn
