// Events that may be met once in a run, in any act. Seeded
// runs draw from the list at the end: its order stays.
#include "game/base/core/RunFlags.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/prefs/Prefs.h"
#include "game/content/events/EventOf.h"
#include "game/run/CurrentRun.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/vfx/hud/MapEffects.h"

namespace quillmarn {

namespace {

struct AccursedBlacksmith final : ImageEventOf<AccursedBlacksmith> {
    static constexpr EventRow row{
        .id = "Accursed Blacksmith", .picture = "tinker.jpg", .sound = "EVENT_FORGE"};
    static constexpr int PRICE = 40, MAX_HP = 7;
    void begin() override {
        offer(option(0, {{"gold", PRICE}}).needs(gold(PRICE)).needs(upgradableCard()),
              [this] { loseGold(PRICE), changeCard(UPGRADE, "Paid in Coin", 1); });
        offer(option(1, {{"hp", MAX_HP}}).showsRelic("WarpedTongs"), [this] {
            loseMaxHp(MAX_HP), obtainRelic(relicOrCirclet("WarpedTongs"));
            conclude("Paid in Kind", 2);
        });
        offerLeave(3);
    }
};

struct Bonfire final : ImageEventOf<Bonfire> {
    static constexpr EventRow row{.id = "Bonfire Elementals", .picture = "hungryGrate.jpg"};
    static constexpr MaxHp MAX_HP{4};
    static constexpr Healing HEALING{20};
    void begin() override {
        offerDish(option(0, {{"hp", MAX_HP}}), CardType::ATTACK,
                  [this] { gainMaxHp(MAX_HP), conclude("Offered Attack", 1); });
        offerDish(option(1, {{"hp", HEALING}}), CardType::SKILL,
                  [this] { heal(HEALING), conclude("Offered Skill", 2); });
        offerDish(option(2).showsRelic("Spirit Poop"), CardType::CURSE,
                  [this] { obtainRelic(relicOrCirclet("Spirit Poop")), conclude("Offered Curse", 3); });
        offerLeave(4);
    }

    void offerDish(EventOption dish, CardType type, const Deed& thanks) {
        offer(std::move(dish).needs({!dishes(type).isEmpty(), option(3).text}), [=, this] {
            remove(*dishes(type).randomCardWithRng(chance()));
            thanks();
        });
    }

