// Effects in a fight that nobody sees: how long they last, and what they do to the cards.
#include "game/base/core/Options.h"
#include "game/content/relics/RelicOf.h"
#include "game/content/vfx/HeartEffects.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/combat/IntentEffects.h"
#include "game/run/vfx/combat/StanceEffects.h"
#include "game/run/vfx/hud/TurnEffects.h"
#include "game/run/vfx/speech/ThoughtBubble.h"
#include "support/FightScript.h"
#include "support/Run.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>

using namespace quillmarn;
using support::Fight;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using EffectList = std::vector<Ref<AbstractGameEffect>>;

struct Probe final : AbstractGameEffect {
    using Act = std::function<void()>;
    Probe(std::string& log, char name, bool isShort, Act act = {})
        : log(log), name(name), isShort(isShort), act(std::move(act)) {}
    void update() override {
        log += name;
        done = isShort;
        if (const Act once = std::exchange(act, {})) once();
    }
    void render(SpriteBatch&) override {}

    std::string& log;
    const char name;
    const bool isShort;
    Act act;
};

// Notes how many cards the deck holds whenever it is told of a change there.
struct Witness final : RelicOf<Witness> {
    static constexpr RelicRow row{.id = "Witness", .image = "circlet.png", .tier = COMMON};
    void reactToCardObtained(AbstractCard&) override { note("obtained"); }
    void reactToDeckChanged() override { note("changed"); }
    void note(const std::string& what) {
        heard.push_back(what + " " + std::to_string(player()->masterDeck.cardCount()));
    }
    static inline std::vector<std::string> heard;
};

} // namespace

TEST(Effects, AListMayChangeWhileItIsUpdated) {
    std::string log;
    EffectList list;
    const auto add = [&](char name, bool isShort, Probe::Act act = {}) {
        list.push_back(make<Probe>(log, name, isShort, std::move(act)));
    };
    add('A', true);
    add('B', true);
    add('C', false, [&] { add('D', false); });
    updateEffects(list);
    updateEffects(list);
    EXPECT_EQ(log, "ABCDCD");

    add('E', false, [&] { list.clear(); }); // as when the room is left
    updateEffects(list);
    EXPECT_THAT(list, IsEmpty());
}

TEST(Effects, AFountainTakesItsTimeOnEveryMachine) {
    for (const auto& [rate, drops] : {std::pair{32, 16}, {64, 32}, {256, 32}}) {
        Fight fight{.frameLength = 1.f / float(rate)};
        std::string log;
        const auto fountain = make<Fountain>(Fountain::Flow{.lasts = 0.5f,
                                                            .after = 1 / 64.f,
                                                            .every = 1 / 64.f,
                                                            .begin = [&] { log += '<'; },
                                                            .emit = [&](float) { log += '.'; },
                                                            .finish = [&] { log += '>'; }});
        for (int frame = 0; frame < rate / 2; ++frame) fountain->update();
        EXPECT_TRUE(fountain->done);
        EXPECT_EQ(log, '<' + std::string(size_t(drops), '.') + '>') << rate;
    }
}

TEST(Effects, WithNothingToShowEndAtOnce) {
    Fight fight;
    for (const Ref<AbstractGameEffect>& effect :
         EffectList{make<BloodShotEffect>(0, 0, 9, 9, 0), make<ThoughtBubble>(0, 0, 3.f, "", true),
                    make<MoveNameEffect>(0, 0, "")}) {
        effect->update();
        EXPECT_TRUE(effect->done);
        EXPECT_THAT(AbstractDungeon::effectsQueue, IsEmpty());
    }
}

TEST(Effects, CardsMadeInAFightAreInTheirPileAtOnce) {
    Fight fight{.hand = {"Bash"}, .deck = {"Defend_R", "Defend_R"}};
    AbstractPlayer& player = fight.player();
    const auto strike = [&] { return fight.card("Strike_R"); };

    show<ShowCardAndAddToHandEffect>(strike().get());
    show<ShowCardAndAddToDiscardEffect>(strike().get());
    show<ShowCardAndAddToDiscardEffect>(strike().get(), 100.f, 100.f);
    show<ShowCardAndAddToDrawPileEffect>(strike().get(), 100.f, 100.f, false);
    show<ShowCardAndAddToDrawPileEffect>(strike().get(), false, true);
    EXPECT_THAT(player.hand.idList(), ElementsAre("Bash", "Strike_R"));
    EXPECT_THAT(player.discardPile.idList(), ElementsAre("Strike_R", "Strike_R"));
    EXPECT_THAT(player.drawPile.idList(), ElementsAre("Strike_R", "Defend_R", "Defend_R", "Strike_R"));

    fight.frames(300); // the cards fly to their piles, which adds no more
    EXPECT_EQ(player.discardPile.cardCount(), 2);
    EXPECT_EQ(player.drawPile.cardCount(), 4);
}

