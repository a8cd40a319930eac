#include "game/run/blessing/ZereReward.h"

#include <algorithm>

#include "compat/toInt.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Random.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/fillIn.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/player.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;
using enum ZereRewardType;
using enum ZereRewardDrawback;

struct ZereRewardDef {
    const char* name; // the key of the reward's text, and its name in the run's record
    int category;
    ZereRewardDrawback notWith = NONE; // a drawback that would undo the reward
};

// Indexed by ZereRewardType.
constexpr ZereRewardDef REWARDS[] = {{"THREE_CARDS", 0},
                                     {"ONE_RANDOM_RARE_CARD", 0},
                                     {"REMOVE_CARD", 0},
                                     {"UPGRADE_CARD", 0},
                                     {"TRANSFORM_CARD", 0},
                                     {"RANDOM_COLORLESS", 0},
                                     {"THREE_SMALL_POTIONS", 1},
                                     {"RANDOM_COMMON_RELIC", 1},
                                     {"TEN_PERCENT_HP_BONUS", 1},
                                     {"THREE_ENEMY_KILL", 1},
                                     {"HUNDRED_GOLD", 1},
                                     {"RANDOM_COLORLESS_2", 2},
                                     {"REMOVE_TWO", 2, CURSE},
                                     {"ONE_RARE_RELIC", 2},
                                     {"THREE_RARE_CARDS", 2},
                                     {"TWO_FIFTY_GOLD", 2, NO_GOLD},
                                     {"TRANSFORM_TWO_CARDS", 2},
                                     {"TWENTY_PERCENT_HP_BONUS", 2, TEN_PERCENT_HP_LOSS},
                                     {"BOSS_RELIC", 3}};
static_assert(std::size(REWARDS) == size_t(BOSS_RELIC) + 1);
constexpr const char* DRAWBACKS[] = {"NONE", "TEN_PERCENT_HP_LOSS", "NO_GOLD", "CURSE", "PERCENT_DAMAGE"};

constexpr int MOST_DRAWS = 100; // after so many draws a card may come twice: a small pool may have no other

std::string textOf(const std::string& name) {
    const auto& texts = LocalizedStrings::getUIStrings("Zere Reward").TEXT_DICT;
    const auto text = texts.find(name);
    return text == texts.end() ? "[MISSING_" + name + "]" : text->second;
}

AbstractRoom& room() { return *Dungeon::roomOfCurrentNode(); }
int percentDamage() { return player().currentHp / 10 * 3; }

void giveRelic(const Ref<AbstractRelic>& relic) {
    room().dropRelicAt(relic, onScreenX(0.5f), onScreenY(0.5f));
}

void giveCard(const AbstractCard* original) {
    if (original)
        showTopEffect(make<ShowCardAndObtainEffect>(original->freshCopy(), onScreenX(0.5f), onScreenY(0.5f)));
}

void giveGold(int amount) {
    Services::sound->play("GOLD_JINGLE");
    player().addGold(amount);
}

void givePotions() {
    Services::sound->play("POTION_1");
    for (int i = 0; i < 3; ++i) room().addPotionReward(PotionHelper::randomPotion());
    Dungeon::rollCardReward(); // never shown, but the later rewards of a seed depend on the draws
    Dungeon::combatRewardScreen->open();
}

void offerCards(CardList cards,
                const std::string& header = LocalizedStrings::getUIStrings("CardRewardScreen").TEXT[1]) {
    Dungeon::cardRewardScreen->open(std::move(cards), nullptr, header);
}

} // namespace

ZereReward::ZereReward(ZereRewardType type, ZereRewardDrawback drawback, Random& stream)
    : type(type), drawback(drawback), stream(stream),
      maxHpBonus(compat::toInt(float(player().maxHp) * 0.1f)) {}

ZereReward ZereReward::roll(int category, Random& stream) {
    const auto drawback = category == 2 ? ZereRewardDrawback(1 + stream.random(0, 3)) : NONE;
    std::vector<ZereRewardType> choices;
    for (const ZereRewardDef& reward : REWARDS)
        if (reward.category == category && (drawback == NONE || reward.notWith != drawback))
            choices.push_back(ZereRewardType(&reward - REWARDS));
    return {choices[size_t(stream.random(0, int(choices.size()) - 1))], drawback, stream};
}

std::string ZereReward::label() const {
    const int bonus = type == TWENTY_PERCENT_HP_BONUS ? 2 * maxHpBonus : maxHpBonus;
    const std::string gift = fillIn(textOf(REWARDS[size_t(type)].name), {{"n", bonus}});
    if (drawback == NONE) return gift;
    const int loss = drawback == PERCENT_DAMAGE ? percentDamage() : maxHpBonus;
    return fillIn(textOf(DRAWBACKS[size_t(drawback)]), {{"n", loss}}) + " " + gift;
}

EventOption ZereReward::option() const {
    EventOption option = label();
    if (drawback == CURSE) option = std::move(option).explains("CURSE");
    if (type == RANDOM_COLORLESS || type == RANDOM_COLORLESS_2)
        option = std::move(option).explains("COLORLESS");
    return option;
}

// ---- granting

void ZereReward::grant() {
    applyDrawback();
    give();
    CurrentRun::metricData->setZereBonus(REWARDS[size_t(type)].name, DRAWBACKS[size_t(drawback)]);
}

