#include "game/run/blessing/ZereEvent.h"

#include <algorithm>
#include <array>

#include "compat/LogManager.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/prefs/Prefs.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/actions/player.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/blights/BlightHelper.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "game/run/vfx/hud/MapEffects.h"
#include "game/run/vfx/speech/SpeechBubble.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr EventRow ROW{.id = "Zere Event"};

// Where Zere's lines stand among the texts. A gap after a number means that there are several to choose from.
enum {
    INTRO,
    GREETING,
    SMALL_OFFER = 4,
    FULL_OFFER = 7,
    FAREWELL,
    FAREWELL_DEAR,
    DAILY,
    GIFT_TITLE,
    ENDLESS
};
enum { GO_ROUND, TALK, LEAVE, PICK_SEALED };
const CharacterStrings& texts() { return LocalizedStrings::getCharacterStrings(ROW.id); }

bool isNextRound() { return Settings::isEndless && Dungeon::floorNum > 1; }

// At its end each run notes whether its climber has earned the full blessing for the next time.
bool hasEarnedFullBlessing() {
    if (!Settings::isStandardRun() && !Settings::isEndless) return Settings::seedSet;
    const std::string key = nameOf(player().chosenClass) + std::string("_SPIRITS");
    return Services::playerPrefs->readIntOr(key, 0) != 0;
}

bool isCardOnItsWay() {
    const auto bringsCard = [](const auto& effect) { return dynamic_cast<ObtainCardEffect*>(effect.get()); };
    return std::ranges::any_of(
        std::array{&Dungeon::effectList, &Dungeon::effectsQueue, &Dungeon::topLevelEffects,
                   &Dungeon::topLevelEffectsQueue},
        [&](const auto* effects) { return std::ranges::any_of(*effects, bringsCard); });
}

void addCopy(CardGroup& group, const AbstractCard* original) {
    if (!original) return;
    UnlockTracker::noteCardSeen(original->cardId);
    group.putAtBottom(original->freshCopy());
}

void showGifts(const CardGroup& gifts) {
    Dungeon::gridSelectScreen->open(
        {.prompt = texts().TEXT[GIFT_TITLE], .cards = gifts.cards, .purpose = CardQuestion::GIFT});
}

void dropBlight(const char* id) {
    if (const Ref<AbstractBlight> blight = BlightHelper::blightById(id))
        Dungeon::roomOfCurrentNode()->dropBlightAt(blight, onScreenX(0.5f), onScreenY(0.5f));
}

} // namespace

ZereEvent::ZereEvent(bool isDone)
    : AbstractEvent(ROW), rng(Settings::seed.value_or(0)), isDone(isDone),
      npc(onScreenX(0.8f), Dungeon::floorY() - scaled(60), "images/npcs/zere/skeleton.atlas",
          "images/npcs/zere/skeleton.json", "idle") {}

ZereEvent::~ZereEvent() = default;

void ZereEvent::begin() {
    Services::sound->play(anyOf({"VO_ZERE_1A", "VO_ZERE_1B", "VO_ZERE_2A", "VO_ZERE_2B"}));
    if (isNextRound()) {
        talk(ENDLESS, 3);
        return offer(texts().OPTIONS[GO_ROUND], [this] { offerEndlessBlessing(); });
    }
    if (Settings::isDailyOrTrialRun()) {
        talk(DAILY);
        return offer(texts().OPTIONS[TALK], [this] { offerDailyBlessing(); });
    }
    if (isDone) {
        talk(FAREWELL);
        return offerFarewell();
    }
    if (TipTracker::isRetired("ZERE_INTRO")) {
        talk(GREETING, 3);
    } else {
        TipTracker::retireTip("ZERE_INTRO");
        talk(INTRO);
    }
    offer(texts().OPTIONS[TALK], [this] { offerBlessings(hasEarnedFullBlessing()); });
    showTopEffect(make<LevelTransitionTextOverlayEffect>(Dungeon::actName, Dungeon::actNumberText, true));
}

void ZereEvent::talk(int firstLine, int lines) {
    if (bubble) bubble->dismiss();
    // Low, since the act's title stands above it at first.
    bubble = make<InfiniteSpeechBubble>(
        onScreenX(0.8f) - scaled(330), Dungeon::floorY() + scaled(Settings::isFourByThree ? 110 : 65),
        texts().TEXT[size_t(firstLine + MathUtils::randomIntUpTo(lines - 1))]);
    showEffect(bubble);
}

void ZereEvent::offerFarewell() {
    offer(texts().OPTIONS[LEAVE], [this] { leaveToMap(); });
}

// ---- the blessing

