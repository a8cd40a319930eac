#pragma once
// A past run in words. An id that the game does not know is left out.
#include <string>

#include "game/menus/runHistory/RunData.h"

namespace quillmarn {

// A text of the UI record "RunHistoryScreen".
const std::string& historyText(const char* key);

std::string climberOf(const RunData& run); // with the ascension, or as a daily run
std::string outcomeOf(const RunData& run);
std::string dateOf(const RunData& run);
std::string factsOf(const RunData& run);          // rich text: score, time, gold, seed, modifiers
std::string storyOf(const RunData::Floor& floor); // rich text

} // namespace quillmarn
