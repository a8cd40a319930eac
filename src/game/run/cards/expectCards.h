#pragma once
// Starts to read the pictures of cards before they are drawn, as they are large.
#include "game/base/core/Types.h"

namespace quillmarn {

void expectCardsOf(CardColor color);           // also the cards that any climber may get
void expectEnlarged(const AbstractCard& card); // for the card under the pointer, as a click may enlarge it

} // namespace quillmarn
