#pragma once
#include "game/run/cards/CardLibrary.h"

namespace quillmarn {

CardList stanceOptions(); // new cards, which the library does not know

} // namespace quillmarn
