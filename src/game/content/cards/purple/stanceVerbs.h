#pragma once
// What the purple cards do with stances, with the draw pile and with the turn.
#include "game/content/cards/CardOf.h"
#include "game/run/actions/StanceActions.h"

namespace quillmarn {

constexpr const char *CALM = "Calm", *WRATH = "Wrath", *DIVINITY = "Divinity", *NEUTRAL = "Neutral";

bool isInStance(std::string_view stance);
inline void enterStance(const char* stance) { queueLast<ChangeStanceAction>(stance); }
void leaveStance();
inline void scry(int count) { queueLast<ScryAction>(count); }
void endTurn();

// Whether the last card played has this type. For cards in hand: a card being played would find itself.
bool lastCardWas(CardType type);

// Runs `call` if the card played before the current one was of the given type.
class AfterCardAction : public VerbAction {
protected:
    AfterCardAction(CardType type, Call call);
};

} // namespace quillmarn