    static CardGroup dishes(CardType type) {
        CardGroup cards = removableCards();
        std::erase_if(cards.cards, [=](const auto& card) { return card->type != type; });
        return cards;
    }
};

struct Designer final : ImageEventOf<Designer> {
    static constexpr EventRow row{.id = "Designer", .picture = "alterations.jpg"};
    static constexpr int TAKING_IN = 75, TURNING = 30;
    static bool mayCome() { return isInAct("DurAriv", "VerOvidev") && player().gold >= TAKING_IN; }
    void begin() override {
        offer(option(0, {{"gold", TAKING_IN}}).needs(gold(TAKING_IN)).needs(removableCard()), [this] {
            loseGold(TAKING_IN);
            changeCard(REMOVE, "Taken In", 1, [this] { upgradeRandomCards(1, 0.75f); });
        });
        offer(option(1, {{"gold", TURNING}}).needs(gold(TURNING)).needs(removableCard()),
              [this] { loseGold(TURNING), changeCard(TRANSFORM, "Collar Turned", 2); });
        offerLeave(3);
    }
};

struct Duplicator final : ImageEventOf<Duplicator> {
    static constexpr EventRow row{.id = "Duplicator", .picture = "carbonPaper.jpg"};
    static bool mayCome() { return isInAct("DurAriv", "VerOvidev"); }
    void begin() override {
        offer(option(0).needs({!player().masterDeck.isEmpty(), option(2).text}), [this] {
            pickCards({.prompt = option(1).text, .cards = player().masterDeck.cards},
                      [this](const CardList& cards) {
                          const Ref<AbstractCard> copy = cards[0]->copyWithStats();
                          copy->inBottleFlame = copy->inBottleLightning = copy->inBottleTornado = false;
                          obtainCard(copy), recordOutcome("Copied");
                      });
            offerProceed(text(1));
        });
        offerLeave(2);
    }
};

struct FaceTrader final : ImageEventOf<FaceTrader> {
    static constexpr EventRow row{.id = "FaceTrader", .picture = "cloakroom.jpg"};
    static constexpr int MAX_HP = 5;
    static bool mayCome() { return isInAct("Vadidova", "DurAriv"); }
    void begin() override {
        const auto masks =
            notHeldOf({"CultistMask", "FaceOfCleric", "GremlinMask", "NlothsMask", "SsserpentHead"});
        offer(option(0, {{"hp", MAX_HP}}).needs({!masks.empty(), option(1).text}), [=, this] {
            loseMaxHp(MAX_HP), obtainRelic(relicOrCirclet(drawnFrom(masks)));
            conclude("Traded", 1);
        });
        offerLeave(2);
    }
};

struct FountainOfCurseRemoval final : ImageEventOf<FountainOfCurseRemoval> {
    static constexpr EventRow row{
        .id = "Fountain of Cleansing", .picture = "coldTap.jpg", .sound = "EVENT_FOUNTAIN"};
    static bool mayCome() { return player().hasRemovableCurse(); }
    void begin() override {
        offer(option(0).needs({player().hasRemovableCurse(), option(1).text}), [this] {
            const CardGroup curses = player().masterDeck.removableCopy().filteredCopy(CardType::CURSE);
            for (int i = 0; i < curses.cardCount(); ++i)
                remove(*curses.cards[i], float(i + 1) / float(curses.cardCount() + 1));
            conclude("Removed Curses", 1);
        });
        offerLeave(2);
    }
};

struct KnowingSkull final : ImageEventOf<KnowingSkull> {
    static constexpr EventRow row{
        .id = "Knowing Skull", .picture = "knowingSkull.jpg", .sound = "EVENT_SKULL"};
    static constexpr int FIRST_PRICE = 6, BOTTLE = 0, CARD = 2, NO_BOTTLE = 4;
    static constexpr Gold GOLD{90};
    static bool mayCome() { return isInAct("DurAriv") && player().currentHp >= 13; }
    void begin() override {
        offerContinue(text(0), [this] { say(text(1)), offerWares(); });
    }

    void offerWares() {
        offerWare(BOTTLE, "POTION ", [this] { obtainPotion(*Dungeon::potionRng); });
        offerWare(1, "GOLD ", [this] { gainGold(GOLD); });
        offerWare(CARD, "CARD ", [this] {
            obtainCard(Dungeon::shuffledColorlessOfRarity(CardRarity::UNCOMMON)->freshCopy());
        });
        offer(option(3, {{"hp", FIRST_PRICE}}), [this] {
            if (survivesNip(FIRST_PRICE)) conclude(bought, 6);
        });
    }

    void offerWare(int ware, const char* name, const Deed& handOver) {
        const int words = ware == BOTTLE && !mayObtainPotions() ? NO_BOTTLE : ware;
        EventOption bargain = option(words, {{"hp", prices[ware]}, {"gold", GOLD}});
        if (ware == CARD) bargain = std::move(bargain).explains("COLORLESS");
        offer(bargain, [=, this] {
            if (!survivesNip(prices[ware]++)) return;
            bought += name;
            handOver();
            say(text(2 + ware) + " NL " + text(5));
            offerWares();
        });
    }

    bool survivesNip(int price) {
        playSound("DEBUFF_2");
        return survivesLoss(price);
    }

