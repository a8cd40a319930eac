// Cards that are only shown, for the player to choose what another card does.
#include "game/content/cards/CardOf.h"

namespace quillmarn {

CardList optionCards() { return oneOfEach<>(); }

} // namespace quillmarn
