// Dead weight in the deck. A curse cannot be upgraded, and hardly any can be played.
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/content/cards/CardOf.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

template <class Card> struct Curse : CardOf<Card, CardColor::CURSE, CardType::CURSE> {
    void applyUpgrade() override {}
    void play() {}

protected:
    // The row of most curses. Those of SPECIAL rarity are never drawn at random.
    static constexpr CardRow unplayable(const char* id,
                                        const CardValues& values = {.cost = CardRow::UNPLAYABLE}) {
        return CardVerbs::curse(id, CardTarget::NONE, values);
    }
};

// Harms the player who holds it at the end of the turn. Played, as a relic allows, it does nothing.
template <class Card> struct Nag : Curse<Card> {
    void endOfTurnInHand() override { this->playItself(); }
    void play() {
        if (this->dontTriggerOnUseCard) static_cast<Card&>(*this).nag();
    }
};

struct AscendersBane final : Curse<AscendersBane> {
    static constexpr auto row = special("AscendersBane", NONE, {.cost = UNPLAYABLE, .ethereal = true});
};

struct Clumsy final : Curse<Clumsy> {
    static constexpr auto row = unplayable("Clumsy", {.cost = UNPLAYABLE, .ethereal = true});
};

struct CurseOfTheBell final : Curse<CurseOfTheBell> {
    static constexpr auto row = special("CurseOfTheBell", NONE, {.cost = UNPLAYABLE});
};

// At the end of the turn, deals damage that Block stops.
struct Decay final : Nag<Decay> {
    static constexpr auto row = unplayable("Decay");
    void nag() { queueFirst<DamageAction>(player(), plainHit(2), FIRE); }
};

struct Doubt final : Nag<Doubt> {
    static constexpr auto row = unplayable("Doubt");
    void nag() { gainFirst<WeakPower>(1, true); }
    void onDrawn() override { queueLast<SetDontTriggerAction>(this, false); }
};

struct Injury final : Curse<Injury> {
    static constexpr auto row = unplayable("Injury");
};

// Allows three cards a turn, those played before it was drawn included.
struct Normality final : Curse<Normality> {
    static constexpr size_t MOST = 3;
    static constexpr auto row = unplayable("Normality");
    static size_t played() { return AbstractDungeon::actionManager->cardsPlayedThisTurn.size(); }

    bool permitsCardPlay(AbstractCard& card) override {
        if (played() < MOST) return true;
        card.unplayableReason = texts.EXTENDED_DESCRIPTION[1];
        return false;
    }
    void whenComputed(const Compute&) override { tell(int(played())); }
};

// Every other card played costs hit points.
struct Pain final : Curse<Pain> {
    static constexpr auto row = unplayable("Pain");
    void otherCardPlayedInHand(AbstractCard&) override { loseHpFirst(1); }
};

// Costs maximum HP when it leaves the deck.
struct Parasite final : Curse<Parasite> {
    static constexpr auto row = unplayable("Parasite");
    void onLeaveDeck() override {
        player()->lowerMaxHp(3);
        Services::sound->play("BLOOD_SWISH");
    }
};

// Can be played. If it is held at the end of the turn, a copy goes on top of the draw pile.
struct Pride final : Curse<Pride> {
    static constexpr auto row = special("Pride", SELF, {.cost = 1, .exhaust = true, .innate = true});
    void endOfTurnInHand() override {
        queueLast<MakeTempCardInDrawPileAction>(copyWithStats(), 1, false, true);
    }
};

// At the end of the turn, costs a hit point for each card in hand.
struct Regret final : Nag<Regret> {
    static constexpr auto row = unplayable("Regret");
    void endOfTurnInHand() override {
        baseMagicNumber = magicNumber = player()->hand.cardCount();
        playItself();
    }
    void nag() { loseHpFirst(magicNumber, FIRE); }
};

struct Shame final : Nag<Shame> {
    static constexpr auto row = unplayable("Shame");
    void nag() { gainFirst<FrailPower>(1, true); }
};

struct Writhe final : Curse<Writhe> {
    static constexpr auto row = unplayable("Writhe", {.cost = UNPLAYABLE, .innate = true});
};

// Cannot be got rid of: a copy comes back when it leaves the deck or is exhausted.
struct Zezarovovedovi final : Curse<Zezarovovedovi> {
    static constexpr auto row = special("Zezarovovedovi", NONE, {.cost = UNPLAYABLE});
    void onLeaveDeck() override {
        flashBook();
        show<ZezarovovedoviEffect>(make<Zezarovovedovi>(), float(Settings::screenWidth) / 2,
                                   float(Settings::screenHeight) / 2);
    }
    void onExhausted() override {
        flashBook();
        addToHand(freshCopy());
    }
    static void flashBook() {
        if (AbstractRelic* book = player()->findRelic("Necronomicon")) book->startLongGlow();
    }
};

} // namespace

CardList curses() {
    return oneOfEach<AscendersBane, Clumsy, CurseOfTheBell, Decay, Doubt, Injury, Normality, Pain, Parasite,
                     Pride, Regret, Shame, Writhe, Zezarovovedovi>();
}

} // namespace quillmarn