void ZereReward::applyDrawback() const {
    switch (drawback) {
    case TEN_PERCENT_HP_LOSS: return player().lowerMaxHp(maxHpBonus);
    case NO_GOLD: return player().spendGold(player().gold);
    case PERCENT_DAMAGE:
        return player().takeHit(*make<DamageInfo>(nullptr, percentDamage(), DamageType::HP_LOSS));
    case CURSE: // given in `finish`, so that it is not among the cards to choose from
    case NONE: return;
    }
}

void ZereReward::give() {
    const auto ask = [this](int count, const char* prompt) {
        const CardGroup& deck = player().masterDeck;
        Dungeon::gridSelectScreen->open(
            {.prompt = textOf(prompt),
             .cards = (type == UPGRADE_CARD ? deck.upgradableCopy() : deck.removableCopy()).cards,
             .count = count,
             .purpose = type == UPGRADE_CARD     ? CardQuestion::UPGRADE
                        : type == TRANSFORM_CARD ? CardQuestion::TRANSFORM
                        : type == REMOVE_CARD    ? CardQuestion::REMOVE
                                                 : CardQuestion::TAKE},
            [this](const CardList& chosen) { changeCards(chosen); });
    };
    switch (type) {
    case THREE_CARDS: return offerCards(drawBlessingCards(false, false));
    case THREE_RARE_CARDS: return offerCards(drawBlessingCards(false, true), textOf("PICK_RARE"));
    case RANDOM_COLORLESS: return offerCards(drawBlessingCards(true, false));
    case RANDOM_COLORLESS_2: return offerCards(drawBlessingCards(true, true));
    case ONE_RANDOM_RARE_CARD: return giveCard(Dungeon::getCardUsingRng(CardRarity::RARE, stream));
    case REMOVE_CARD: return ask(1, "PICK_REMOVE");
    case REMOVE_TWO: return ask(2, "PICK_REMOVE_TWO");
    case UPGRADE_CARD: return ask(1, "PICK_UPGRADE");
    case TRANSFORM_CARD: return ask(1, "PICK_TRANSFORM");
    case TRANSFORM_TWO_CARDS: return ask(2, "PICK_TRANSFORM_TWO");
    case THREE_SMALL_POTIONS: return givePotions();
    case TEN_PERCENT_HP_BONUS: return player().raiseMaxHp(maxHpBonus);
    case TWENTY_PERCENT_HP_BONUS: return player().raiseMaxHp(2 * maxHpBonus);
    case HUNDRED_GOLD: return giveGold(100);
    case TWO_FIFTY_GOLD: return giveGold(250);
    case THREE_ENEMY_KILL: return giveRelic(RelicLibrary::relicById("DazudIzazader")->createCopy());
    case RANDOM_COMMON_RELIC: return giveRelic(Dungeon::takeRelic(RelicTier::COMMON));
    case ONE_RARE_RELIC: return giveRelic(Dungeon::takeRelic(RelicTier::RARE));
    case BOSS_RELIC:
        if (!player().relics.empty())
            player().discardRelicById(std::string(player().relics.front()->relicId));
        return giveRelic(Dungeon::takeRelic(RelicTier::BOSS));
    }
}

CardList ZereReward::drawBlessingCards(bool isColorless, bool rareOnly) {
    using enum CardRarity;
    std::vector<const AbstractCard*> drawn;
    CardList copies;
    for (int i = 0; i < 3; ++i) {
        const bool isUncommon = stream.randomBoolean(0.33f) || isColorless;
        const CardRarity rarity = rareOnly ? RARE : isUncommon ? UNCOMMON : COMMON;
        const AbstractCard* card = nullptr;
        for (int draws = 0; draws < MOST_DRAWS && (!card || std::ranges::count(drawn, card) > 0); ++draws)
            card = isColorless ? Dungeon::getColorlessCardFromPool(rarity)
                               : Dungeon::getCardUsingRng(rarity, stream);
        drawn.push_back(card);
        if (card) copies.push_back(card->freshCopy());
    }
    return copies;
}

// ---- afterwards

void ZereReward::finish() {
    if (drawback == CURSE) giveCard(Dungeon::getCardWithoutRng(CardRarity::CURSE));
}

void ZereReward::changeCards(const CardList& cards) {
    const float step = AbstractCard::CARD_WIDTH() + scaled(60), y = onScreenY(0.5f);
    float x = onScreenX(0.5f) - step * (float(cards.size()) - 1) / 2;
    for (const auto& card : cards) {
        if (type == UPGRADE_CARD) {
            card->applyUpgrade();
            showTopEffect(make<ShowCardBrieflyEffect>(card->copyWithStats()));
            showTopEffect(make<UpgradeShineEffect>(x, y));
            continue;
        }
        player().masterDeck.takeOut(*card);
        if (type == REMOVE_CARD || type == REMOVE_TWO) {
            Services::sound->play("CARD_EXHAUST");
            showTopEffect(make<PurgeCardEffect>(card, x, y));
        } else {
            Dungeon::transformCard(*card, false, stream);
            showTopEffect(make<ShowCardAndObtainEffect>(Dungeon::takeTransformedCard(), x, y));
        }
        x += step;
    }
}

} // namespace quillmarn