    int prices[3] = {FIRST_PRICE, FIRST_PRICE, FIRST_PRICE};
    std::string bought;
};

struct Lab final : ImageEventOf<Lab> {
    static constexpr EventRow row{.id = "Lab", .picture = "stillRoom.jpg", .sound = "EVENT_LAB"};
    void begin() override {
        offer(option(mayObtainPotions() ? 0 : 1), [this] {
            for (int i = 0; i < 2; ++i) room().addPotionReward(PotionHelper::randomPotionWith(chance()));
            conclude("Got Potions", 1);
            endsWithRewards = true;
            showRewards();
        });
        offerLeave(2);
    }
};

struct Nloth final : ImageEventOf<Nloth> {
    static constexpr EventRow row{.id = "N'loth", .picture = "swapper.jpg", .sound = "EVENT_NLOTH"};
    static bool mayCome() { return isInAct("DurAriv") && player().relics.size() >= 2; }
    void begin() override {
        const bool hasAny = !player().relics.empty();
        const std::string newest = hasAny ? player().relics.back()->relicId : "";
        offer(option(0, {{"lost", hasAny ? lostRelicName(newest) : ""}})
                  .showsRelic("Nloth's Gift")
                  .needs({hasAny, option(1).text}),
              [=, this] {
                  // Made before the loss: whoever trades in Nloth's Gift itself gets a Circlet for it.
                  const Ref<AbstractRelic> given = relicOrCirclet("Nloth's Gift");
                  loseRelic(newest), obtainRelic(given);
                  conclude("Traded Relic", 1);
              });
        offerLeave(2);
    }
};

struct NoteForYourself final : ImageEventOf<NoteForYourself> {
    static constexpr EventRow row{.id = "NoteForYourself", .picture = "pigeonhole.jpg"};
    // Comes only at ascension level 0, and at levels up to 14 that the climber has beaten before.
    static bool mayCome() {
        const int level = Dungeon::ascensionLevel;
        return !Settings::isDailyRun && level <= 14 &&
               (level == 0 || level < player().characterPrefs()->readIntOr("ASCENSION_LEVEL", 0));
    }
    void begin() override {
        const Ref<AbstractCard> waiting = cardOfEarlierRun();
        offer(option(0).showsCard(waiting->cardId, waiting->timesUpgraded).needs(removableCard()), [=, this] {
            pickCards({.prompt = option(1).text, .cards = removableCards().cards, .purpose = REMOVE},
                      [=, this](const CardList& cards) {
                          card = cards[0];
                          remove(*card, 0.25f), obtainCard(waiting);
                          recordOutcome("Took Card");
                      });
            offerProceed(text(1));
        });
        offerLeave(2);
    }

    static Ref<AbstractCard> cardOfEarlierRun() {
        const Prefs& prefs = *Services::playerPrefs;
        const std::string id = prefs.readString("NOTE_CARD");
        if (!CardLibrary::cardById(id)) return randomCard(player().character.cardColor, CardRarity::COMMON);
        return CardLibrary::cardFromSave({id, std::clamp(prefs.readIntOr("NOTE_UPGRADE", 0), 0, 999), 0});
    }

    // The card is saved only now, so that a run that is continued in this room still finds the old card.
    void onRoomLeft() override {
        if (!card) return;
        Prefs& prefs = *Services::playerPrefs;
        prefs.writeString("NOTE_CARD", card->cardId);
        prefs.writeInt("NOTE_UPGRADE", card->timesUpgraded);
        prefs.save();
    }

    Ref<AbstractCard> card; // left for a later run
};

struct SecretPortal final : ImageEventOf<SecretPortal> {
    static constexpr EventRow row{.id = "SecretPortal", .picture = "goodsLift.jpg", .sound = "EVENT_PORTAL"};
    static bool mayCome() { return isInAct("VerOvidev") && CurrentRun::playtime >= 800; }
    void begin() override {
        offer(option(0), [this] {
            recordOutcome("Took Portal");
            offerContinue(text(1), [this] {
                room().phase = RoomPhase::COMPLETE;
                showTopEffect(make<FadeWipeParticle>());
                Dungeon::goToBoss();
            });
        });
        offerLeave(2);
    }
};

struct TheJoust final : ImageEventOf<TheJoust> {
    static constexpr EventRow row{.id = "The Joust", .picture = "joust.jpg"};
    static constexpr int STAKE = 50;
    struct Side {
        // `place` is the index of the option that bets on this side; `percent` is the side's chance to win.
        int place, percent;
        Gold prize;
        const char* choice;
    };
    static constexpr Side FAVOURITE{0, 70, {100}, "Bet on Murderer"}, OUTSIDER{1, 30, {250}, "Bet on Owner"};

