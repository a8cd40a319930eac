#pragma once
// An event of the run: a text, options, and a deed behind each option. This kind speaks across the room;
// AbstractImageEvent has a panel and a picture. How to write one stands in content/events/EventOf.h.
// Sources: AbstractEvent.cpp (pages, frames, fights), EventVerbs.cpp (what deeds are made of).
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/base/localization/fillIn.h"
#include "game/run/dungeons/Scaled.h"
#include "game/run/events/EventOption.h"
#include "game/run/events/EventOutcome.h"
#include "game/run/screens/select/CardQuestion.h"

namespace quillmarn {

class EventDialog;

struct EventRow {
    const char* id;                // finds the texts, too
    const char* picture = nullptr; // in images/events
    const char* sound = nullptr;   // played on entering, if ambience is on
    const char* music = nullptr;   // for as long as the visit lasts
};

class AbstractEvent : public Shared {
public:
    enum class EventType : int8_t { TEXT, IMAGE, ROOM };
    static constexpr int LAST_STEP = 99;

    ~AbstractEvent() override;
    void init() override; // sets up the first page

    // ---- for the room
    virtual void onRoomEntered();
    virtual void onRoomLeft() {}
    virtual void update(); // while no screen is up
    void updateDialogs();
    void navigateOptions();
    void handleOption(int index);
    virtual void reopenAfterCombat() {}
    virtual void restorePostCombat();        // for a run that was saved after this event's fight
    virtual void render(SpriteBatch& batch); // behind the creatures
    virtual void renderRoomOverlay(SpriteBatch& batch);
    void renderDialogs(SpriteBatch& batch);
    virtual void renderOverTopPanel(SpriteBatch&) {}
    void clearDialogs();
    void dispose() { clearDialogs(); }
    bool isImageEvent() const { return type == EventType::IMAGE; }

    const EventRow& row;
    const EventType type;
    const std::unique_ptr<EventDialog> dialog;
    int stepNumber = 0;           // LAST_STEP while only the way to the map is offered
    float openDelay;              // until the dialog opens; 0 from then on
    bool focused = true;          // false from the event's fight until the event goes on
    bool fightRunning = false;    // also after the fight, until the event goes on
    bool skipCardReward = false;  // the event's rewards offer no card
    bool endsWithRewards = false; // after the rewards comes the map
    bool locksPotions = false;    // none may be used or thrown away

protected:
    using Deed = std::function<void()>;
    using Places = std::initializer_list<Place>;

    explicit AbstractEvent(const EventRow& row);
    AbstractEvent(const EventRow& row, EventType type, std::unique_ptr<EventDialog> dialog);
    virtual void begin() = 0; // offers the first page's options; may replace its text, which is text 0
    // What the first page's options depend on. When it changes during that page, `begin` offers them anew.
    virtual int firstPageHangsOn() const { return 0; }
    // The picture stands in the room, its lower left corner at (x, y).
    void setEventImage(const std::string& path, float x, float y);

    // ---- pages
    std::string text(int index, Places places = {}) const;
    EventOption option(int index, Places places = {}) const;
    enum class Phrase {
        PROCEED,
        LEAVE,
        CONTINUE,
        FIGHT,
        NEEDS_GOLD,
        NEEDS_RELIC,
        NEEDS_REMOVABLE,
        NEEDS_UPGRADABLE,
        PICK_REMOVE,
        PICK_TRANSFORM,
        PICK_UPGRADE
    };
    static std::string phrase(Phrase which, Places places = {}); // one of the texts that all events share
    void say(std::string_view body);
    void offer(const EventOption& option, Deed deed); // the first offer of a deed replaces the old options
    void offerContinue(std::string_view body, Deed deed);
    void offerProceed(std::string_view body); // the last page
    void offerLeave(int closingText);         // an option that does nothing but leave
    void leaveToMap();

    // ---- fights. Rewards are put into the room before.
    void meet(const std::string& encounter); // puts its monsters into the room
    virtual void beginEventCombat();

    // ---- the run's record
    void recordOutcome(std::string_view choice); // with all that has come of the visit since the last entry
    void recordOutcomeIgnored() { recordOutcome("Ignored"); }
    void conclude(std::string_view choice, int closingText); // records the choice, and turns to the last page
    EventOutcome outcome;

    // ---- what an option may need
    static Need gold(int price);
    static Need relic(std::string_view id);
    static Need removableCard();
    static Need upgradableCard();
    static std::string lostRelicName(std::string_view id);
    static bool mayObtainPotions(); // if not, an option that offers potions says so
    static int freePotionSlots();

    // ---- gifts. Read as a number, for an option's text, a gift says what will really come: some relics and
    // blights keep part of it back, or all.
    struct Gold {
        Scaled amount;
        operator int() const;
    };
    struct Healing {
        Scaled amount;
        operator int() const;
    };
    struct MaxHp {
        Scaled amount;
        operator int() const;
    };

    // ---- verbs. Each notes in `outcome` what it did.
    void gainGold(const Gold& gift); // with a rain of coins
    void gainGoldQuietly(const Gold& gift);
    void loseGold(int amount);
    void heal(const Healing& gift);
    void gainMaxHp(const MaxHp& gift);
    void loseMaxHp(int amount);
    // False when the run is over: the deed must stop there.
    [[nodiscard]] bool survivesHit(int damage) { return survives(damage, DamageType::NORMAL, nullptr); }
    [[nodiscard]] bool survivesLoss(int hp) { return survives(hp, DamageType::HP_LOSS, nullptr); }
    [[nodiscard]] bool survivesBurn(int damage);

    void obtainCard(std::string_view id, int copies = 1);
    void obtainCard(const Ref<AbstractCard>& card);
    void obtainRelic(const Ref<AbstractRelic>& relic);
    void obtainRelicAt(const Ref<AbstractRelic>& relic, float x, float y);
    void loseRelic(const std::string& id);
    void obtainPotion(Random& stream); // a random one; lost if the belt is full
    void showRewards();                // those in the room, without a fight and without cards

    // Removes a card from the deck. Here and below, `across` and `up` say where the card is shown, as shares
    // of the screen's width and height.
    void remove(AbstractCard& card, float across = 0.5f);
    void transform(AbstractCard& card, float across = 0.5f);
    void upgrade(AbstractCard& card, float across = 0.5f, float up = 0.5f);
    void upgradeRandomCards(int count, float across = 0.5f);

    void pickCards(CardQuestion question, CardAnswer then); // `then` is not called if nothing is picked
    using enum CardQuestion::Purpose;
    // Changes a card that the player picks, turns to the last page, and records it all with what `then` does.
    void changeCard(CardQuestion::Purpose change, std::string choice, int closingText, Deed then = {});

    // ---- what there is to give
    static CardGroup removableCards();
    static Ref<AbstractCard> randomCard(CardColor color, std::optional<CardRarity> rarity = {});
    static Ref<AbstractRelic> randomRelic();
    static Ref<AbstractRelic> relicOrCirclet(std::string_view id); // a Circlet if the player has it
    static std::vector<std::string> notHeldOf(std::vector<std::string> relicIds);

    static AbstractRoom& room();

private:
    bool survives(int amount, DamageType type, AbstractCreature* source);

    std::vector<Deed> deeds; // of the options
    bool isPageStale = false, isOnFirstPage = true;
    int firstPageHungOn = 0;
    std::string encounterKey;
    float bandAlpha = 0;
    TextureRef picture;
    float pictureX = 0, pictureY = 0;
};

} // namespace quillmarn
