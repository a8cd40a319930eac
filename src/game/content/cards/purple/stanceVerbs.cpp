#include "game/content/cards/purple/stanceVerbs.h"

#include "game/content/vfx/LightEffects.h"
#include "game/run/stances/AbstractStance.h"

namespace quillmarn {

namespace {

struct NotStanceCheckAction final : VerbAction {
    NotStanceCheckAction(const char* stance, Ref<AbstractGameAction> action)
        : VerbAction([=] {
              if (!isInStance(stance)) enqueueLast(action);
          }) {}
};

struct PressEndTurnButtonAction final : VerbAction {
    PressEndTurnButtonAction() : VerbAction([] { AbstractDungeon::actionManager->flushCardQueueToUse(); }) {}
};

bool wasPlayed(CardType type, size_t cardsAgo) {
    const CardList& played = AbstractDungeon::actionManager->cardsPlayedThisCombat;
    return played.size() >= cardsAgo && played[played.size() - cardsAgo]->type == type;
}

} // namespace

bool isInStance(std::string_view stance) { return AbstractDungeon::player->stance->id == stance; }

void leaveStance() {
    const Hitbox& body = AbstractDungeon::player->hitbox;
    queueLast<NotStanceCheckAction>(NEUTRAL,
                                    make<VFXAction>(make<EmptyStanceEffect>(body.cX, body.cY), 0.1f));
    enterStance(NEUTRAL);
}

void endTurn() { queueLast<PressEndTurnButtonAction>(); }

bool lastCardWas(CardType type) { return wasPlayed(type, 1); }

AfterCardAction::AfterCardAction(CardType type, Call call)
    : VerbAction([=] {
          if (wasPlayed(type, 2)) call();
      }) {}

} // namespace quillmarn
