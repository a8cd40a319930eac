#include "game/run/rewards/RewardItem.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/CurrentRun.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/vfx/hud/RewardEffects.h"

namespace quillmarn {

namespace {

using enum RewardType;
using Dungeon = AbstractDungeon;

enum Text { STOLEN, PLAIN_GOLD, CARDS, GOLD_WITH_BONUS, CHOOSE_A_CARD, EMERALD, SAPPHIRE };
const std::string& word(Text text) { return LocalizedStrings::getUIStrings("RewardItem").TEXT[text]; }

bool flashRelic(std::string_view id) {
    AbstractRelic* const relic = Dungeon::player->findRelic(id);
    if (relic) relic->startLongGlow();
    return relic;
}

} // namespace

RewardItem::RewardItem()
    : type(CARD), cards(Dungeon::rollCardReward()), text(word(CARDS)),
      isBossReward(Dungeon::currentRoom<MonsterRoomBoss>()) {}

RewardItem::RewardItem(CardColor color)
    : type(CARD),
      cards(color == CardColor::COLORLESS ? Dungeon::rollColorlessReward() : Dungeon::rollCardReward()),
      text(word(CARDS)), isBossReward(Dungeon::currentRoom<MonsterRoomBoss>()) {
    for (const auto& card : cards)
        walk(Dungeon::player->relics, [&](AbstractRelic& held) { held.adjustCardBeforeObtainShown(*card); });
}

RewardItem::RewardItem(RewardType goldType, int gold) : type(goldType) { addToGoldAmount(gold); }

RewardItem::RewardItem(Ref<AbstractRelic> relic) : type(RELIC), relic(relic), text(relic->name) {}

RewardItem::RewardItem(Ref<AbstractPotion> potion) : type(POTION), potion(potion), text(potion->name) {}

RewardItem::RewardItem(RewardItem* linked, RewardType keyType)
    : type(keyType), text(word(keyType == EMERALD_KEY ? EMERALD : SAPPHIRE)) {
    if (keyType != SAPPHIRE_KEY || !linked) return;
    linkedReward = linked;
    linked->linkedReward = this;
    hitbox.guard = linked->hitbox.guard = Hitbox::Guard::OFFER; // taking one of the two loses the other
}

RewardItem::~RewardItem() {
    if (linkedReward && linkedReward->linkedReward == this) linkedReward->linkedReward = nullptr;
}

// ---- gold

void RewardItem::addToGoldAmount(int amount) {
    if (type != GOLD && type != STOLEN_GOLD)
        return compat::LogManager::obtainLogger().logError("Using increment() wrong for RewardItem");
    constexpr int64_t MOST = 100'000'000; // saved amounts add up and bonuses multiply them: all fits an int
    goldAmount = int(std::clamp(int64_t(goldAmount) + amount, int64_t(0), MOST));
    refreshGoldBonus();
}

void RewardItem::refreshGoldBonus() {
    const auto share = [this](bool counts, float factor) {
        return counts ? MathUtils::roundFast(float(goldAmount) * factor) : 0;
    };
    if (type == GOLD && !Dungeon::currentRoom<TreasureRoom>())
        bonusGold = share(Dungeon::player->holdsRelic("Golden Idol"), 0.25f) +
                    share(ModHelper::isModActive("Midas"), 2) +
                    share(ModHelper::isModActive("MonsterHunter"), 1.5f);
    const int gain = Dungeon::player->goldGainOf(goldAmount), bonus = Dungeon::player->goldGainOf(bonusGold);
    const Text form = type == STOLEN_GOLD ? STOLEN : bonus > 0 ? GOLD_WITH_BONUS : PLAIN_GOLD;
    text = fillIn(word(form), {{"n", gain}, {"bonus", bonus}});
}

// ---- claiming

bool RewardItem::claim() {
    if (isIgnored) return true;
    switch (type) {
    case CARD: offerCards(); return false;
    case POTION: return claimPotion();
    case GOLD:
    case STOLEN_GOLD:
        Services::sound->play("GOLD_GAIN");
        Dungeon::player->addGold(goldAmount + bonusGold);
        break;
    case RELIC:
        if (Dungeon::screen == CurrentScreen::GRID) return false;
        relic->placeInRelicBarAnimated();
        CurrentRun::metricData->addRelicObtained(*relic);
        break;
    case EMERALD_KEY: showTopEffect(make<ObtainKeyEffect>(ObtainKeyEffect::KeyColor::GREEN)); break;
    case SAPPHIRE_KEY: showTopEffect(make<ObtainKeyEffect>(ObtainKeyEffect::KeyColor::BLUE)); break;
    }
    forfeitLinkedReward();
    return true;
}

void RewardItem::forfeitLinkedReward() {
    if (linkedReward) linkedReward->isDone = linkedReward->isIgnored = true;
}

void RewardItem::offerCards() {
    flashRelic("Question Card");
    flashRelic("Busted Crown");
    if (Dungeon::screen != CurrentScreen::COMBAT_REWARD) return;
    Dungeon::cardRewardScreen->open(cards, this, word(CHOOSE_A_CARD));
}

bool RewardItem::claimPotion() {
    if (flashRelic("Ruzo")) return true;
    if (!Dungeon::player->addPotionToBelt(potion)) return false;
    if (!TipTracker::isRetired("POTION_TIP")) {
        const TutorialStrings& tip = LocalizedStrings::getTutorialStrings("Potion Tip");
        const std::string key = CInputHelper::captionOf(CInputActionSet::view);
        FtueTip::open(FtueTip::TipType::POTION, tip.LABEL[0],
                      fillIn(tip.TEXT[Settings::isControllerMode], {{"key", key}}), onScreenX(0.5f),
                      onScreenY(0.5f), [shown = potion](SpriteBatch& batch) { shown->render(batch); });
        TipTracker::retireTip("POTION_TIP");
    }
    CurrentRun::metricData->addPotionObtained(*potion);
    return true;
}

// ---- the run's record

void RewardItem::recordSkip() {
    if (!cards.empty() && !recordEntry) recordPick("SKIP", cards);
}

void RewardItem::recordPick(const std::string& picked, const std::vector<Ref<AbstractCard>>& notPicked) {
    recordEntry = recordCardChoice(picked, notPicked, recordEntry);
}

size_t recordCardChoice(const std::string& picked, const std::vector<Ref<AbstractCard>>& notPicked,
                        std::optional<size_t> entry) {
    std::vector<std::string> others;
    for (const auto& card : notPicked) others.push_back(card->idWithUpgradeCount());
    auto& choices = CurrentRun::metricData->card_choices;
    const size_t number = entry.value_or(choices.size());
    choices.resize(std::max(choices.size(), number + 1));
    choices[number] = {{"picked", picked}, {"not_picked", others}, {"floor", Dungeon::floorNum}};
    return number;
}

} // namespace quillmarn
