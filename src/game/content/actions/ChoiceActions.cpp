#include "game/content/actions/ChoiceActions.h"

#include "game/base/localization/fillIn.h"
#include "game/content/actions/HandActions.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"

namespace quillmarn {

// ---- from the hand

PickFromHandAction::PickFromHandAction(const Question& question, Use use)
    : AbstractGameAction(ActionType::CARD_MANIPULATION, Settings::ACTION_DURATION_FAST), question(question),
      use(std::move(use)) {}

void PickFromHandAction::act() {
    hand().refreshAllValues(); // the end of a turn has reset the cards' values
    CardList fitting, setAside;
    for (const auto& card : hand().cards)
        (!question.fits || question.fits(*card) ? fitting : setAside).push_back(card);
    const bool anyNumber = question.upTo > 0;
    isDone = fitting.empty() || (fitting.size() == 1 && !anyNumber);
    if (isDone) {
        if (!fitting.empty()) use(fitting);
        return hand().layoutHand();
    }
    hand().cards = fitting;
    AbstractDungeon::handCardSelectScreen->open(
        {.prompt = LocalizedStrings::getUIStrings(question.prompt).TEXT[question.text],
         .count = std::max(question.upTo, 1),
         .orFewer = anyNumber,
         .orNone = anyNumber,
         .purpose = question.showsUpgrade ? CardQuestion::UPGRADE : CardQuestion::TAKE},
        [use = use, setAside](const CardList& picked) {
            for (const auto& card : picked) hand().addClearingHover(card);
            for (const auto& card : setAside) hand().putOnTop(card);
            if (!picked.empty()) use(picked);
            hand().layoutHand();
        });
}

namespace {

struct UpgradeOneAction final : PickFromHandAction {
    UpgradeOneAction()
        : PickFromHandAction({.prompt = "ArmamentsAction",
                              .fits = [](const AbstractCard& card) { return card.isUpgradable(); },
                              .showsUpgrade = true},
                             upgradeForTheFight) {}
};

} // namespace

ArmamentsAction::ArmamentsAction(bool upgradeAll)
    : VerbAction([=] { upgradeAll ? upgradeForTheFight(hand().cards) : queueFirst<UpgradeOneAction>(); }) {}

GamblingChipAction::GamblingChipAction(bool useSecondPrompt)
    : PickFromHandAction({.prompt = "GamblingChipAction", .text = useSecondPrompt, .upTo = ANY_NUMBER},
                         [](const CardList& picked) {
                             drawCardsFirst(int(picked.size()));
                             for (const auto& card : picked) {
                                 hand().sendToDiscard(card);
                                 GameActionManager::countDiscard(false);
                                 card->onManualDiscardSelf();
                             }
                             wait(0.25f);
                         }) {}

// ---- from a pile

PickFromPileAction::PickFromPileAction(const char* prompt, int count)
    : AbstractGameAction(ActionType::CARD_MANIPULATION, Settings::ACTION_DURATION_FAST, nullptr, nullptr,
                         count),
      prompt(prompt) {}

void PickFromPileAction::act() {
    CardGroup shown(CardGroupType::UNSPECIFIED);
    if (!isFightWon()) offer(shown);
    isDone = shown.cardCount() <= amount;
    if (isDone) {
        for (const auto& card : shown.cards) use(*card);
        return;
    }
    const Texts& texts = LocalizedStrings::getUIStrings(prompt).TEXT;
    AbstractDungeon::gridSelectScreen->open(
        {.prompt = fillIn(texts[amount > 1], {{"n", amount}}), .cards = shown.cards, .count = amount},
        [self = Ref<PickFromPileAction>(this)](const CardList& chosen) {
            for (const auto& card : chosen) self->use(*card);
            hand().layoutHand();
        });
}

ChooseOneAction::ChooseOneAction(CardList options)
    : CallAction(ActionType::BLOCK, Settings::ACTION_DURATION_FAST, [=] {
          AbstractDungeon::cardRewardScreen->openChoice(
              {.prompt = LocalizedStrings::getUIStrings("CardRewardScreen").TEXT[6], .cards = options},
              [](const CardList& chosen) {
                  for (const auto& option : chosen) option->onOptionChosen();
              });
      }) {}

} // namespace quillmarn
