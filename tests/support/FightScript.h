#pragma once
// A fight written down as a row of a table: what is played, and what is so afterwards.
#include <string>
#include <string_view>
#include <vector>

#include "support/Fight.h"

namespace support {

using Names = std::vector<std::string>;

Names namesIn(std::string_view list, std::string_view delimiter = ",");

// The first monster gets 200 HP. A step is a card, "end", "!Fire Potion", or ">Bash>Anger" for what is
// picked. Answers with facts: "dealt 14", "hurt 2", "block 5", "energy 1", "Strength 2", "enemy Weak 1", and
// "hand", "draw", "discard", "exhausted" and "orbs" with what is there, from the bottom.
Names playScript(Fight& fight, std::string_view steps);

} // namespace support
