// Events of the Drowned Market that have something to give.
#include "game/content/events/EventOf.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

struct Addict final : ImageEventOf<Addict> {
    static constexpr EventRow row{.id = "Addict", .picture = "addict.jpg"};
    static constexpr int PRICE = 85;
    void begin() override {
        offer(option(0, {{"gold", PRICE}}).needs(gold(PRICE)), [this] {
            loseGold(PRICE), obtainRelic(randomRelic());
            conclude("Obtained Relic", 1);
        });
        offer(option(1).showsCard("Shame"), [this] {
            obtainCard("Shame"), obtainRelic(randomRelic());
            conclude("Stole Relic", 2);
        });
        offer(phrase(Phrase::LEAVE), [this] { offerProceed(text(3)), leaveToMap(); });
    }
};

struct BackToBasics final : ImageEventOf<BackToBasics> {
    static constexpr EventRow row{
        .id = "Back to Basics", .picture = "backToBasics.jpg", .sound = "EVENT_ANCIENT"};
    void begin() override {
        offer(option(0), [this] {
            pickCards({.prompt = phrase(Phrase::PICK_REMOVE),
                       .cards = removableCards().cards,
                       .purpose = REMOVE,
                       .maySkip = true},
                      [this](const CardList& cards) { remove(*cards[0]), recordOutcome("Elegance"); });
            offerProceed(text(removableCards().isEmpty() ? 0 : 1));
        });
        offer(option(1), [this] {
            for (const auto& card : player().masterDeck.upgradableCopy().cards)
                if (card->carriesTag(CardTags::STARTER_STRIKE) || card->carriesTag(CardTags::STARTER_DEFEND))
                    upgrade(*card, between(0.1f, 0.9f), between(0.2f, 0.8f));
            conclude("Simplicity", 2);
        });
    }
};

struct Beggar final : ImageEventOf<Beggar> {
    static constexpr EventRow row{.id = "Beggar", .picture = "beggar.jpg"};
    static constexpr int PRICE = 75;
    static bool mayCome() { return player().gold >= PRICE; }
    void begin() override {
        offer(option(0, {{"gold", PRICE}}).needs(gold(PRICE)), [this] {
            loseGold(PRICE);
            setImage("cleric.jpg");
            offerContinue(text(1), [this] { changeCard(REMOVE, "Gave Gold", 2, [this] { leaveToMap(); }); });
        });
        offerLeave(3);
    }
};

struct DrugDealer final : ImageEventOf<DrugDealer> {
    static constexpr EventRow row{.id = "Drug Dealer", .picture = "drugDealer.jpg"};
    void begin() override {
        offer(option(0).showsCard("J.A.X."), [this] { obtainCard("J.A.X."), conclude("Obtain J.A.X.", 1); });
        offer(option(1).needs({player().masterDeck.removableCopy().cardCount() >= 2, option(3).text}),
              [this] {
                  pickCards({.prompt = option(4).text,
                             .cards = player().masterDeck.removableCopy().cards,
                             .count = 2},
                            [this](const CardList& cards) {
                                transform(*cards[0], 1 / 3.f), transform(*cards[1], 0.5f);
                                recordOutcome("Became Test Subject");
                            });
                  offerProceed(text(2));
              });
        offer(option(2).showsRelic("MutagenicStrength"), [this] {
            obtainRelic(relicOrCirclet("MutagenicStrength"));
            conclude("Inject Mutagens", 3);
        });
    }
};

struct TheLibrary final : ImageEventOf<TheLibrary> {
    static constexpr EventRow row{.id = "The Library", .picture = "library.jpg"};
    static constexpr Scaled HEALING_PERCENT{33, {15, 20}};
    static constexpr int BOOKS = 20;
    void begin() override {
        offer(option(0, {{"n", BOOKS}}), [this] {
            pickCards({.prompt = option(2).text, .cards = shelf().cards, .maySkip = true},
                      [this](const CardList& cards) {
                          obtainCard(cards[0]->copyWithStats()); // a relic may have upgraded the card
                          recordOutcome("Read");
                      });
            offerProceed(text(2 + MathUtils::randomIntUpTo(2)));
        });
        const Healing healing{MathUtils::roundFast(percentOfMaxHp(HEALING_PERCENT))};
        offer(option(1, {{"hp", healing}}), [=, this] { heal(healing), conclude("Heal", 1); });
    }

    static CardGroup shelf() {
        CardGroup books(CardGroupType::UNSPECIFIED);
        for (int draws = 0; books.cardCount() < BOOKS; ++draws) {
            const Ref<AbstractCard> card = Dungeon::getCard(Dungeon::rollCardRarity())->freshCopy();
            const bool mayRepeat = draws > 1000; // the pools hold too few different cards
            if (!mayRepeat && std::ranges::count(books.idList(), card->cardId) > 0) continue;
            walk(player().relics, [&](AbstractRelic& relic) { relic.adjustCardBeforeObtainShown(*card); });
            UnlockTracker::noteCardSeen(card->cardId);
            books.putAtBottom(card);
        }
        return books;
    }
};

} // namespace

EventList marketBargains() { return eventsOf<Addict, BackToBasics, Beggar, DrugDealer, TheLibrary>(); }

} // namespace quillmarn
