// Events of the Drowned Market that are paid for in health, or with a curse.
#include "game/content/events/EventOf.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

struct CursedTome final : ImageEventOf<CursedTome> {
    static constexpr EventRow row{.id = "Cursed Tome", .picture = "cursedTome.jpg"};
    static constexpr int LAST_PAGE = 4, LETTING_GO = 3;
    static constexpr Scaled BOOK_PRICE{10, {15, 15}};
    void begin() override {
        const int leastLoss = 1 + 2 + 3 + LETTING_GO; // nobody can let go before the last page
        offer(option(0, {{"hp", leastLoss}}), [this] { turnTo(1); });
        offerLeave(7);
    }

    void turnTo(int page) { // turning a page costs its number in HP
        playSound("EVENT_TOME");
        say(text(page));
        if (page < LAST_PAGE)
            return offer(option(1, {{"hp", page}}), [=, this] {
                if (survivesLoss(page)) turnTo(page + 1);
            });
        offer(option(2, {{"hp", BOOK_PRICE}}), [this] {
            if (!survivesLoss(BOOK_PRICE)) return;
            std::vector<std::string> books = notHeldOf({"Necronomicon", "Enchiridion", "Nilry's Codex"});
            if (books.empty()) books = {"Circlet"};
            room().addGivenRelicReward(relicOrCirclet(drawnFrom(books)));
            conclude("Obtained Book", 5);
            showRewards();
        });
        offer(option(3, {{"hp", LETTING_GO}}), [this] {
            if (survivesLoss(LETTING_GO)) conclude("Stopped", 6);
        });
    }
};

struct ForgottenAltar final : ImageEventOf<ForgottenAltar> {
    static constexpr EventRow row{
        .id = "Forgotten Altar", .picture = "forgottenAltar.jpg", .sound = "EVENT_FORGOTTEN"};
    static constexpr Scaled DAMAGE_PERCENT{25, {15, 35}};
    static constexpr MaxHp MAX_HP{5};
    void begin() override {
        offer(option(0, {{"lost", lostRelicName("Golden Idol")}})
                  .showsRelic("Bloody Idol")
                  .needs(relic("Golden Idol")),
              [this] {
                  tradeGoldenIdol(), playSound("HEAL_1");
                  conclude("Gave Idol", 1);
              });
        const int damage = MathUtils::roundFast(percentOfMaxHp(DAMAGE_PERCENT));
        offer(option(1, {{"gain", MAX_HP}, {"hp", damage}}), [=, this] {
            gainMaxHp(MAX_HP), playSound("HEAL_3");
            if (survivesHit(damage)) conclude("Shed Blood", 2);
        });
        offer(option(2).showsCard("Decay"), [this] {
            playSound("BLUNT_HEAVY"), shakeScreen(Intensity::HIGH, ShakeDur::MED, true);
            obtainCard("Decay"), conclude("Smashed Altar", 3);
        });
    }

    // The Bloody Idol takes the place of the golden one. Who has both keeps both, and gets a Circlet.
    void tradeGoldenIdol() {
        outcome.relicsLost.push_back("Golden Idol");
        const Ref<AbstractRelic> traded = relicOrCirclet("Bloody Idol");
        if (player().holdsRelic("Bloody Idol")) return obtainRelic(traded);
        auto& relics = player().relics;
        const auto idol = std::ranges::find(relics, "Golden Idol", &AbstractRelic::relicId);
        (*idol)->reactToRemoved();
        traded->placeInRelicBarReplacing(player(), int(idol - relics.begin()), false);
        outcome.relicsObtained.push_back(traded->relicId);
    }
};

struct Ghosts final : ImageEventOf<Ghosts> {
    static constexpr EventRow row{.id = "Ghosts", .picture = "ghost.jpg", .sound = "EVENT_GHOSTS"};
    static constexpr Scaled COPIES{5, {15, 3}};
    void begin() override {
        const int loss = std::min(MathUtils::ceilFast(percentOfMaxHp(50)), player().maxHp - 1);
        offer(option(0, {{"n", COPIES}, {"hp", loss}}).showsCard("Ghostly"), [=, this] {
            loseMaxHp(loss), obtainCard("Ghostly", COPIES);
            conclude("Became a Ghost", 1);
        });
        offerLeave(2);
    }
};

struct Nest final : ImageEventOf<Nest> {
    static constexpr EventRow row{.id = "Nest", .picture = "theNest.jpg"};
    static constexpr Gold GOLD{{99, {15, 50}}};
    static constexpr int DAMAGE = 6;
    void begin() override {
        offerContinue(text(0), [this] {
            say(text(1));
            UnlockTracker::noteCardSeen("RitualDagger");
            offer(option(0, {{"gold", GOLD}}), [this] { gainGold(GOLD), conclude("Stole From Cult", 2); });
            offer(option(1, {{"hp", DAMAGE}}).showsCard("RitualDagger"), [this] {
                if (survivesHit(DAMAGE)) obtainCard("RitualDagger"), conclude("Joined the Cult", 3);
            });
        });
    }
};

struct TheMausoleum final : ImageEventOf<TheMausoleum> {
    static constexpr EventRow row{.id = "The Mausoleum", .picture = "mausoleum.jpg", .sound = "EVENT_GHOSTS"};
    static constexpr Scaled CURSE_PERCENT{50, {15, 100}};
    void begin() override {
        offer(option(0, {{"chance", CURSE_PERCENT}}).showsCard("Writhe"), [this] {
            const bool isCursed = chance().randomBoolean() || CURSE_PERCENT == 100;
            if (isCursed) obtainCard("Writhe");
            playSound("BLUNT_HEAVY");
            Services::screenShake->rumble(2);
            obtainRelic(randomRelic());
            conclude("Opened", isCursed ? 1 : 2);
        });
        offerLeave(3);
    }
};

struct Vampires final : ImageEventOf<Vampires> {
    static constexpr EventRow row{.id = "Vampires", .picture = "vampires.jpg"};
    static constexpr int BITES = 5;
    void begin() override {
        say(text(player().character.vampiresText));
        const int loss = std::min(MathUtils::ceilFast(percentOfMaxHp(30)), player().maxHp - 1);
        offer(option(0, {{"n", BITES}, {"hp", loss}}).showsCard("Bite"), [=, this] {
            loseMaxHp(loss), replaceStrikesWithBites();
            conclude("Became a vampire", 2);
        });
        if (player().holdsRelic("Blood Vial"))
            offer(option(1, {{"lost", lostRelicName("Blood Vial")}}).showsCard("Bite"), [this] {
                loseRelic("Blood Vial"), replaceStrikesWithBites();
                conclude("Became a vampire (Vial)", 4);
            });
        offerLeave(3);
    }

    void replaceStrikesWithBites() {
        playSound("EVENT_VAMP_BITE");
        CardGroup& deck = player().masterDeck;
        walk(deck.cards, [&](AbstractCard& card) {
            if (card.carriesTag(CardTags::STARTER_STRIKE)) deck.takeOut(card);
        });
        obtainCard("Bite", BITES);
    }
};

} // namespace

EventList marketHazards() {
    return eventsOf<CursedTome, ForgottenAltar, Ghosts, Nest, TheMausoleum, Vampires>();
}

} // namespace quillmarn
