// Relics that show the player a grid of cards when they are taken.
#include "engine/math/MathUtils.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/localization/fillIn.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

// Asks once the grid is free: it may be showing other cards when the relic is taken.
class UsesGrid : public RelicVerbs {
public:
    void reactToAcquired() final {
        isWaiting = true;
        askWhenFree();
    }
    void updateRelic() override {
        AbstractRelic::updateRelic();
        askWhenFree();
    }

protected:
    using RelicVerbs::RelicVerbs;
    virtual void ask() = 0;
    virtual void answer(const CardList& chosen) = 0;

    void letChoose(const CardGroup& cards, int count, CardQuestion::Purpose purpose = CardQuestion::TAKE) {
        if (cards.isEmpty()) return;
        if (AbstractDungeon::isScreenUp) AbstractDungeon::previousScreen = AbstractDungeon::screen;
        // While the grid is open the room counts as incomplete, so that nobody leaves it.
        const RoomPhase phase = std::exchange(room().phase, RoomPhase::INCOMPLETE);
        grid().open({.prompt = fillIn(strings.DESCRIPTIONS[1], {{"name", name}, {"n", number()}}),
                     .cards = cards.cards,
                     .count = count,
                     .purpose = purpose},
                    [self = Ref<UsesGrid>(this), phase](const CardList& chosen) {
                        room().phase = phase;
                        room().proceedDelay = 0.25f;
                        self->answer(chosen);
                    });
    }
    void letChooseUnlessTooFew(const CardGroup& cards, int count,
                               CardQuestion::Purpose purpose = CardQuestion::TAKE) {
        cards.cardCount() > count ? letChoose(cards, count, purpose) : answer(cards.cards);
    }
    void giveCards(const CardGroup& cards) {
        for (const auto& card : cards.cards) UnlockTracker::noteCardSeen(card->cardId);
        letChoose(cards, cards.cardCount(), CardQuestion::GIFT);
    }
    // Takes a card out of the deck. Returns the x at which to show it beside the others.
    static float takeOut(AbstractCard& card, int place) {
        card.clearHoverFlags();
        card.unhoverScaleDown();
        deck().takeOut(card);
        return float(Settings::screenWidth) * float(2 + place) / 6;
    }

private:
    static GridCardSelectScreen& grid() { return *AbstractDungeon::gridSelectScreen; }
    void askWhenFree() {
        if (!isWaiting || !grid().isFree()) return;
        isWaiting = false;
        ask();
    }

    bool isWaiting = false;
};

// The chosen card starts each fight in the hand. The card carries the mark, and the draw pile looks for it.
template <CardType TYPE, bool AbstractCard::*MARK> struct Bottle : UsesGrid {
    using UsesGrid::UsesGrid;
    void ask() override { letChoose(deck().removableCopy().filteredCopy(TYPE), 1); }
    void answer(const CardList& chosen) override {
        for (const auto& card : chosen) (*card).*MARK = true;
        refreshDescription();
    }
    void reactToCombatStart() override { announceFirst(); }
    void reactToDeckChanged() override { refreshDescription(); }
    void reactToRemoved() override {
        if (AbstractCard* const card = bottledCard()) card->*MARK = false;
    }
    std::string composeDescription() const override {
        const AbstractCard* const card = bottledCard();
        if (!card) return strings.DESCRIPTIONS[0];
        return fillIn(strings.DESCRIPTIONS[2], {{"card", FontHelper::colorizeWords(card->name, 'y')}});
    }
    bool canAppearNow() const override {
        return std::ranges::any_of(deck().cards, [](const auto& card) {
            return card->type == TYPE && (TYPE == POWER || card->rarity != CardRarity::BASIC);
        });
    }

private:
    AbstractCard* bottledCard() const {
        if (!obtained || !player()) return nullptr;
        const auto card = std::ranges::find_if(deck().cards, [](const auto& each) { return (*each).*MARK; });
        return card == deck().cards.end() ? nullptr : card->get();
    }
};

struct BottledFlame final : RelicOf<BottledFlame, Bottle<CardType::ATTACK, &AbstractCard::inBottleFlame>> {
    static constexpr RelicRow row{
        .id = "Bottled Flame", .image = "bottledFlame.png", .tier = UNCOMMON, .isInEvents = false};
};

struct BottledLightning final
    : RelicOf<BottledLightning, Bottle<CardType::SKILL, &AbstractCard::inBottleLightning>> {
    static constexpr RelicRow row{
        .id = "Bottled Lightning", .image = "bottledLightning.png", .tier = UNCOMMON, .isInEvents = false};
};

struct BottledTornado final
    : RelicOf<BottledTornado, Bottle<CardType::POWER, &AbstractCard::inBottleTornado>> {
    static constexpr RelicRow row{
        .id = "Bottled Tornado", .image = "bottledTornado.png", .tier = UNCOMMON, .isInEvents = false};
};