    static bool mayCome() { return isInAct("DurAriv") && player().gold >= STAKE; }
    void begin() override {
        offerContinue(text(0), [this] { say(text(1)), offerBet(FAVOURITE), offerBet(OUTSIDER); });
    }

    void offerBet(const Side& side) {
        offer(option(side.place, {{"stake", STAKE}, {"chance", side.percent}, {"gold", side.prize}}),
              [=, this] {
                  loseGold(STAKE);
                  say(text(2 + side.place));
                  offer(option(2), [=, this] {
                      const bool isUpset = chance().randomBoolean(float(OUTSIDER.percent) / 100);
                      clashes = CLASHES;
                      offerContinue(text(4), [=, this] { settle(side, isUpset); });
                  });
              });
    }

    void settle(const Side& side, bool isUpset) {
        const bool hasWon = isUpset == (side.place == OUTSIDER.place);
        if (hasWon) gainGoldQuietly(side.prize), playSound("GOLD_GAIN");
        recordOutcome(side.choice);
        offerProceed(text(isUpset ? 5 : 6) + " " + text(hasWon ? 7 : 8));
    }

    void update() override {
        AbstractImageEvent::update();
        if (clashes.empty() || (pause -= frameTime()) > 0) return;
        const Clash& clash = clashes.front();
        shakeScreen(clash.intensity, clash.length), playSound(clash.sound);
        pause = clash.pause;
        clashes = clashes.subspan(1);
    }

    struct Clash {
        Intensity intensity;
        ShakeDur length;
        const char* sound;
        float pause;
    };
    static constexpr Clash CLASHES[] = {{Intensity::HIGH, ShakeDur::MED, "BLUNT_HEAVY", 1},
                                        {Intensity::MED, ShakeDur::SHORT, "BLUNT_FAST", 0.25f},
                                        {Intensity::MED, ShakeDur::LONG, "BLUNT_HEAVY", 0}};
    std::span<const Clash> clashes; // still to be heard
    float pause = 0;
};

struct WeMeetAgain final : ImageEventOf<WeMeetAgain> {
    static constexpr EventRow row{.id = "WeMeetAgain", .picture = "oldNeighbour.jpg"};
    static constexpr Gold GOLD{70};
    void begin() override {
        locksPotions = true; // an option names a potion, which has to stay
        const auto& belt = player().potions;
        const auto first = std::ranges::find_if_not(belt, &AbstractPotion::isPlaceholder);
        const Ref<AbstractPotion> drink = first == belt.end() ? nullptr : *first;
        const std::string name = drink ? FontHelper::colorizeWords(drink->name, 'r') : "";
        offer(option(0, {{"lost", name}, {"gold", GOLD}}).needs({drink != nullptr, option(1).text}),
              [=, this] {
                  player().emptyPotionSlot(drink.get());
                  gainGold(GOLD), conclude("Gave Potion", 1);
              });
        offerLeave(2);
    }
};

struct WomanInBlue final : ImageEventOf<WomanInBlue> {
    static constexpr EventRow row{.id = "The Woman in Blue", .picture = "cordialSeller.jpg"};
    static constexpr int PRICE = 50;
    static bool mayCome() { return player().gold >= PRICE; }
    void begin() override {
        const std::string& ban = RelicLibrary::relicById("Ruzo")->name;
        const Need leave{mayObtainPotions(), option(2, {{"relic", ban}}).text};
        const Need space{freePotionSlots() > 0, option(1).text};
        offer(option(0, {{"gold", PRICE}}).needs(gold(PRICE)).needs(leave).needs(space), [this] {
            loseGold(PRICE);
            for (auto left = freePotionSlots(); left > 0; --left) obtainPotion(chance());
            conclude("Bought Potions", 1);
        });
        offerLeave(2);
    }

    int firstPageHangsOn() const override { return freePotionSlots(); }
};

} // namespace

EventList oneTimeEvents() {
    return eventsOf<AccursedBlacksmith, Bonfire, Designer, Duplicator, FaceTrader, FountainOfCurseRemoval,
                    KnowingSkull, Lab, Nloth, NoteForYourself, SecretPortal, TheJoust, WeMeetAgain,
                    WomanInBlue>();
}

} // namespace quillmarn
