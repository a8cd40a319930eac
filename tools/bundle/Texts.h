#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace bundle {

class Workshop;

/// The texts of every language. The files of a folder such as eng/cards become one, eng/cards.json; an id may
/// stand in only one of them.
void makeTexts(Workshop& workshop);

/// Where sources and English texts do not meet: an id that is asked for and has no record, and a place such
/// as {gold} that no source fills.
std::vector<std::string> unknownIds(const std::filesystem::path& bundle,
                                    const std::filesystem::path& sources);

} // namespace bundle