TEST(Effects, CardsThatAreShownTogetherStandSideBySide) {
    Fight fight;
    const auto places = [&](auto showOne) {
        std::vector<int> places;
        for (int i = 0; i < 5; ++i) {
            const Ref<AbstractCard> card = fight.card("Strike_R");
            showOne(card.get());
            places.push_back(int(card->targetX));
        }
        return places;
    };
    EXPECT_THAT(places([](AbstractCard* card) { show<ShowCardAndObtainEffect>(card, 960.f, 540.f); }),
                ElementsAre(960, 630, 1290, 300, 1620));
    EXPECT_THAT(places([](AbstractCard* card) { show<ShowCardBrieflyEffect>(card); }),
                ElementsAre(960, 630, 1290, 300, 1620));
}

TEST(Effects, AnObtainedCardReachesTheDeckOnceThoughItsEffectIsCutShort) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    player.relics.push_back(make<Witness>());
    const int before = player.masterDeck.cardCount();
    const auto told = [&](int cards) {
        return std::vector{"obtained " + std::to_string(before + cards),
                           "changed " + std::to_string(before + cards + 1)};
    };

    Witness::heard.clear();
    show<ShowCardAndObtainEffect>(fight.card("Strike_R"), 960.f, 540.f);
    fight.frames(30);
    EXPECT_EQ(player.masterDeck.cardCount(), before);
    walk(AbstractDungeon::effectList, [](AbstractGameEffect& effect) { effect.settle(); });
    EXPECT_EQ(Witness::heard, told(0));
    fight.frames(200);
    EXPECT_EQ(player.masterDeck.cardCount(), before + 1);

    Witness::heard.clear();
    show<FastCardObtainEffect>(fight.card("Strike_R").get(), 960.f, 540.f);
    fight.frames(2);
    EXPECT_EQ(Witness::heard, told(1));
}

TEST(Effects, QuickerFightsHurryNoCardThatIsObtainedElsewhere) {
    support::Run run;
    Settings::fastMode = true;
    const int before = run.player().masterDeck.cardCount();
    show<ShowCardAndObtainEffect>(CardLibrary::newCardCopy("Strike_R"), 960.f, 540.f);
    run.frames(100);
    EXPECT_EQ(run.player().masterDeck.cardCount(), before);
    run.frames(50);
    EXPECT_EQ(run.player().masterDeck.cardCount(), before + 1);
}

// An effect that shows, burns or carries a card goes on for up to two seconds, but must not move a card that
// has gone elsewhere since.
TEST(Effects, ACardObeysTheLastWhoTookItUp) {
    static const struct {
        const char *what, *hand, *steps, *later, *fact;
    } CASES[] = {
        {"burnt, and on offer", "True Grit+, True Grit+, Wound, Bash, Exhume+",
         "True Grit+, >Wound, True Grit+, >Bash, Exhume+", ">Bash", "hand Bash"},
        {"burnt, and back in the hand", "True Grit+, True Grit+, Wound, Bludgeon, Exhume+, Enlightenment",
         "True Grit+, >Wound, True Grit+, >Bludgeon, Exhume+, >Bludgeon, Enlightenment", "Bludgeon",
         "dealt 32"},
        {"burnt with a cost of this turn", "True Grit+, True Grit+, Wound, Bludgeon, Exhume+, Enlightenment",
         "Enlightenment, True Grit+, >Wound, True Grit+, >Bludgeon, Exhume+, >Bludgeon", "Bludgeon",
         "dealt 0"},
        {"made or played, and on offer", "Anger, Headbutt", "Anger, Headbutt", ">Anger",
         "discard Anger Headbutt"},
    };
    for (const auto& [what, hand, steps, later, fact] : CASES) {
        SCOPED_TRACE(what);
        Fight fight{.hand = support::namesIn(hand)};
        support::playScript(fight, steps);
        const CardGroup& shown = AbstractDungeon::isScreenUp ? AbstractDungeon::gridSelectScreen->shownCards()
                                                             : fight.player().hand;
        fight.frames(30);
        for (int frame = 0; frame < 120; ++frame, fight.frames())
            for (const auto& card : shown.cards)
                ASSERT_TRUE(card->transparency == 1 && std::abs(card->currentX - card->targetX) < 10 &&
                            std::abs(card->currentY - card->targetY) < 10)
                    << card->cardId << " in frame " << frame;
        EXPECT_THAT(support::playScript(fight, later), testing::Contains(fact));
    }
}

