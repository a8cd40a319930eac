#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace bundle {

/// What the program's sources name in quotes and the bundle does not hold, each with the file that names it.
std::vector<std::string> missingNames(const std::filesystem::path& bundle,
                                      const std::filesystem::path& sources);

} // namespace bundle