void ZereEvent::offerBlessings(bool isFull) {
    if (isFull) {
        compat::LogManager::obtainLogger().logInfo("BLESSING");
        talk(FULL_OFFER);
        for (int category = 0; category < ZereReward::CATEGORIES; ++category)
            rewards.push_back(ZereReward::roll(category, rng));
    } else {
        talk(SMALL_OFFER, 3);
        for (const auto type : {ZereRewardType::THREE_ENEMY_KILL, ZereRewardType::TEN_PERCENT_HP_BONUS})
            rewards.emplace_back(type, ZereRewardDrawback::NONE, rng);
    }
    for (size_t i = 0; i < rewards.size(); ++i) {
        offer(rewards[i].option(), [=, this] {
            rewards[i].grant();
            whenScreenCloses = [=, this] { rewards[i].finish(); };
            savePending = true;
            talk(i < 2 ? FAREWELL : FAREWELL_DEAR);
            offerFarewell();
        });
    }
}

void ZereEvent::update() {
    if (whenScreenCloses) std::exchange(whenScreenCloses, nullptr)();
    if (Dungeon::isScreenUp) return;
    if (savePending) saveWhenSettled();
    AbstractEvent::update();
}

// Saves the whole blessing or nothing: whoever quits earlier is offered the same again. A relic that has just
// arrived may still have something to ask, or to hand out once it has its answer.
void ZereEvent::saveWhenSettled() {
    const bool isSettled =
        player().allRelicsPlaced() && room().phase != RoomPhase::INCOMPLETE && !isCardOnItsWay();
    settledFor = isSettled ? settledFor + frameTime() : 0;
    if (settledFor < 0.25f) return;
    savePending = false;
    SaveHelper::saveIfAppropriate(SaveFile::SaveType::POST_ZERE);
}

// ---- daily and custom runs

void ZereEvent::offerDailyBlessing() {
    const auto has = ModHelper::isModActive;
    talk(FAREWELL);
    offerFarewell();
    if (has("Heirloom"))
        room().dropRelicAt(Dungeon::takeRelic(RelicTier::RARE), onScreenX(0.5f), onScreenY(0.5f));

    CardGroup gifts(CardGroupType::UNSPECIFIED);
    if (has("Allstar"))
        for (int i = 0; i < 5; ++i)
            addCopy(gifts, Dungeon::getColorlessCardFromPool(Dungeon::rollRareOrUncommon(0.5f)));
    if (has("Specialized")) {
        const AbstractCard* const card = Dungeon::randomSourcePoolCard();
        for (int i = 0; i < 5; ++i) addCopy(gifts, card);
    }
    if (!has("Draft") && !has("SealedDeck")) return showGifts(gifts);

    // A draft and a sealed deck need the screen, so the gifts fly to the deck without being shown on it.
    for (const auto& card : gifts.cards)
        queueTopEffect(
            make<FastCardObtainEffect>(card, onScreenX(between(0.2f, 0.8f)), onScreenY(between(0.3f, 0.7f))));
    if (has("Draft")) Dungeon::cardRewardScreen->openDraft();
    if (has("SealedDeck")) whenScreenCloses = [this] { offerSealedDeck(); };
}

void ZereEvent::offerSealedDeck() {
    constexpr int OFFERED = 30, KEPT = 10, MOST_DRAWS = 3000; // after so many draws a card may come twice
    CardGroup pack(CardGroupType::UNSPECIFIED);
    for (int draws = 0; pack.cardCount() < OFFERED; ++draws) {
        const AbstractCard* const card = Dungeon::getCard(Dungeon::rollCardRarity());
        if (!card && draws > MOST_DRAWS) break;
        if (card && (draws > MOST_DRAWS || std::ranges::count(pack.idList(), card->cardId) == 0))
            addCopy(pack, card);
    }
    pickCards({.prompt = texts().OPTIONS[PICK_SEALED], .cards = pack.cards, .count = KEPT},
              [](const CardList& chosen) {
                  CardGroup deck(CardGroupType::UNSPECIFIED);
                  for (const auto& card : chosen) addCopy(deck, card.get());
                  showGifts(deck);
              });
}

// ---- endless runs

void ZereEvent::offerEndlessBlessing() {
    offerFarewell();
    for (const char* id : {"DeadlyEnemies", "ToughEnemies"}) {
        if (AbstractBlight* const held = player().findBlight(id)) {
            held->raiseMultiplier();
            held->startGlow();
        } else {
            dropBlight(id);
        }
    }
    for (const char* id : {"MimicInfestation", "TimeMaze", "FullBelly", "GrotesqueTrophy"})
        if (!player().holdsBlight(id)) return dropBlight(id);
    player().findBlight("GrotesqueTrophy")->reactToDuplicateObtained();
}

} // namespace quillmarn