TEST(Effects, ARampTakesAsLongInALongLifeAsInAShortOne) {
    Fight fight{.frameLength = 0.25f};
    const auto alphas = [&](float life) {
        const auto particle = make<Particle>(
            ParticleRow{.life = life, .x = 0, .y = 0, .fadeIn = {0.5f, fades}, .fadeOut = {1, fades}});
        std::vector<float> seen;
        for (; !particle->done; particle->update()) seen.push_back(particle->color.a);
        return seen;
    };
    EXPECT_THAT(alphas(2), ElementsAre(0, 0.5, 1, 1, 1, 0.75, 0.5, 0.25));
    EXPECT_THAT(alphas(1), ElementsAre(0, 0.5, 0.5, 0.25)); // where the fades meet, the alpha does not jump
}

TEST(Effects, AnEmitterSendsOffAsManyAsItShould) {
    Fight fight;
    const std::pair<Ref<AbstractGameEffect>, size_t> cases[] = {
        {make<RainingGoldEffect>(0), 0},
        {make<RainingGoldEffect>(1), 1},
        {make<RainingGoldEffect>(99), 99},
        {make<RainingGoldEffect>(100), 100},
        {make<StanceChangeParticleGenerator>("Calm"), 0},
        {make<StanceChangeParticleGenerator>("Wrath"), 10},
        {make<StanceChangeParticleGenerator>("Divinity"), 20}};
    for (const auto& [emitter, count] : cases) {
        AbstractDungeon::effectsQueue.clear();
        for (int frame = 0; frame < 3600 && !emitter->done; ++frame) emitter->update();
        EXPECT_EQ(AbstractDungeon::effectsQueue.size(), count);
    }
}

TEST(Effects, HitsComeToOneSumThoughTheyLandInOneFrame) {
    Fight fight;
    const bool wasSummed = std::exchange(Settings::showSummedDamage, true);
    AbstractDungeon::effectList.clear();
    for (int frame = 0; frame < 2; ++frame) {
        for (int hit = 0; hit < 3; ++hit) show<StrikeEffect>(&fight.player(), 500.f, 500.f, 5);
        fight.frames(2);
    }
    Settings::showSummedDamage = wasSummed;
    const auto isSum = [](const auto& effect) { return dynamic_cast<StackedText*>(effect.get()) != nullptr; };
    EXPECT_EQ(std::ranges::count_if(AbstractDungeon::effectList, isSum), 1);
}

TEST(Effects, IntentsWaitForTheOpeningBannerUnlessThePlayerDoesNot) {
    Fight fight{.hand = {"Bash"}, .frameLength = 1 / 64.f};
    const auto framesWaited = [&] {
        AbstractDungeon::topLevelEffects = {make<BattleStartEffect>()};
        int frames = 0;
        for (; frames < 999 && BattleStartEffect::keepsIntentsWaiting(); ++frames)
            updateEffects(AbstractDungeon::topLevelEffects);
        return frames;
    };
    Settings::fastMode = false;
    EXPECT_EQ(framesWaited(), 130);
    Settings::fastMode = true;
    EXPECT_EQ(framesWaited(), 98);
    fight.player().hoveredCard = fight.player().hand.cards.front().get();
    EXPECT_EQ(framesWaited(), 1);
}

TEST(Effects, TurnsAreCounted) {
    Fight fight;
    const std::pair<int, const char*> cases[] = {{1, "1st"},   {2, "2nd"},     {3, "3rd"},    {4, "4th"},
                                                 {11, "11th"}, {12, "12th"},   {13, "13th"},  {20, "20th"},
                                                 {21, "21st"}, {102, "102nd"}, {111, "111th"}};
    for (const auto& [turn, text] : cases) EXPECT_EQ(turnNumberText(turn), std::string(text) + " round");
}
