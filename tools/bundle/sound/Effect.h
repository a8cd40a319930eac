#pragma once
#include "sound/Wave.h"
#include <string>
#include <vector>

namespace bundle {

/// Plays the layers of a recipe together, as assets/sounds.txt explains them. Where a word names several
/// things with "/" between them, `turn` says which one to take.
Wave makeEffect(const std::vector<std::string>& layers, int turn, std::string_view name);

} // namespace bundle