// Transform cards, and upgrade what they become.
struct Astrolabe final : RelicOf<Astrolabe, UsesGrid> {
    static constexpr RelicRow row{.id = "Astrolabe", .image = "astrolabe.png", .tier = BOSS, .numbers = {3}};
    void ask() override { letChooseUnlessTooFew(deck().removableCopy(), number()); }
    void answer(const CardList& chosen) override {
        for (int place = 0; const auto& card : chosen) {
            const float x = takeOut(*card, place++);
            AbstractDungeon::transformCard(*card, true, *AbstractDungeon::miscRng);
            if (const Ref<AbstractCard> made = AbstractDungeon::takeTransformedCard())
                AbstractDungeon::topLevelEffectsQueue.push_back(
                    make<ShowCardAndObtainEffect>(made, x, middleY(), false));
        }
    }
};

struct EmptyCage final : RelicOf<EmptyCage, UsesGrid> {
    static constexpr RelicRow row{
        .id = "Empty Cage", .image = "cage.png", .tier = BOSS, .sound = SOLID, .numbers = {2}};
    void ask() override { letChooseUnlessTooFew(deck().removableCopy(), number(), CardQuestion::REMOVE); }
    void answer(const CardList& chosen) override {
        for (int place = 0; const auto& card : chosen)
            showTopEffect(make<PurgeCardEffect>(card, takeOut(*card, place++), middleY()));
    }
};

struct DollysMirror final : RelicOf<DollysMirror, UsesGrid> {
    static constexpr RelicRow row{.id = "DollysMirror", .image = "mirror.png", .tier = SHOP, .sound = SOLID};
    void ask() override { letChoose(deck(), 1); }
    void answer(const CardList& chosen) override {
        if (chosen.empty()) return;
        const Ref<AbstractCard> copy = chosen.front()->copyWithStats();
        copy->inBottleFlame = copy->inBottleLightning = copy->inBottleTornado = false;
        show<ShowCardAndObtainEffect>(copy, middleX(), middleY());
    }
};

// Other cards in place of the Strikes and Defends that the run began with.
struct PandorasBox final : RelicOf<PandorasBox, UsesGrid> {
    static constexpr RelicRow row{
        .id = "Pandora's Box", .image = "pandoras_box.png", .tier = BOSS, .sound = MAGICAL};
    void init() override { // without the tip for "STRIKE": here only the starter cards are meant
        UsesGrid::init();
        const auto& keywords = LocalizedStrings::getKeywordStrings("Game Dictionary").keywords;
        if (const auto strike = keywords.find("STRIKE"); strike != keywords.end())
            std::erase_if(tips, [&](const PowerTip& tip) { return tip.body == strike->second.DESCRIPTION; });
    }
    void ask() override {
        const size_t count = std::erase_if(deck().cards, [](const auto& card) {
            return card->carriesTag(CardTags::STARTER_STRIKE) || card->carriesTag(CardTags::STARTER_DEFEND);
        });
        CardGroup cards(CardGroupType::UNSPECIFIED);
        for (size_t i = 0; i < count; ++i) {
            const Ref<AbstractCard> card = AbstractDungeon::randomSourcePoolCard()->freshCopy();
            walk(player()->relics, [&](AbstractRelic& relic) { relic.adjustCardBeforeObtainShown(*card); });
            cards.putAtBottom(card);
        }
        giveCards(cards);
    }
    void answer(const CardList&) override {}
};

// A curse, and then three relics.
struct CallingBell final : RelicOf<CallingBell, UsesGrid> {
    static constexpr RelicRow row{.id = "Calling Bell", .image = "bell.png", .tier = BOSS, .sound = SOLID};
    static constexpr float LOWEST_PITCH = -0.3f, HIGHEST_PITCH = -0.2f;
    void ask() override {
        CardGroup curse(CardGroupType::UNSPECIFIED);
        curse.putAtBottom(CardLibrary::newCardCopy("CurseOfTheBell"));
        giveCards(curse);
        Services::sound->playWithPitchOffset(
            "BELL", engine::MathUtils::randomFloatBetween(LOWEST_PITCH, HIGHEST_PITCH));
    }
    void answer(const CardList&) override {
        for (const RelicTier each : {COMMON, UNCOMMON, RARE})
            room().addGivenRelicReward(AbstractDungeon::takeRelicForEvent(each));
        showRewards(strings.DESCRIPTIONS[2]);
    }
    void updateRelic() override {
        UsesGrid::updateRelic();
        chimeWhenTapped("BELL", LOWEST_PITCH, HIGHEST_PITCH);
    }
};

} // namespace

RelicList choiceRelics() {
    return oneOfEachRelic<BottledFlame, BottledLightning, BottledTornado, Astrolabe, EmptyCage, DollysMirror,
                          PandorasBox, CallingBell>();
}

} // namespace quillmarn
