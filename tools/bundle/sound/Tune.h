#pragma once
#include "sound/Wave.h"
#include <string>
#include <vector>

namespace bundle {

/// Plays a piece as assets/music.txt writes it down: the row that heads it, then its voices.
Echo makeTune(const std::vector<std::vector<std::string>>& rows);

} // namespace bundle
